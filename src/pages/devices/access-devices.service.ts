import { inject, Injectable } from '@angular/core';
import { HttpService } from '../../services/http/http.service';
import { v1 } from '../../services/http/path';
import { Query } from '../../services/http/query';
import { resource } from '../../services/http/resource';
import { DeviceRequest } from './device-request';

export type Decision = 'approve' | 'reject' | 'cancel';

/** Requests for access devices. Staff use the routes of the condominium, everybody else those of their own units. */
@Injectable({ providedIn: 'root' })
export class AccessDevicesService {
  private readonly http = inject(HttpService);
  private readonly requestsOfCondo = (condo: string) =>
    resource(this.http, v1`condos/${condo}/device-requests/`, raw => new DeviceRequest(raw));
  private readonly requestsOfUnit = (condo: string, unit: string) =>
    resource(
      this.http,
      v1`condos/${condo}/residences/${unit}/device-requests/`,
      raw => new DeviceRequest(raw),
    );

  readonly createDeviceRequest = (condo: string, unit: string, body: object) =>
    this.requestsOfUnit(condo, unit).create(body);

  readonly getDeviceRequest = (condo: string, query?: Query) => this.requestsOfCondo(condo).list(query);
  readonly getResidenceDeviceRequest = (condo: string, unit: string, query?: Query) =>
    this.requestsOfUnit(condo, unit).list(query);

  readonly updateRequest = (condo: string, request: string, body: object) =>
    this.requestsOfCondo(condo).update(request, body);
  readonly updateResidenceRequest = (condo: string, unit: string, request: string, body: object) =>
    this.requestsOfUnit(condo, unit).update(request, body);

  readonly updateStatusRequest = (
    condo: string,
    request: string,
    decision: Decision,
    requestStatusDescription: string,
  ) =>
    this.http.put(v1`condos/${condo}/device-requests/${request}/${decision}`, { requestStatusDescription });
  readonly updateStatusResidenceCanceled = (
    condo: string,
    unit: string,
    request: string,
    requestStatusDescription: string,
  ) =>
    this.http.put(v1`condos/${condo}/residences/${unit}/device-requests/${request}/cancel`, {
      requestStatusDescription,
    });
}
