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
const choicesOf = (accounts: Accounts) => accounts.map(({ _id, name }) => ({ text: name, value: _id }));

/** The accounts of the page's condominium, and asking which of them to look at. Create it as a field of the page. */
export class AccountChoice {
  private readonly here = inject(Here);
  private readonly service = inject(CheckingAccountService);
  private readonly dialogs = inject(Dialogs);
  private readonly actions = inject(Actions);

  private readonly load = () => this.service.getCondoCheckingAccounts(this.here.condoId);
  readonly accounts: Loaded<Accounts>;

  constructor(private readonly settings: Pick<TimeoutOptions, 'timeoutMs' | 'retries'> = {}) {
    this.accounts = new Loaded({ load: this.load, ...settings });
  }

  /** Loads them, unless some are known or on their way. */
  fill() {
    if (!this.accounts.value()?.length && !this.accounts.status.isDownloading()) void this.accounts.load();
  }

  /** One account, or none for all of them; nothing when the question was closed. */
  async one([chosen]: Accounts): Promise<Accounts | undefined> {
    if (this.accounts.value()?.length === 0) return void this.tellNone();
    const accounts = this.accounts.value() ?? (await this.fetch());
    if (!accounts) return undefined;
    const choices = [{ text: 'Todas as contas', value: '' }, ...choicesOf(accounts)];
    const id = await this.dialogs.pick(QUESTION, choices, idOf(chosen));
    return id === undefined ? undefined : accounts.filter(({ _id }) => _id === id);
  }

  async several(chosen: Accounts): Promise<Accounts | undefined> {
    const accounts = this.accounts.value();
    if (!accounts?.length) return void this.tellNone('.');
    const ids = await this.dialogs.pickMany(QUESTION, choicesOf(accounts), chosen.map(idOf));
    return ids && accounts.filter(({ _id }) => ids.includes(_id));
  }

  tellNone(ending = '') {
    const condo = this.here.label('condo');
    return this.dialogs.alert({
      title: 'Nenhuma conta financeira encontrada',
      message: `Parece que seu(sua) ${condo} não ainda possui nenhuma conta financeira, crie a primeira em contas do(a) ${condo}${ending}`,
    });
  }

  private async fetch() {
    const fetched = await this.actions.run({
      ...this.settings,
      loading: true,
      onlyReads: true,
      send: this.load,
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
