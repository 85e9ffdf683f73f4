/*
 * Shows the accounts of the current condominium and starts the changes to them. Entering the page
 * makes `list` load through the service, and `balances` is built on the items of that list.
 * Creating and editing happen in a modal, deleting in an action that asks first. After either, the
 * list is brought up to date here, because the service keeps no copy of the accounts.
 */
import { Component, computed, inject } from '@angular/core';
import { cashOutline, createOutline, trashOutline } from 'ionicons/icons';
import { PagedList } from '../../components/lists/paged-list';
import { listPage } from '../../components/page-imports';
import { Actions } from '../../navigation/actions';
import { Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { PageNavigator } from '../../navigation/page-navigator';
import { Amount } from './amount';
import { balancesOf } from './balances';
import type { CheckingAccount } from './checking-account';
import { CheckingAccountService } from './checking-account.service';

/** The condominium's accounts with their balances. Managers create, edit and delete them here. */
@Component({
  selector: 'checking-accounts',
  templateUrl: './checking-accounts.page.html',
  imports: [listPage, Amount],
})
export class CheckingAccountsPage {
  private readonly here = inject(Here);
  private readonly accounts = inject(CheckingAccountService);
  private readonly pages = inject(PageNavigator);
  private readonly dialogs = inject(Dialogs);
  private readonly actions = inject(Actions);

  /**
   * The service returns the accounts in one array without pages, hence the unlimited size.
   */
  protected readonly list = new PagedList({
    size: Infinity,
    timeoutMs: Infinity,
    // `condoId` is read at each load, so a later load uses the condominium that is current then.
    load: () => this.accounts.getCondoCheckingAccounts(this.here.condoId),
  });
  /**
   * Takes the signal of items, not an array, so it must come after `list` in the class: fields are
   * initialized in order.
   */
  protected readonly balances = balancesOf(this.list.items);
  protected readonly mayChange = computed(() => this.here.user().isManager());
  protected readonly icons = { cashOutline };

  ionViewWillEnter() {
    this.list.enter();
  }

  /**
   * Without an account the modal creates one. Its result is not read, so the list resumes whether
   * or not something was saved.
   */
  protected async edit(checkingAccount?: CheckingAccount) {
    await this.pages.openModal('CreateCheckingAccountPage', { checkingAccount });
    await this.list.resume();
  }

  protected showAccountActions(account: CheckingAccount) {
    return this.dialogs.showActions([
      { text: 'Editar', icon: createOutline, callback: () => this.edit(account) },
      { text: 'Excluir', icon: trashOutline, destructive: true, callback: () => this.remove(account) },
    ]);
  }

  private async remove(account: CheckingAccount) {
    const removed = await this.actions.run({
      confirm: {
        title: `Excluir conta ${account.name}`,
        message: 'Deseja realmente remover esta conta?',
        destructive: true,
      },
      loading: true,
      send: () => this.accounts.deleteCheckingAccount(this.here.condoId, account._id),
      successToast: { message: 'Conta removida com sucesso', duration: 2500 },
      failure: { title: 'Ops...', message: 'Não foi possível apagar esta conta, tente novamente' },
    });
    // A deletion that was not carried out leaves the list as it is.
    if (removed) await this.list.restart();
  }
}
