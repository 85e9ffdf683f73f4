/*
 * Checks the rules of the finance code that are easy to break unnoticed: which members a
 * transaction's body has, exact sums and grouping, the positions of query conditions, and what the
 * services send. Most of it calls plain functions and models with small replies. The services get
 * a fake `HttpService`, whose recorded calls are compared.
 */
import { Injector } from '@angular/core';
import { describe, expect, it, vi } from 'vitest';
import { HttpService } from '../../services/http/http.service';
import { encodeQuery, type Query } from '../../services/http/query';
import { CheckingAccount } from './checking-account';
import { CustomParamService } from './custom-param.service';
import { type FinanceReportFilter, forecastQuery, monthQuery, reportQuery } from './queries';
import { forecast, groupsOf, shareOf, sum } from './sums';
import { FinanceTransaction } from './transaction';
import { FinanceTransactionService } from './transaction.service';

/**
 * Goes through the constructor, so the tests cover the reading of raw replies too, including those
 * that lack members.
 */
const transactionsOf = (...replies: object[]) => replies.map(reply => new FinanceTransaction(reply));

describe('the body of a transaction', () => {
  // `false`, 0 and the empty category are here on purpose: they are sent although they are falsy.
  const required = {
    description: 'Poda',
    checkingAccount: 'a',
    direction: 'OUT',
    paid: false,
    date: 'd',
    value: 0,
    category: '',
  };
  const optional = {
    obs: 'o',
    competenceDate: 'c',
    condoContact: 'p',
    documentNumber: '7',
    paymentType: 'CASH',
    files: ['f', 'g'],
  };
  // One reply has the account as an identifier, the other as an object. Both must give the
  // identifier 'a' in the body.
  const [bare, full] = transactionsOf(required, {
    ...required,
    ...optional,
    checkingAccount: { _id: 'a', name: 'Caixa' },
  });

  it('leaves out what is empty', () => {
    // `toStrictEqual` also fails on members that are present but `undefined`, so this proves that
    // they are really left out.
    expect(bare.createBackObject()).toStrictEqual(required);
    expect(full.createBackObject()).toStrictEqual({ ...required, ...optional });
  });

  it('of an edit can clear what is stored', () => {
    // Texts are cleared with an empty text, the date and the contact with `null`, and the files
    // with an empty list.
    expect(bare.createBackObject({ isEdit: true })).toStrictEqual({
      ...required,
      obs: '',
      subCategory: '',
      competenceDate: null,
      condoContact: null,
      documentNumber: '',
      paymentType: '',
      files: [],
    });
  });
});

describe('sums', () => {
  it('are exact to the cent', () => {
    // Plain addition of these numbers leaves a tiny remainder instead of 0, and over thousands of
    // amounts such errors can add up.
    expect(sum([0.1, 0.2, -0.3])).toBe(0);
    expect(sum(Array.from({ length: 3000 }, () => 1.15))).toBe(3450);
  });

  it('give the expected amount, and how much of it is paid', () => {
    // Neither reply has a direction, and both count as `OUT`. The second lacks `paid` and counts
    // as unpaid, so 0.1 of 0.4 is paid: 25 percent. `IN` finds nothing and must give 0, not a
    // division by zero.
    const month = transactionsOf({ value: 0.1, paid: true }, { value: 0.3 });
    expect(forecast(month, 'OUT')).toEqual({ expected: 0.4, current: 0.1, progress: 25 });
    expect(forecast(month, 'IN')).toEqual({ expected: 0, current: 0, progress: 0 });
  });

  // The same name under different identifiers: the report joins the two into one group.
  const ana = (_id: string) => ({ _id, firstName: 'Ana', lastName: 'Dias' });
  // By category, 'Água' is 1 + 4 = 5. By contact, Ana Dias is 2 + 4 = 6, and the rest is 1 + 8 =
  // 9, where the contact is a mere identifier or `null`. 'constructor' is a name that plain
  // objects inherit, so a careless lookup would find a function under it.
  const month = transactionsOf(
    { value: 1, category: 'Água', condoContact: 'deleted' },
    { value: 2, condoContact: ana('1') },
    { value: 4, category: 'Água', condoContact: ana('2') },
    { value: 8, category: 'constructor', condoContact: null },
  );
  // The last case has no transaction without a contact, yet the group for them is still listed,
  // with 0.
  it.each([
    ['CATEGORY', month, 'Água 5,  2, constructor 8'],
    ['CONDO_CONTACT', month, 'Ana Dias 6, Não definidos 9'],
    ['CONDO_CONTACT', month.slice(1, 2), 'Ana Dias 2, Não definidos 0'],
  ] as const)('are grouped by %s', (type, transactions, groups) => {
    expect(
      groupsOf(transactions, type)
        .map(({ label, value }) => `${label} ${value}`)
        .join(', '),
    ).toBe(groups);
  });

  it('have eighteen colours, then grey', () => {
    // Twenty categories are two more than the colours. Eighteen colours and one grey make 19
    // different ones, and the last two groups share the grey.
    const many = transactionsOf(...Array.from({ length: 20 }, (_, category) => ({ category })));
    const colors = groupsOf(many, 'CATEGORY').map(({ color }) => color);
    expect([new Set(colors).size, colors[18]]).toEqual([19, colors[19]]);
  });

  it('are no share of a total of zero', () => {
    // 0.04 of 1000 is 0.004 percent, which rounds to 0.00%. That differs from a total of zero,
    // where no share exists and the result is `undefined`.
    expect([shareOf(1, 4), shareOf(0.04, 1000), shareOf(0, 0)]).toEqual(['25.00%', '0.00%', undefined]);
  });
});

