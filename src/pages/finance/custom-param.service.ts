import { inject, Injectable } from '@angular/core';
import { list, reply, text } from '../../models/read';
import { HttpService } from '../../services/http/http.service';
import { v1 } from '../../services/http/path';
import { resource } from '../../services/http/resource';
import type { Direction } from './transaction';

export type CustomParamType = `FINANCE_TRANSACTION_CATEGORY_${Direction}`;

/** A list of texts that all the people of a condominium share; it has one of each type at most. */
class CustomParam {
  readonly _id: string;
  readonly values: string[];

  constructor(value: unknown) {
    const sent = reply(value);
    this._id = text(sent._id);
    this.values = list(sent.values, text);
  }
}

@Injectable({ providedIn: 'root' })
export class CustomParamService {
  private readonly http = inject(HttpService);
  private readonly params = (condo: string) =>
    resource(this.http, v1`condos/${condo}/custom-params`, raw => new CustomParam(raw));

  async getCondoCustomParamByType(condo: string, type: CustomParamType): Promise<CustomParam | undefined> {
    return (await this.params(condo).list({ type })).items.at(0);
  }

  /** The service replaces a list whole, so it is read afresh: what somebody else added meanwhile stays. */
  async changeValues(condo: string, type: CustomParamType, change: (values: string[]) => string[]) {
    const stored = await this.getCondoCustomParamByType(condo, type);
    const values = change(stored?.values ?? []);
    if (stored?._id) await this.params(condo).update(stored._id, { values });
    else await this.params(condo).create({ type, values });
    return values;
  }
}
