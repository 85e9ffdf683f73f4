/*
 * Reads and writes the actuators of a condominium over HTTP. Each public member takes the
 * condominium's identifier, builds the resource for that path and passes the call on, so nothing
 * about a condominium is kept between calls.
 */
import { inject, Injectable } from '@angular/core';
import { idOf, reply, text } from '../../models/read';
import { HttpService } from '../../services/http/http.service';
import { v1 } from '../../services/http/path';
import { Query } from '../../services/http/query';
import { resource } from '../../services/http/resource';

/** Actuators open the gates and doors. They are set up outside the app, so the app only uses `get` so far. */
@Injectable({ providedIn: 'root' })
export class ActuatorService {
  private readonly http = inject(HttpService);
  /**
   * Turns a raw reply into just an identifier and a name, so callers can't rely on another field
   * of an actuator.
   */
  private readonly actuators = (condo: string) =>
    resource(this.http, v1`condos/${condo}/actuators`, raw => ({
      _id: idOf(raw),
      name: text(reply(raw).name),
    }));

  readonly get = (condo: string, query?: Query) => this.actuators(condo).list(query);
  readonly getById = (condo: string, actuator: string) => this.actuators(condo).get(actuator);
  readonly create = (condo: string, body: object) => this.actuators(condo).create(body);
  readonly update = (condo: string, actuator: string, body: object) =>
    this.actuators(condo).update(actuator, body);
  readonly delete = (condo: string, actuator: string) => this.actuators(condo).remove(actuator);
}
