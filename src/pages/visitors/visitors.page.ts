import { Component, computed, inject } from '@angular/core';
import { createOutline, peopleOutline, trashOutline } from 'ionicons/icons';
import { listPage } from '../../components/page-imports';
import { CondoContact } from '../../models/contact';
import { Actions } from '../../navigation/actions';
import { Dialogs } from '../../navigation/dialogs';
import { PageNavigator } from '../../navigation/page-navigator';
import { joinWithDash } from '../../util/words';
import { ContactDetails } from './contact-details';
import { ContactList } from './contact-list';
import { Contacts } from './contacts';

/** All contacts of the condominium, for the gate. */
@Component({
  selector: 'gate-visitor-list-page',
  templateUrl: './visitors.page.html',
  imports: [listPage, ContactDetails],
})
export class GateVisitorListPage {
  private readonly contacts = new Contacts();
  private readonly actions = inject(Actions);
  private readonly dialogs = inject(Dialogs);
  private readonly pages = inject(PageNavigator);

  protected readonly icons = { peopleOutline };
  protected readonly dashed = joinWithDash;
  protected readonly list = new ContactList(this.contacts.list);
  protected readonly heading = computed(() => {
    const total = this.list.total();
    return total === null ? 'Visitantes' : `Visitantes (${total})`;
  });

  ionViewWillEnter() {
    void this.list.resume();
  }

  protected showActionSheet(visitor: CondoContact) {
    return this.dialogs.showActions([
      { text: 'Editar visitante', icon: createOutline, callback: () => this.editVisitor(visitor) },
      {
        text: 'Excluir visitante',
        icon: trashOutline,
        destructive: true,
        callback: () => this.removeVisitor(visitor),
      },
    ]);
  }

  protected editVisitor(contact?: CondoContact) {
    const VIEW_CALLBACK = (saved: CondoContact) => {
      this.list.replace(saved);
      return this.list.update();
    };
    return this.pages.push('NewCondoContactPage', { contact, VIEW_CALLBACK });
  }

  private async removeVisitor(visitor: CondoContact) {
    const removed = await this.actions.remove({
      confirm: {
        title: 'Remover visitante',
        message: `Deseja remover o visitante ${visitor.fullName.trim()}?`,
      },
      loading: 'Excluindo...',
      ignoreServiceMessage: true,
      send: () => this.contacts.remove(visitor),
      successToast: { message: 'Visitante excluído com sucesso', duration: 2500 },
      failure: { title: 'Ops...', subtitle: 'Não foi possível excluir o visitante, tente novamente' },
    });
    if (!removed) return;
    this.list.remove(visitor);
    await this.list.update();
  }
}
