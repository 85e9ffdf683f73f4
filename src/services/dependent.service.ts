import { inject, Injectable } from '@angular/core';
import { Dependent, PersonalField } from '../models/dependent';
import { reply, text } from '../models/read';
import { HttpService } from './http/http.service';
import { v1 } from './http/path';
import { Query } from './http/query';
import { resource } from './http/resource';

const build = (raw: unknown) => new Dependent(raw);

/** The dependents of a condominium. Those of one unit are listed, added and removed through ResidenceService. */
@Injectable({ providedIn: 'root' })
export class DependentService {
  private readonly http = inject(HttpService);
  private readonly dependents = (condo: string) => resource(this.http, v1`condos/${condo}/dependents`, build);

  readonly get = (condo: string, query?: Query) => this.dependents(condo).list(query);
  /** For searches, which the service answers at the path with a trailing slash. */
  readonly getDependents = (condo: string, query?: Query) =>
    resource(this.http, v1`condos/${condo}/dependents/`, build).list(query);
  /** One personal field in clear, which lists hide. */
  readonly getDependentUnmaskedField = async (condo: string, id: string, field: PersonalField) => {
    const path = v1`condos/${condo}/dependents/${id}/lgpd/${field}`;
    return text(reply(await this.http.get(path, { $select: field }))[field]);
  };
  readonly update = (condo: string, id: string, body: object) => this.dependents(condo).update(id, body);
  readonly delete = (condo: string, id: string) => this.dependents(condo).remove(id);

  readonly getById = (condo: string, id: string, query?: Query) => this.dependents(condo).get(id, query);

  /** No page uses it yet: dependents are added through ResidenceService. */
  readonly create = (condo: string, body: object) => this.dependents(condo).create(body);
}
