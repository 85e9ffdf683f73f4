/*
 * Shows a searchable list of contacts in which one can be selected at a time, and any can be
 * edited or deleted from an action sheet. The list and the `selectedContact` signal can both hold
 * the same contact, so the handlers update them together after a successful edit or deletion. An
 * edit is also passed to the opener at once.
 */
import { Component, inject, input, signal } from '@angular/core';
import { createOutline, peopleOutline, trashOutline } from 'ionicons/icons';
import { listPage } from '../../components/page-imports';
import { LongPressDirective } from '../../components/ui/long-press.directive';
import { CondoContact } from '../../models/contact';
import { sameId } from '../../models/read';
import { Actions } from '../../navigation/actions';
import { Dialogs } from '../../navigation/dialogs';
import { PageNavigator } from '../../navigation/page-navigator';
import { thisPage } from '../../navigation/this-page';
import { vibrate } from '../../platform/vibration';
import { ContactDetails } from './contact-details';
import { ContactList } from './contact-list';
import { Contacts } from './contacts';

/** Lets the user choose one contact of the condominium, of any type. */
@Component({
  selector: 'condo-contacts-picker-page',
  templateUrl: './condo-contacts-picker.page.html',
  imports: [listPage, ContactDetails, LongPressDirective],
})
export class CondoContactsPickerPage {
  /** Called with each contact that was edited here, also when none is chosen afterwards. */
  readonly edited = input<(contact: CondoContact) => unknown>();

  readonly page = thisPage<CondoContact>();
  /**
   * Has to be created in a field initialiser, because its own fields call `inject()`, which throws
   * outside an injection context. It also has to precede `list`, which reads `search` from it.
   */
  private readonly contacts = new Contacts();
  private readonly actions = inject(Actions);
  private readonly dialogs = inject(Dialogs);
  private readonly pages = inject(PageNavigator);

  protected readonly icons = { peopleOutline };
  protected readonly list = new ContactList(this.contacts.search);
  protected readonly selectedContact = signal<CondoContact | undefined>(undefined);

  protected selectContact(contact: CondoContact) {
    // Compares identifiers, not objects, so a reloaded copy still counts as the same contact.
    // Tapping A selects it, tapping B moves the selection to B, and tapping B again clears it.
    this.selectedContact.update(selected => (sameId(selected, contact) ? undefined : contact));
  }

  protected showActionSheet(contact: CondoContact) {
    void vibrate(100);
    return this.dialogs.showActions([
      { text: 'Editar', icon: createOutline, callback: () => this.editContact(contact) },
      { text: 'Excluir', icon: trashOutline, destructive: true, callback: () => this.deleteContact(contact) },
    ]);
  }

  private async editContact(userContact: CondoContact) {
    const saved = await this.pages.openModal('UserContactCreatorPage', { userContact });
    // Another contact, found by a typed document, was not changed, and has fewer members than this list's copy.
    if (!saved || !sameId(saved, userContact)) return;
    this.list.replace(saved);
    this.edited()?.(saved);
    // Swaps in the saved copy only if this contact is the selected one, since the signal would
    // otherwise keep the data from before the edit. Another selection stays as it is.
    this.selectedContact.update(selected => (sameId(selected, saved) ? saved : selected));
  }

  private async deleteContact(contact: CondoContact) {
    const deleted = await this.actions.remove({
      confirm: {
        message: `Excluir o visitante ${contact.fullName.trim()}? Esta ação não poderá ser desfeita.`,
      },
      loading: 'Excluindo...',
      timeoutMs: 30_000,
      send: () => this.contacts.remove(contact),
      failure: { message: 'Não foi possível excluir o visitante selecionado.', button: 'OK' },
    });
    if (!deleted) return;
    this.list.remove(contact);
    // Otherwise a deleted contact could remain selected after its row is gone.
    this.selectedContact.set(undefined);
  }
}
