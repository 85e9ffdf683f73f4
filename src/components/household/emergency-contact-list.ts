/*
 * Shows the contacts that the parent passes in and lets a user with write access add, change or
 * remove one. The input itself is not changed here: the parent gets a whole list from an output
 * and has to pass it back in. Contacts have no identifier, so rows, options and the form refer to
 * one by its position, with -1 for a new one. A removal instead looks the contact up by its
 * content in a freshly fetched list.
 */
import { Component, computed, inject, input, output } from '@angular/core';
import { callOutline } from 'ionicons/icons';
import type { EmergencyContact, Residence } from '../../models/residence';
import { Here } from '../../navigation/here';
import { PageNavigator } from '../../navigation/page-navigator';
import { LatestLoad } from '../lists/latest-load';
import { uiComponents } from '../page-imports';
import { UnitSection } from '../units/unit-section';
import { EmergencyContacts } from './emergency-contacts';
import { RecordOptions } from './record-options';

const NOUN = 'contato de emergência';

/** The emergency contacts of a unit. Each output emits the whole new list. */
@Component({
  selector: 'app-residence-emergency-contact-list',
  imports: [uiComponents, UnitSection],
  template: `
    <unit-section
      heading="Contatos de emergência:"
      kind="contatos de emergência"
      [icon]="callOutline"
      [isEmpty]="!emergencyContacts().length"
      [writable]="hasWriteAccess()"
      (add)="edit()"
    >
      @for (contact of emergencyContacts(); track $index) {
        <item-row
          [heading]="contact.name"
          [detail]="['Telefone: ' + contact.phone, 'Parentesco: ' + (contact.parentage || 'Não informado')]"
          [tappable]="hasWriteAccess()"
          (tap)="showEmergencyContactOptions($index)"
        >
          <person-picture start [size]="48" />
        </item-row>
      }
    </unit-section>
  `,
})
export class ResidenceEmergencyContactListComponent {
  readonly residence = input.required<Residence>();
  readonly emergencyContacts = input.required<readonly EmergencyContact[]>();
  readonly created = output<EmergencyContact[]>();
  readonly updated = output<EmergencyContact[]>();
  readonly deleted = output<EmergencyContact[]>();

  private readonly here = inject(Here);
  private readonly pages = inject(PageNavigator);
  /**
   * This and `EmergencyContacts` call `inject` in their own fields, so they have to be created
   * while the component is being constructed, not later in a method.
   */
  private readonly options = new RecordOptions();
  private readonly contacts = new EmergencyContacts();
  private readonly loads = new LatestLoad();

  protected readonly hasWriteAccess = computed(() => this.residence().isWritableBy(this.here.user()));
  protected readonly callOutline = callOutline;

  protected showEmergencyContactOptions(index: number) {
    return this.options.offer(NOUN, { edit: () => this.edit(index), remove: () => this.delete(index) });
  }

  /** Opens the form, for a new contact if no index is given. */
  protected async edit(index = -1) {
    const form = this.pages.openModal('ModalCreateEmergencyContact', {
      residence: this.residence(),
      emergencyContacts: this.emergencyContacts(),
      index,
    });
    const saved = await this.options.saved(form, () => this.reload());
    // `index` still has the value from the call: `edit()` leaves it at -1 and emits `created`,
    // `edit(0)` emits `updated`.
    if (saved) (index < 0 ? this.created : this.updated).emit(saved);
  }

  private async reload() {
    // A failed fetch becomes `undefined`, so nothing is emitted and the parent keeps the list it
    // has.
    const loaded = await this.loads.run(() => this.contacts.get(this.residence())).catch(() => undefined);
    if (loaded) this.updated.emit(loaded.value);
  }

  private async delete(index: number) {
    // Passed as the only version and without a `next`, which makes `save` take it out of the
    // stored list. If it is no longer stored, the fetched list is saved as it is.
    const contact = this.emergencyContacts()[index];
    const removed = await this.options.remove(
      NOUN,
      step => this.contacts.save(step, this.residence(), [contact]),
      {
        title: 'Remover contato de emergencial',
        message: `Deseja remover o ${contact.name} da lista de contato de emergência?`,
        toast: 'Não foi possível remover o contato, tente novamente',
      },
    );
    // `result` is the list that `save` returned, which is empty after the last contact has been
    // removed.
    if (removed) this.deleted.emit(removed.result);
  }
}
