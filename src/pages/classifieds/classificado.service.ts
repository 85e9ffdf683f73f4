/*
 * Gives the pages typed access to the ads endpoints. Calls for a condominium build a resource for
 * its path, while the public list has one fixed resource. Both pass replies through
 * `readAdvertise`, so callers work with the same shape from either.
 */
import { inject, Injectable } from '@angular/core';
import { HttpService } from '../../services/http/http.service';
import { v1 } from '../../services/http/path';
import { Query } from '../../services/http/query';
import { resource } from '../../services/http/resource';
import { readAdvertise } from './advertise';

/** The classified ads of one condominium, and the public ones of all. */
@Injectable({ providedIn: 'root' })
export class ClassificadoService {
  private readonly http = inject(HttpService);
  private readonly ads = (condo: string) =>
    resource(this.http, v1`condos/${condo}/advertises`, readAdvertise);
  private readonly publicAds = resource(this.http, v1`advertises/`, readAdvertise);

  readonly getCondoAdvertises = (condo: string, query: Query) => this.ads(condo).list(query);
  /**
   * `list` is handed over without its object, so it must not rely on `this`. The field `publicAds`
   * has to be initialised above it.
   */
  readonly getAllAdvertises = this.publicAds.list;
  readonly create = (condo: string, body: object) => this.ads(condo).create(body);
  readonly update = (condo: string, id: string, body: object) => this.ads(condo).update(id, body);
  readonly delete = (condo: string, id: string) => this.ads(condo).remove(id);

  // No screen uses these yet.
  readonly getCondoAdvertiseById = (condo: string, id: string) => this.ads(condo).get(id);
  readonly getAdvertiseById = (id: string) => this.publicAds.get(id);
}