describe('the conditions of a query', () => {
  const accounts = ['a', 'b'].map(id => new CheckingAccount(id));
  // No accounts and the status `ALL` mean no restriction, so neither adds a condition. The cases
  // below override them to add both.
  const filter: FinanceReportFilter = {
    accounts: [],
    initialDate: 'i',
    finalDate: 'f',
    status: 'ALL',
    direction: 'IN',
    type: 'CATEGORY',
  };

  // Positions matter, not just names. A month is one condition with both bounds at 0, while a
  // report has a condition for each bound. With a status, `paid` takes index 2 and moves the
  // direction to 3; the accounts follow at 4 as alternatives. A forecast starts at 1 even when no
  // account is selected.
  it.each<[Query, string]>([
    [monthQuery('2024-03'), '[0][date][$gte] [0][date][$lte]'],
    [monthQuery('2024-03', accounts[0]), '[0][date][$gte] [0][date][$lte] [1][checkingAccount]'],
    [forecastQuery('2024-03', []), '[1][date][$gte] [2][date][$lte]'],
    [reportQuery(filter), '[0][date][$gte] [1][date][$lte] [2][direction]'],
    [
      reportQuery({ ...filter, status: 'NOT_PAID', accounts }),
      '[0][date][$gte] [1][date][$lte] [2][paid] [3][direction] [4][$or][0][checkingAccount] [4][$or][1][checkingAccount]',
    ],
  ])('stand at the indexes that the service expects: %#', ({ $and }, keys) => {
    // Only `$and` is encoded, so other members of the query do not matter here. `URLSearchParams`
    // decodes the keys, which makes them readable to compare.
    const sentKeys = [...new URLSearchParams(encodeQuery({ $and })).keys()];
    expect(sentKeys.join(' ').replaceAll('$and', '')).toBe(keys);
  });
});

describe('the services', () => {
  const put = vi.fn();
  // A list is read from the body and the headers of a full response, so the fake needs both.
  const getWithFullResponse = vi.fn(async () => ({ body: [], headers: new Headers() }));
  // The services call `inject` in their fields, so they must be created by an injector and not
  // with `new`.
  const services = Injector.create({
    providers: [
      CustomParamService,
      FinanceTransactionService,
      { provide: HttpService, useValue: { put, getWithFullResponse } },
    ],
  });

  it('send only `paid` to mark a transaction as paid or unpaid', async () => {
    const transactions = services.get(FinanceTransactionService);
    await transactions.payTransaction('c', 't');
    await transactions.unpayTransaction('c', 't');
    // The body is the second argument of `put`. The calls are compared in order: first paid, then
    // unpaid.
    expect(put.mock.calls.map(([, body]) => body)).toEqual([{ paid: true }, { paid: false }]);
  });

  it('ask for the lists of several types at once', async () => {
    const types = ['FINANCE_TRANSACTION_CATEGORY_IN', 'FINANCE_TRANSACTION_CATEGORY_OUT'] as const;
    await services.get(CustomParamService).getCondoCustomParamsByTypes('c', types);
    // The path is left open, since the test is about the query: one alternative for each type, in
    // the given order.
    expect(getWithFullResponse).toHaveBeenCalledWith(expect.anything(), {
      $or: [{ type: types[0] }, { type: types[1] }],
    });
  });
});
