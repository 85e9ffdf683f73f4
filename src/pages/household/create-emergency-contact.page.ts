/*
 * Edits a single entry of a unit's list of contacts in a modal form. The index selects the
 * contact, whose formatted values in `opened` serve both as the start of the draft and as the
 * state that `save` passes along with the edited one. `save` hands the request to
 * `EmergencyContacts` and returns a list for the modal to close with.
 */
import { Component, computed, input, linkedSignal } from '@angular/core';
import { form } from '@angular/forms/signals';
import { must, mustBeFilled } from '../../components/forms/must';
import { EmergencyContacts } from '../../components/household/emergency-contacts';
import { formPage } from '../../components/page-imports';
import { Changes } from '../../models/changes';
import type { EmergencyContact, Residence } from '../../models/residence';
import { thisPage } from '../../navigation/this-page';
import type { Step } from '../../services/http/timeout';
import { MASKS } from '../../util/masks';
import { maskPhone } from '../../util/phones';
import { HouseholdForm } from './household-form';

/** Adds or edits one emergency contact, and closes with all contacts of the unit. */
@Component({
  selector: 'modal-create-emergency-contact',
  imports: [formPage, HouseholdForm],
  template: `
    <household-form
      noun="contato"
      [isEditing]="!!contact()"
      [form]="draft"
      [save]="save"
      (saved)="page.close($event)"
    >
      <text-field label="Nome:" placeholder="Nome completo do contato" [field]="draft.name" />
      <text-field
        label="Telefone"
        type="tel"
        placeholder="Insira o telefone do contato"
        [mask]="ownPhone"
        [field]="draft.phone"
      />
      <text-field
        label="Parentesco:"
        placeholder="Ex: Pai, filho, irmão, sobrinho, etc"
        [field]="draft.parentage"
      />
    </household-form>
  `,
})
export class ModalCreateEmergencyContact {
  readonly residence = input.required<Residence>();
  readonly emergencyContacts = input.required<readonly EmergencyContact[]>();
  /** The index of the contact to edit; -1 for a new one. */
  readonly index = input(-1);

  readonly page = thisPage<EmergencyContact[]>();
  private readonly contacts = new EmergencyContacts();
  private readonly changes = new Changes();

  /**
   * An index of -1 or past the end reads undefined, and the form then adds a contact instead of
   * editing one.
   */
  protected readonly contact = computed<EmergencyContact | undefined>(
    () => this.emergencyContacts()[this.index()],
  );
  /**
   * Missing members become empty strings and the phone is masked, so a draft that nobody touched
   * equals these values.
   */
  private readonly opened = computed(() => {
    const { name = '', phone = '', parentage = '' } = this.contact() ?? {};
    return { name, phone: maskPhone(phone), parentage };
  });
  protected readonly draft = form(
    linkedSignal(() => this.opened()),
    path => {
      mustBeFilled(path.name, '* Nome é obrigatório');
      // An empty phone fails here, since its length of 0 is neither 14 nor 15.
      must(path.phone, phone => [14, 15].includes(phone.length), '* Telefone inválido');
    },
  );
  protected readonly ownPhone = MASKS.ownPhone;

  protected readonly save = async (step: Step) => {
    const draft = this.draft().value();
    const saved = await this.changes.save(draft, this.opened(), () =>
      this.contacts.save(step, this.residence(), this.changes.versions, draft),
    );
    // Without a saved list, the modal closes with a copy of the contacts it was given, so its
    // opener still receives all of them. The copy also satisfies the mutable array type of `page`.
    return saved ?? [...this.emergencyContacts()];
  };
}
