/*
 * Loads the suppliers of the current condominium, sorts them by first name and filters them by the
 * search text. Tapped suppliers open in a modal, after which the list is refreshed. Deleting goes
 * from the action sheet through a confirmation to the service, and the list changes only if that
 * succeeds.
 */
import { Component, inject } from '@angular/core';
import { peopleOutline, trashOutline } from 'ionicons/icons';
import { SearchedList } from '../../components/lists/searched-list';
import { listPage } from '../../components/page-imports';
import { LongPressDirective } from '../../components/ui/long-press.directive';
import type { CondoContact } from '../../models/contact';
import { Actions } from '../../navigation/actions';
import { Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { PageNavigator } from '../../navigation/page-navigator';
import { CondoContactService } from '../../services/condo-contact.service';
import { textsHolding } from '../../util/accents';
import { compareTexts } from '../../util/words';

/**
 * Leaves out contacts of other types and those marked as deleted, so the page need not filter them
 * itself.
 */
const SUPPLIERS = {
  $populate: [{ path: 'picture', select: 'thumbnail url' }],
  $and: [{ type: 'SUPPLIER' }, { deleted: false }],
};

/** The condominium's suppliers, with a search. */
@Component({
  selector: 'suppliers-page',
  templateUrl: './suppliers.page.html',
  imports: [listPage, LongPressDirective],
})
export class SuppliersPage {
  private readonly here = inject(Here);
  private readonly contacts = inject(CondoContactService);
  private readonly pages = inject(PageNavigator);
  private readonly dialogs = inject(Dialogs);
  private readonly actions = inject(Actions);

  protected readonly list = new SearchedList<CondoContact>({
    load: async () => {
      const { items } = await this.contacts.getContacts(this.here.condoId, SUPPLIERS);
      // Sorting happens in place, on the array that this request has just returned.
      return { items: items.sort((one, other) => compareTexts(one.firstName, other.firstName)) };
    },
    // The search text is applied first and yields the test for one supplier. A hit in any one of
    // the three fields is enough.
    matches:
      text =>
      ({ firstName, lastName, company }) =>
        [firstName, lastName, company].some(textsHolding(text)),
  });
  protected readonly icons = { peopleOutline };

  /**
   * Called without a supplier, it opens the same modal with none to edit.
   */
  protected async open(supplier?: CondoContact) {
    await this.pages.openModal('CreateSupplierPage', { supplier });
    await this.list.resume();
  }

  protected showActions(supplier: CondoContact) {
    const removal = {
      text: 'Excluir fornecedor',
      icon: trashOutline,
      destructive: true,
      // The arrow function keeps both this page and the supplier for the moment when the user
      // picks the action.
      callback: () => this.remove(supplier),
    };
    return this.dialogs.showActions([removal], `Fornecedor ${supplier.fullName}`);
  }

  /**
   * Works through Actions, which gets the question, the request and the messages for both outcomes
   * in one object.
   */
  private async remove(supplier: CondoContact) {
    const removed = await this.actions.run({
      confirm: {
        title: 'Confirmação',
        message: `Você realmente deseja excluir o fornecedor ${supplier.fullName}?`,
        destructive: true,
      },
      loading: 'Processando...',
      send: () => this.contacts.deleteCondoContact(this.here.condoId, supplier._id),
      successToast: { message: 'Fornecedor removido com sucesso', duration: 2500 },
      failure: { title: 'Ops...', message: 'Não foi possível excluir o fornecedor, tente novamente.' },
    });
    // Without a successful deletion, the supplier has to stay in the list.
    if (!removed) return;
    // Takes the supplier out at once, without waiting for the reload, which then brings the list
    // in line with the server.
    this.list.remove(supplier);
    await this.list.load();
  }
}
