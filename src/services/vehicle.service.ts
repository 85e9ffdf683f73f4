/*
 * Builds the requests for one condominium's vehicles. The service keeps no current condominium, so
 * every call passes its id. Listing, updating and deleting go through a resource on that
 * condominium's path, while creating posts to HttpService directly.
 */
import { inject, Injectable } from '@angular/core';
import { CondoVehicle } from '../models/vehicle';
import { HttpService } from './http/http.service';
import { v1 } from './http/path';
import { Query } from './http/query';
import { resource } from './http/resource';

/** The vehicles of a condominium. Those of one unit are listed, added and removed through ResidenceService. */
@Injectable({ providedIn: 'root' })
export class VehicleService {
  private readonly http = inject(HttpService);
  /**
   * A function and not one fixed resource, because the path contains the condominium's id.
   */
  private readonly vehicles = (condo: string) =>
    resource(this.http, v1`condos/${condo}/vehicles/`, raw => new CondoVehicle(raw));

  readonly getVehiclesFromCondo = (condo: string, query?: Query) => this.vehicles(condo).list(query);
  readonly createVehicle = (condo: string, body: object) =>
    this.http.post(v1`condos/${condo}/vehicles`, body);
  readonly updateVehicle = (condo: string, id: string, body: object) => this.vehicles(condo).update(id, body);
  readonly deleteVehicleFromCondo = (condo: string, id: string) => this.vehicles(condo).remove(id);
}
