import { inject, Injectable } from '@angular/core';
import { HttpService } from '../../services/http/http.service';
import { below, v1 } from '../../services/http/path';
import { Query } from '../../services/http/query';
import { many } from '../../services/http/replies';
import { DeviceRequest } from './device-request';

export type Decision = 'approve' | 'reject' | 'cancel';

/** Staff work on all requests of a condominium; everybody else goes through a unit of their own. */
export interface Scope {
  readonly condo: string;
  readonly unit?: string;
}

const pathOf = ({ condo, unit }: Scope) =>
  unit === undefined
    ? v1`condos/${condo}/device-requests/`
    : v1`condos/${condo}/residences/${unit}/device-requests/`;

@Injectable({ providedIn: 'root' })
export class AccessDevicesService {
  private readonly http = inject(HttpService);

  readonly list = async (scope: Scope, query: Query) =>
    many(await this.http.get(pathOf(scope), query), raw => new DeviceRequest(raw));
  readonly create = (scope: Required<Scope>, body: object) => this.http.post(pathOf(scope), body);
  readonly update = (scope: Scope, request: string, body: object) =>
    this.http.put(below(pathOf(scope), request), body);
  /** Through a unit, a request can only be cancelled. */
  readonly decide = (scope: Scope, request: string, decision: Decision, requestStatusDescription: string) =>
    this.http.put(below(below(pathOf(scope), request), decision), { requestStatusDescription });
}
