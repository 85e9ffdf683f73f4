/*
 * Reads and writes the finance transactions of a condominium over HTTP. Each call names its
 * condominium; listing, reading, creating, updating and deleting go through a resource built for
 * it, which wraps raw replies in `FinanceTransaction`, while the recurrent creation posts to its
 * own path. The methods are arrow functions held in fields, so one can be taken off the service
 * and still find its `this`, which the transactions page relies on.
 */
import { inject, Injectable } from '@angular/core';
import { HttpService } from '../../services/http/http.service';
import { v1 } from '../../services/http/path';
import type { Query } from '../../services/http/query';
import { resource } from '../../services/http/resource';
import { filesAt } from '../../services/queries';
import { FinanceTransaction } from './transaction';

/**
 * Selects the files alone and populates them, since a list knows only their identifiers. A
 * transaction read with this query is good for its `files` and nothing else.
 */
const FILES = {
  $select: 'files',
  $populate: [filesAt('files')],
};

@Injectable({ providedIn: 'root' })
export class FinanceTransactionService {
  private readonly http = inject(HttpService);
  private readonly transactions = (condo: string) =>
    resource(this.http, v1`condos/${condo}/finance-transactions`, raw => new FinanceTransaction(raw));

  readonly getCondoFinanceTransactions = (condo: string, query: Query) =>
    this.transactions(condo).list(query);
  readonly getFinanceTransactionById = (condo: string, id: string, query?: Query) =>
    this.transactions(condo).get(id, query);
  readonly getTransactionFiles = async (condo: string, id: string) =>
    (await this.getFinanceTransactionById(condo, id, FILES)).files;

  readonly createFinanceTransaction = (condo: string, body: object) => this.transactions(condo).create(body);
  /** The service creates `numberOfTimes` transactions, one for each `period` (an ISO 8601 duration). */
  readonly createRecurrentFinanceTransaction = (
    condo: string,
    transaction: object,
    period: string,
    numberOfTimes: string,
  ) =>
    this.http.post(v1`condos/${condo}/finance-transactions/recurrent`, {
      transaction,
      period,
      numberOfTimes,
    });
  readonly updateFinanceTransaction = (condo: string, id: string, body: object) =>
    this.transactions(condo).update(id, body);
  readonly deleteFinanceTransaction = (condo: string, id: string) => this.transactions(condo).remove(id);

  /**
   * Sends `paid` alone, so a stale copy of the transaction cannot overwrite its other members.
   */
  readonly payTransaction = (condo: string, id: string) =>
    this.updateFinanceTransaction(condo, id, { paid: true });
  readonly unpayTransaction = (condo: string, id: string) =>
    this.updateFinanceTransaction(condo, id, { paid: false });
}
