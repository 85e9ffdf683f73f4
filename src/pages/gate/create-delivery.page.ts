/*
 * Builds the form for a parcel around a `GateDraft`, which holds the title, description, units,
 * codes and tags. The recipient lives outside the draft, in a signal of the page, and joins the
 * request through `extraFields`. Choosing a recipient fills in the units, but choosing a unit
 * leaves the recipient alone. Without an `occurrence` the page registers a new delivery; with one
 * it edits that delivery.
 */
import { Component, inject, input, linkedSignal, OnInit } from '@angular/core';
import { barcodeOutline, personOutline } from 'ionicons/icons';
import { formPage } from '../../components/page-imports';
import { SeparatorComponent } from '../../components/ui/separator';
import { UnitPicker } from '../../components/units/unit-picker';
import { Dependent } from '../../models/dependent';
import { GateOccurrence } from '../../models/occurrence';
import { idOf } from '../../models/read';
import { User } from '../../models/user';
import { Here } from '../../navigation/here';
import { PageNavigator } from '../../navigation/page-navigator';
import { AddressedUnits } from './addressed-units';
import { defaultMessage } from './default-message';
import { nameOf, Recipient, recipientsOf } from './delivery';
import { GateDraft } from './gate-draft';

/** Registers a parcel that has arrived, or edits one that has not been picked up yet. */
@Component({
  selector: 'gate-new-delivery-page',
  templateUrl: './create-delivery.page.html',
  imports: [formPage, AddressedUnits, SeparatorComponent],
})
export class GateNewDeliveryPage implements OnInit {
  readonly occurrence = input<GateOccurrence>();
  readonly VIEW_CALLBACK = input<() => void>();

  private readonly here = inject(Here);
  private readonly pages = inject(PageNavigator);
  private readonly units = new UnitPicker();

  protected readonly icons = { barcodeOutline, personOutline };
  protected readonly nameOf = nameOf;
  /**
   * A new delivery reads the recipients of an empty occurrence. When there are several, the last
   * one counts.
   */
  protected readonly recipient = linkedSignal(() =>
    recipientsOf(this.occurrence() ?? new GateOccurrence()).at(-1),
  );
  protected readonly draft: GateDraft = new GateDraft({
    occurrence: this.occurrence,
    VIEW_CALLBACK: this.VIEW_CALLBACK,
    preset: { subType: 'DELIVERY', title: 'Recebimento de encomenda' },
    unitMissing: '* Selecione uma residência',
    // A function, because it must read the recipient and tags as they are when called, and because
    // `draft` does not exist yet while its own options are built. The member that does not fit the
    // recipient is null, and without a recipient both are.
    extraFields: () => {
      const recipient = this.recipient();
      return {
        destUser: recipient instanceof User ? recipient._id : null,
        destDependent: recipient instanceof Dependent ? recipient._id : null,
        tags: this.draft.form.tags().value(),
      };
    },
  });

  /** A new delivery starts with the default message. If the phone can't read it, the gatekeeper types a description. */
  async ngOnInit() {
    // An edit keeps its saved description.
    if (this.occurrence()) return;
    // Keeps two cases apart: undefined means that reading failed, an empty string that no text is
    // stored. Only the first ends the method here, so the check below compares with undefined
    // instead of testing for a falsy value.
    const stored = await defaultMessage.stored(this.here.condo()).catch(() => undefined);
    if (stored === undefined) return;
    // The user may have typed while the phone's storage was being read, so typed text wins, then
    // the stored text, then the built-in one. With nothing typed and an empty stored text, the
    // built-in message appears.
    this.draft.form
      .description()
      .value.update(typed => typed || stored || defaultMessage.builtIn(this.here.condo()));
  }

  /** Replaces the units by the recipient's. Closing the picker without a choice clears the recipient and the units. */
  protected async chooseRecipient() {
    const recipient = await this.pages.openModal('ModalResidentPicker', { enableSearchDependents: true });
    this.recipient.set(recipient);
    this.draft.form.units().value.set(recipient ? this.unitsOf(recipient) : []);
  }

  /** Replaces the first of the units. */
  protected async chooseUnit() {
    const { value: units } = this.draft.form.units();
    // Hides the units already chosen, so the same unit cannot end up in the list twice.
    const unit = await this.units.one({ residencesToHide: units().map(idOf) });
    // With A and B chosen, picking C gives C, B; with none chosen it gives just C. Closing the
    // picker without a choice changes nothing.
    if (unit) units.update(chosen => [unit, ...chosen.slice(1)]);
  }

  protected scan() {
    const { value: codes } = this.draft.form.codes();
    void this.pages.push('QRCodeScannerPage', {
      changeDefaultBehaviorCallback: (code: string) => {
        // Adds each code in capitals after the earlier ones, so "ab12" is stored as "AB12". An
        // empty scan is ignored.
        if (code) codes.update(all => [...all, code.toUpperCase()]);
      },
    });
  }

  private unitsOf(recipient: Recipient) {
    // A user may bring several units, a dependent at most one. The copy keeps the form's array
    // apart from the user's own.
    if (recipient instanceof User) return [...recipient.residencesUser];
    return recipient.residence ? [recipient.residence] : [];
  }
}
