/*
 * Lets the gate create or edit a visitor with documents and vehicles. The contact passed in is
 * turned into a draft, which the handlers change without touching the contact itself. Phones and
 * documents that are already stored start locked, as they may be masked, and their real values are
 * loaded on request. Submitting works out the changes from contact and draft, saves them, and
 * closes the page only after success.
 */
import {
  afterNextRender,
  Component,
  computed,
  ElementRef,
  inject,
  Injector,
  input,
  linkedSignal,
  viewChildren,
} from '@angular/core';
import { form, readonly } from '@angular/forms/signals';
import { add, close, pencil } from 'ionicons/icons';
import { must, mustBeFilled } from '../../components/forms/must';
import { optionsOf } from '../../components/forms/option';
import { VehicleListComponent } from '../../components/household/vehicle-list';
import { formPage } from '../../components/page-imports';
import { Changes } from '../../models/changes';
import { CondoContact } from '../../models/contact';
import { IdDocument } from '../../models/id-document';
import { sameId, withChanges, without } from '../../models/read';
import { CondoVehicle } from '../../models/vehicle';
import { Actions } from '../../navigation/actions';
import { Here } from '../../navigation/here';
import { thisPage } from '../../navigation/this-page';
import { withTimeout } from '../../services/http/timeout';
import { formatPhone } from '../../util/phones';
import { typeOptions } from './contact-types';
import { Contacts } from './contacts';
import { type DocumentCard, recordChanges, recordOf, unmaskCards } from './visitor-record';

const TYPES = [
  ...['VISITOR', 'RESIDENT', 'DELIVERYMAN', 'PROVIDER', 'SUPPLIER'],
  ...['PUBLIC_AGENT', 'DRIVER', 'EMPLOYEE', 'OTHER'],
];

/** The gate's form of a visitor, with documents and vehicles. */
@Component({
  selector: 'new-condo-contact-page',
  templateUrl: './visitor-form.page.html',
  imports: [formPage, VehicleListComponent],
})
export class NewCondoContactPage {
  readonly contact = input<CondoContact>();
  /** Those of the contact's vehicles that were created, but may not be linked to it yet. The next save does that. */
  readonly unlinkedVehicles = input<readonly CondoVehicle[]>([]);
  /**
   * Gets the saved contact before the page closes; its result is not awaited.
   */
  readonly VIEW_CALLBACK = input<(saved: CondoContact) => unknown>();

  readonly page = thisPage();
  private readonly here = inject(Here);
  private readonly actions = inject(Actions);
  private readonly injector = inject(Injector);
  private readonly contacts = new Contacts();
  /**
   * One object for the life of the page, handed to each save, so what it holds outlasts a failed
   * try.
   */
  private readonly changes = new Changes();
  private readonly cards = viewChildren('card', { read: ElementRef<HTMLElement> });

  protected readonly icons = { add, close, pencil };
  protected readonly contactTypes = computed(() =>
    typeOptions(TYPES, this.here.label('resident', { capital: true })),
  );
  protected readonly ID_TYPES = optionsOf(IdDocument.TYPES_LABEL);
  /**
   * An empty contact stands in when none is passed. Locks and draft derive from this signal, so a
   * new contact input resets them and discards what was typed.
   */
  private readonly visitor = computed(() => this.contact() ?? new CondoContact());
  /** What still shows masked values. The user unlocks it to load the real ones. */
  protected readonly locked = {
    phones: linkedSignal(() => !!this.visitor().phones.length),
    ids: linkedSignal(() => !!this.visitor().ids.length),
  };
  protected readonly draft = form(
    linkedSignal(() => recordOf(this.visitor())),
    path => {
      must(
        path.name,
        name => name.trim().length >= 2,
        '* Nome é obrigatório e deve ter mais de 2 caracteres',
      );
      readonly(path.phone, { when: () => this.locked.phones() });
      // The second condition lets a stored phone through although it may be short, masked or
      // empty. A new visitor has to meet the length.
      must(
        path.phone,
        phone => phone.length >= 13 || this.isStoredPhone(phone),
        '* Preencha o número completo',
      );
      mustBeFilled(path.type, '* Tipo é obrigatório');
    },
  );

