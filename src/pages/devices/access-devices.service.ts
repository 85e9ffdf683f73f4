import { inject, Injectable } from '@angular/core';
import { HttpService } from '../../services/http/http.service';
import { v1 } from '../../services/http/path';
import { Query } from '../../services/http/query';
import { resource } from '../../services/http/resource';
import { DeviceRequest } from './device-request';

export type Decision = 'approve' | 'reject' | 'cancel';

/** Staff work on all requests of a condominium; everybody else goes through a unit of their own. */
@Injectable({ providedIn: 'root' })
export class AccessDevicesService {
  private readonly http = inject(HttpService);
  private readonly ofCondo = (condo: string) =>
    resource(this.http, v1`condos/${condo}/device-requests/`, raw => new DeviceRequest(raw));
  private readonly ofUnit = (condo: string, unit: string) =>
    resource(
      this.http,
      v1`condos/${condo}/residences/${unit}/device-requests/`,
      raw => new DeviceRequest(raw),
    );

  readonly createDeviceRequest = (condo: string, unit: string, body: object) =>
    this.ofUnit(condo, unit).create(body);

  readonly getDeviceRequest = (condo: string, query?: Query) => this.ofCondo(condo).list(query);
  readonly getResidenceDeviceRequest = (condo: string, unit: string, query?: Query) =>
    this.ofUnit(condo, unit).list(query);

  readonly updateRequest = (condo: string, request: string, body: object) =>
    this.ofCondo(condo).update(request, body);
  readonly updateResidenceRequest = (condo: string, unit: string, request: string, body: object) =>
    this.ofUnit(condo, unit).update(request, body);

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
