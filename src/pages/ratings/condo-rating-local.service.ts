/*
 * Reaches the places of a condominium and, one level below, the ratings of a single place. Both
 * are resources built at each call from the ids in the path, so the ids must be passed every time.
 */
import { inject, Injectable } from '@angular/core';
import { HttpService } from '../../services/http/http.service';
import { v1 } from '../../services/http/path';
import { Query } from '../../services/http/query';
import { resource } from '../../services/http/resource';
import { readPlace, readRating } from './ratings';

/** The places that people rate in a condominium, and their ratings. */
@Injectable({ providedIn: 'root' })
export class CondoRatingLocalService {
  private readonly http = inject(HttpService);
  private readonly places = (condo: string) =>
    resource(this.http, v1`condos/${condo}/rating-local`, readPlace);
  /**
   * Ratings belong to a place within a condominium, so both ids are needed.
   */
  private readonly ratings = (condo: string, place: string) =>
    resource(this.http, v1`condos/${condo}/rating-local/${place}/rating`, readRating);

  readonly get = (condo: string, query: Query) => this.places(condo).list(query);
  readonly create = (condo: string, body: object) => this.places(condo).create(body);
  readonly update = (condo: string, place: string, body: object) => this.places(condo).update(place, body);
  readonly delete = (condo: string, place: string) => this.places(condo).remove(place);

  /**
   * The caller's query decides the order, the page and the related records; nothing is added here.
   */
  readonly getRate = (condo: string, place: string, query: Query) => this.ratings(condo, place).list(query);
  readonly rate = (condo: string, place: string, body: object) => this.ratings(condo, place).create(body);
}
