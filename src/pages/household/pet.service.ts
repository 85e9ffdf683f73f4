import { inject, Injectable } from '@angular/core';
import { Pet } from '../../models/pet';
import { HttpService } from '../../services/http/http.service';
import { v1 } from '../../services/http/path';
import { Query } from '../../services/http/query';
import { resource } from '../../services/http/resource';

/** The pets of a condominium. Those of one unit are listed, added and removed through ResidenceService. */
@Injectable({ providedIn: 'root' })
export class PetService {
  private readonly http = inject(HttpService);
  private readonly pets = (condo: string) =>
    resource(this.http, v1`condos/${condo}/pets`, raw => new Pet(raw));

  readonly get = (condo: string, query?: Query) => this.pets(condo).list(query);
  readonly update = (condo: string, id: string, body: object) => this.pets(condo).update(id, body);
  readonly delete = (condo: string, id: string) => this.pets(condo).remove(id);

  // Not used yet: pets are added through their unit, and the lists contain whole records.
  readonly create = (condo: string, body: object) => this.pets(condo).create(body);
  readonly getById = (condo: string, id: string) => this.pets(condo).get(id);
}