  /**
   * Only fetches and formats the phone; neither the lock nor the draft changes here.
   */
  protected readonly loadPhone = async () => formatPhone((await this.unmasked('phones')).phone);

  protected async unlockDocuments() {
    if (!this.locked.ids()) return;
    // Opened before the wait, so that a second call in the meantime returns above instead of
    // loading again.
    this.locked.ids.set(false);
    // After a failure the masked numbers stay, and are saved as they came.
    const unmasked = await withTimeout(() => this.unmasked('ids')).catch(() => undefined);
    if (!unmasked) return;
    // The update works on the cards as they are after the wait, including those added or removed
    // meanwhile.
    this.draft.ids().value.update(cards => unmaskCards(cards, this.visitor().ids, unmasked.ids));
  }

  protected addId() {
    // Not awaited, so the new card appears at once while the real numbers are still loading.
    void this.unlockDocuments();
    // No stored document has the index -1, so this card can't be taken for one of them.
    const added: DocumentCard = { type: '', number: '', pictures: [], originalIndex: -1 };
    this.draft.ids().value.update(cards => [...cards, added]);
    const scrollToAdded = () =>
      this.cards().at(-1)?.nativeElement.scrollIntoView({ behavior: 'smooth', block: 'center' });
    // The card gets its element only with the next render. The injector is passed because an event
    // handler runs outside an injection context, where afterNextRender would throw.
    afterNextRender(scrollToAdded, { injector: this.injector });
  }

  protected removeId(index: number) {
    // The index counts the cards of the draft, not the stored documents. The signal gets a new
    // array, as a change inside the old one would go unnoticed.
    this.draft.ids().value.update(cards => cards.toSpliced(index, 1));
  }

  protected onVehicleCreate(vehicle: CondoVehicle) {
    this.draft.condoVehicles().value.update(all => [...all, vehicle]);
  }

  protected onVehicleUpdate(vehicle: CondoVehicle) {
    // Puts the new version in the place of the old one, so the order stays; a vehicle that is not
    // in the list changes nothing.
    this.draft.condoVehicles().value.update(all => all.map(one => (sameId(one, vehicle) ? vehicle : one)));
  }

  protected onVehicleDelete(vehicle: CondoVehicle) {
    this.draft.condoVehicles().value.update(all => without(all, vehicle));
  }

  protected async onSubmit() {
    const visitor = this.visitor();
    const edited = recordChanges(visitor, this.draft().value());
    // With vehicles A and B, of which B is unlinked, the stored state holds only A, so B is not
    // presented to the save as linked already. The comparison is by reference: unlinkedVehicles
    // must hold the very objects that are in the contact.
    const linked = visitor.condoVehicles.filter(vehicle => !this.unlinkedVehicles().includes(vehicle));
    const stored = withChanges(visitor, { condoVehicles: linked });
    const saved = await this.actions.run({
      loading: 'Registrando...',
      send: step => this.contacts.save(step, stored, edited, this.changes),
      failure: {
        title: 'Ops...',
        subtitle: `Não foi possível ${this.contact() ? 'atualizar' : 'criar'} o visitante.`,
        button: 'OK',
      },
    });
    // After a failure the page stays open with the draft, ready for another try.
    if (!saved) return;
    this.VIEW_CALLBACK()?.(saved.result);
    await this.page.close();
  }

  /** A stored visitor's phone is valid as it came, also if there is none. */
  private isStoredPhone(phone: string) {
    // False for a new visitor even when both texts are empty, so that the phone stays required
    // there.
    return !!this.contact() && phone === formatPhone(this.visitor().phone);
  }

  /** The visitor's phones or documents as they are, where `contact` has them masked. */
  private unmasked(field: 'phones' | 'ids') {
    const $populate = [{ path: 'ids.pictures', select: 'url publicId format type thumbnail' }];
    // Asks for the one field only. Failures reach the caller, and unlockDocuments catches them.
    return this.contacts.unmasked(this.visitor(), field, { $select: field, $populate });
  }
}
