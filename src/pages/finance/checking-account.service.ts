import { inject, Injectable } from '@angular/core';
import { idOf, number, reply } from '../../models/read';
import { HttpService } from '../../services/http/http.service';
import { v1 } from '../../services/http/path';
import { resource } from '../../services/http/resource';
import { CheckingAccount } from './checking-account';

@Injectable({ providedIn: 'root' })
export class CheckingAccountService {
  private readonly http = inject(HttpService);
  private readonly accounts = (condo: string) =>
    resource(this.http, v1`condos/${condo}/checking-accounts`, raw => new CheckingAccount(raw));

  readonly getCondoCheckingAccounts = async (condo: string) =>
    (await this.accounts(condo).list({ $sort: 'name', deleted: false })).items;
  readonly createCheckingAccount = (condo: string, body: object) => this.accounts(condo).create(body);
  readonly updateCheckingAccount = (condo: string, id: string, body: object) =>
    this.accounts(condo).update(id, body);
  readonly deleteCheckingAccount = (condo: string, id: string) => this.accounts(condo).remove(id);

  /** By the account that each reply names; all of them or none. */
  async getBalances(condo: string, accounts: readonly CheckingAccount[]): Promise<Map<string, number>> {
    const replies = await Promise.all(
      accounts.map(({ _id }) => this.http.get(v1`condos/${condo}/checking-accounts/${_id}/balance`)),
    );
    return new Map(replies.map(sent => [idOf(sent), number(reply(sent).balance, 0)]));
  }
}
