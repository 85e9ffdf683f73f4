import { inject } from '@angular/core';
import { Loaded } from '../../components/lists/loaded';
import { idOf } from '../../models/read';
import { Actions } from '../../navigation/actions';
import { Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import type { TimeoutOptions } from '../../services/http/timeout';
import type { CheckingAccount } from './checking-account';
import { CheckingAccountService } from './checking-account.service';

type Accounts = readonly CheckingAccount[];

const QUESTION = { title: 'Selecionar conta' };

/** Loads the condominium's accounts, and lets the user select among them in a dialog. Create it as a field of the page. */
export class AccountChoice {
  private readonly here = inject(Here);
  private readonly service = inject(CheckingAccountService);
  private readonly dialogs = inject(Dialogs);
  private readonly actions = inject(Actions);

  readonly accounts: Loaded<Accounts>;

  constructor(private readonly options: Pick<TimeoutOptions, 'timeoutMs' | 'retries'> = {}) {
    this.accounts = new Loaded({ load: () => this.fetchAccounts(), ...options });
  }

  /** Loads the accounts unless there are some already, or they are being loaded. */
  loadIfMissing() {
    if (!this.accounts.value()?.length && !this.accounts.status.isDownloading()) void this.accounts.load();
  }

  /** Resolves with the selected account, with an empty list for "all accounts", or with undefined if nothing was selected. */
  async selectOne([selected]: Accounts): Promise<Accounts | undefined> {
    const known = this.accounts.value();
    if (known?.length === 0) return void this.alertNoAccounts();
    const accounts = known ?? (await this.loadWithOverlay());
    if (!accounts) return undefined;
    const choices = [{ text: 'Todas as contas', value: '' }, ...choicesOf(accounts)];
    const id = await this.dialogs.pick(QUESTION, choices, idOf(selected));
    return id === undefined ? undefined : accounts.filter(({ _id }) => _id === id);
  }

  async selectSeveral(selected: Accounts): Promise<Accounts | undefined> {
    const accounts = this.accounts.value();
    if (!accounts?.length) return void this.alertNoAccounts('.');
    const ids = await this.dialogs.pickMany(QUESTION, choicesOf(accounts), selected.map(idOf));
    return ids && accounts.filter(({ _id }) => ids.includes(_id));
  }

  /** Each page ends the sentence in its own way. */
  alertNoAccounts(ending = '') {
    const condo = this.here.label('condo');
    return this.dialogs.alert({
      title: 'Nenhuma conta financeira encontrada',
      message: `Parece que seu(sua) ${condo} não ainda possui nenhuma conta financeira, crie a primeira em contas do(a) ${condo}${ending}`,
    });
  }

  private fetchAccounts() {
    return this.service.getCondoCheckingAccounts(this.here.condoId);
  }

  /** For when the user wants to select an account before they have been loaded. */
  private async loadWithOverlay() {
    const fetched = await this.actions.run({
      // Not the timeout of a load in the page, which may be none: an overlay must always end.
      retries: this.options.retries,
      loading: true,
      onlyReads: true,
      send: () => this.fetchAccounts(),
      ignoreServiceMessage: true,
      failure: {
        title: 'Contas não encontradas',
        message: `Não foi possível obter as contas do seu(sua) ${this.here.label('condo')}, tente novamente`,
      },
    });
    if (fetched) this.accounts.set(fetched.result);
    return fetched?.result;
  }
}

const choicesOf = (accounts: Accounts) => accounts.map(({ _id, name }) => ({ text: name, value: _id }));
