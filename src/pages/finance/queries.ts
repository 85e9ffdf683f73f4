/*
 * Builds the query objects with which the finance pages ask for transactions. Each function
 * combines its conditions under $and and names in $populate the references that should arrive with
 * their names. Nothing is sent from here; the callers hand the result to a service.
 */
import type { Query } from '../../services/http/query';
import { nameAt } from '../../services/queries';
import { dayjs } from '../../util/dates';
import { type Month, monthRange } from '../../util/months';
import type { CheckingAccount } from './checking-account';
import type { Grouping } from './sums';
import type { Direction } from './transaction';

/** What a report covers. An empty list of accounts means all of them. */
export interface FinanceReportFilter {
  readonly accounts: readonly CheckingAccount[];
  readonly initialDate: string;
  readonly finalDate: string;
  readonly status: 'ALL' | 'PAID' | 'NOT_PAID';
  readonly direction: Direction;
  /**
   * Not a condition of reportQuery: it decides how the transactions are grouped, not which ones
   * are fetched.
   */
  readonly type: Grouping;
}

const ACCOUNT = { path: 'checkingAccount', select: 'name' };
const CONTACT = nameAt('condoContact');
const AUTHOR = nameAt('createdBy');

/** With an empty list, the query has no such condition. */
const inAnyOf = (accounts: readonly CheckingAccount[]) => ({
  $or: accounts.map(({ _id }) => ({ checkingAccount: _id })),
});

export function monthQuery(month: Month, account?: CheckingAccount): Query {
  return {
    $populate: [CONTACT, AUTHOR, ACCOUNT],
    $and: [{ date: monthRange(month) }, { checkingAccount: account?._id }],
    $sort: '-date',
  };
}

/**
 * Has no condition on paid, because the forecast needs both the expected sum and the part of it
 * that is already paid.
 */
export function forecastQuery(month: Month, accounts: readonly CheckingAccount[]): Query {
  const { $gte, $lte } = monthRange(month);
  return { $populate: [ACCOUNT], $and: [inAnyOf(accounts), { date: { $gte } }, { date: { $lte } }] };
}

/** Every unpaid transaction that is due today or was due earlier. */
export function unpaidQuery(): Query {
  // The end of the local day is worked out at each call, so a query built after midnight includes
  // the new day's bills.
  return {
    $populate: [ACCOUNT, CONTACT],
    $and: [{ date: { $lte: dayjs().endOf('day').toISOString() } }, { paid: false }],
    $sort: '-date',
  };
}

/**
 * PAID asks for paid: true and NOT_PAID for paid: false. ALL adds no condition on it, so both
 * kinds come back.
 */
export function reportQuery({
  initialDate,
  finalDate,
  status,
  direction,
  accounts,
}: FinanceReportFilter): Query {
  return {
    $populate: [ACCOUNT, CONTACT],
    $and: [
      { date: { $gte: initialDate } },
      { date: { $lte: finalDate } },
      ...(status === 'ALL' ? [] : [{ paid: status === 'PAID' }]),
      { direction },
      inAnyOf(accounts),
    ],
  };
}
