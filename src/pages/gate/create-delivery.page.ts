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

/** Registers a parcel that has arrived, or changes one that still waits. */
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
  protected readonly recipient = linkedSignal(() =>
    recipientsOf(this.occurrence() ?? new GateOccurrence()).at(-1),
  );
  protected readonly draft: GateDraft = new GateDraft({
    occurrence: this.occurrence,
    VIEW_CALLBACK: this.VIEW_CALLBACK,
    preset: { subType: 'DELIVERY', title: 'Recebimento de encomenda' },
    noUnit: '* Selecione uma residência',
    more: () => {
      const person = this.recipient();
      return {
        destUser: person instanceof User ? person._id : null,
        destDependent: person instanceof Dependent ? person._id : null,
        tags: this.draft.form.tags().value(),
      };
    },
  });

  /** Where the phone can't read its text, the gatekeeper types one. */
  async ngOnInit() {
    if (this.occurrence()) return;
    const stored = await defaultMessage.stored(this.here.condo()).catch(() => undefined);
    if (stored === undefined) return;
    this.draft.form
      .description()
      .value.update(typed => typed || stored || defaultMessage.builtIn(this.here.condo()));
  }

  /** The person's units take the place of all others; closing the picker without a choice clears both. */
  protected async chooseRecipient() {
    const person = await this.pages.openModal('ModalResidentPicker', { enableSearchDependents: true });
    this.recipient.set(person);
    this.draft.form.units().value.set(person ? this.unitsOf(person) : []);
  }

  /** It takes the place of the first. */
  protected async chooseUnit() {
    const { value: units } = this.draft.form.units();
    const unit = await this.units.one({
      residencesToHide: units().map(idOf),
      canGetResidencesWithoutCondoUser: this.here.user().isJanitor(),
    });
    if (unit) units.update(([, ...others]) => [unit, ...others]);
  }

  protected scan() {
    const { value: codes } = this.draft.form.codes();
    void this.pages.push('QRCodeScannerPage', {
      changeDefaultBehaviorCallback: (code: string) => {
        if (code) codes.update(all => [...all, code.toUpperCase()]);
      },
    });
  }

  private unitsOf(person: Recipient) {
    if (person instanceof User) return [...person.residencesUser];
    return person.residence ? [person.residence] : [];
  }
}
