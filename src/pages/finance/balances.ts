import { effect, inject, Signal, untracked } from '@angular/core';
import { Loaded } from '../../components/lists/loaded';
import { Here } from '../../navigation/here';
import type { CheckingAccount } from './checking-account';
import { CheckingAccountService } from './checking-account.service';

/** The balances of some accounts, by identifier, fetched anew with each list of them. Call it for a field of the page. */
export function balancesOf(accounts: Signal<readonly CheckingAccount[] | undefined>) {
  const here = inject(Here);
  const service = inject(CheckingAccountService);
  const balances = new Loaded({
    timeoutMs: 15_000,
    load: () => service.getBalances(here.condoId, accounts() ?? []),
  });
  effect(() => accounts() && untracked(() => balances.load()));
  return balances;
}
