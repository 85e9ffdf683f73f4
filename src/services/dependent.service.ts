import { inject, Injectable } from '@angular/core';
import { Dependent } from '../models/dependent';
import { HttpService } from './http/http.service';
import { v1 } from './http/path';
import { Query } from './http/query';
import { resource } from './http/resource';

/** The dependents of a condominium. Those of one unit are listed, added and removed through ResidenceService. */
@Injectable({ providedIn: 'root' })
export class DependentService {
  private readonly http = inject(HttpService);
  private readonly dependents = (condo: string) =>
    resource(this.http, v1`condos/${condo}/dependents/`, raw => new Dependent(raw));

  readonly getDependents = (condo: string, query?: Query) => this.dependents(condo).list(query);
}
