/*
 * Keeps lists of texts for a condominium, such as the categories that a transaction can have.
 * Replies become `CustomParam` objects through the resource that `params` builds for the
 * condominium's path. `changeValues` combines the others: it finds the list by type, applies the
 * caller's change and then updates that list or creates the first one.
 */
import { inject, Injectable } from '@angular/core';
import { list, reply, text, word } from '../../models/read';
import { HttpService } from '../../services/http/http.service';
import { v1 } from '../../services/http/path';
import type { Query } from '../../services/http/query';
import { resource } from '../../services/http/resource';
import type { Step } from '../../services/http/timeout';
import type { Direction } from './transaction';

/**
 * Built from the direction, so incomes and expenses have separate lists: `IN` gives
 * `FINANCE_TRANSACTION_CATEGORY_IN`.
 */
export type CustomParamType = `FINANCE_TRANSACTION_CATEGORY_${Direction}`;

/** A list of texts that the users of a condominium share. There is at most one list of each type. */
class CustomParam {
  readonly _id: string;
  readonly type: CustomParamType | '';
  readonly values: string[];

  constructor(value: unknown) {
    const sent = reply(value);
    this._id = text(sent._id);
    this.type = word(sent.type);
    this.values = list(sent.values, text);
  }
}

@Injectable({ providedIn: 'root' })
export class CustomParamService {
  private readonly http = inject(HttpService);
  private readonly params = (condo: string) =>
    resource(this.http, v1`condos/${condo}/custom-params`, raw => new CustomParam(raw));

  readonly createCondoCustomParam = (condo: string, body: { type: CustomParamType; values: string[] }) =>
    this.params(condo).create(body);
  readonly updateCondoCustomParam = (condo: string, id: string, body: { values: string[] }) =>
    this.params(condo).update(id, body);

  // No page uses these three yet.
  readonly getCondoCustomParamsByTypes = async (condo: string, types: readonly CustomParamType[]) =>
    (await this.params(condo).list({ $or: types.map(type => ({ type })) })).items;
  readonly getCondoCustomParamById = (condo: string, id: string, query?: Query) =>
    this.params(condo).get(id, query);
  readonly deleteCondoCustomParam = (condo: string, id: string) => this.params(condo).remove(id);

  async getCondoCustomParamByType(condo: string, type: CustomParamType): Promise<CustomParam | undefined> {
    // `undefined` means that the condominium has no list of this type yet, which `changeValues`
    // relies on.
    return (await this.params(condo).list({ type })).items.at(0);
  }

  /** A save replaces the whole list, so it is read again first: otherwise, texts that others have added would be lost. */
  async changeValues(
    step: Step,
    condo: string,
    type: CustomParamType,
    change: (values: string[]) => string[],
  ) {
    const stored = await this.getCondoCustomParamByType(condo, type);
    // `change` gets the texts as stored now, or an empty list if there is none. With 'Água' stored
    // and a change that appends 'Luz', both are sent. It should work on its argument, not on texts
    // the caller read earlier.
    const values = change(stored?.values ?? []);
    // The reading above has taken time already, so the save is a step of its own.
    await step(() =>
      stored?._id
        ? this.updateCondoCustomParam(condo, stored._id, { values })
        : this.createCondoCustomParam(condo, { type, values }),
    );
    // Returned once the save has succeeded, so the caller can show the new list without reading it
    // again.
    return values;
  }
}
