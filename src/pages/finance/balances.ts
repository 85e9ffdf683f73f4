import { effect, inject, Signal, untracked } from '@angular/core';
import { Loaded } from '../../components/lists/loaded';
import { Here } from '../../navigation/here';
import type { CheckingAccount } from './checking-account';
import { CheckingAccountService } from './checking-account.service';

/** Loads the balances of the accounts, by account identifier, each time their list changes. Call it to create a field of the page. */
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
