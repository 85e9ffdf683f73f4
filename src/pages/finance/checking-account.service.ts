/*
 * Reads and writes the checking accounts of a condominium over HTTP. `accounts` builds the
 * resource for one condominium's path, and the list, get, create, update and remove calls go
 * through it, so replies become `CheckingAccount` objects in one place. Balances have their own
 * path below an account and are joined to the accounts by identifier.
 */
import { inject, Injectable } from '@angular/core';
import { idOf, number, reply } from '../../models/read';
import { HttpService } from '../../services/http/http.service';
import { v1 } from '../../services/http/path';
import type { Query } from '../../services/http/query';
import { resource } from '../../services/http/resource';
import { CheckingAccount } from './checking-account';

@Injectable({ providedIn: 'root' })
export class CheckingAccountService {
  private readonly http = inject(HttpService);
  private readonly accounts = (condo: string) =>
    resource(this.http, v1`condos/${condo}/checking-accounts`, raw => new CheckingAccount(raw));

  readonly getCondoCheckingAccounts = async (condo: string) =>
    (await this.accounts(condo).list({ $sort: 'name', deleted: false })).items;
  /** No page uses this yet. */
  readonly getCheckingAccountById = (condo: string, id: string, query?: Query) =>
    this.accounts(condo).get(id, query);
  readonly createCheckingAccount = (condo: string, body: object) => this.accounts(condo).create(body);
  readonly updateCheckingAccount = (condo: string, id: string, body: object) =>
    this.accounts(condo).update(id, body);
  readonly deleteCheckingAccount = (condo: string, id: string) => this.accounts(condo).remove(id);

  readonly getBalance = (condo: string, id: string) =>
    this.http.get(v1`condos/${condo}/checking-accounts/${id}/balance`);
  /** The balances by account identifier. It fails as a whole if one of them can't be read. */
  async getBalances(condo: string, accounts: readonly CheckingAccount[]): Promise<Map<string, number>> {
    // The requests run at the same time, one for each account. An empty list sends none and gives
    // an empty map.
    const replies = await Promise.all(accounts.map(({ _id }) => this.getBalance(condo, _id)));
    // Keys come from the replies themselves, so look a balance up by `_id`, not by position.
    return new Map(replies.map(sent => [idOf(sent), number(reply(sent).balance, 0)]));
  }
}
