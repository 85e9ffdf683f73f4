import { inject, Injectable } from '@angular/core';
import { idOf, reply, text } from '../../models/read';
import { HttpService, OUTDATES_NOTHING } from '../../services/http/http.service';
import { v1 } from '../../services/http/path';
import { many, one } from '../../services/http/replies';
import { resource } from '../../services/http/resource';
import { Position } from '../../text/distance';
import { VirtualKey } from './virtual-key';

@Injectable({ providedIn: 'root' })
export class VirtualKeyService {
  private readonly http = inject(HttpService);
  private readonly keys = (condo: string) =>
    resource(this.http, v1`condos/${condo}/virtual-keys`, raw => new VirtualKey(raw));

  /** All of them, oldest first, each with its camera. */
  readonly get = (condo: string) =>
    this.keys(condo).list({ $populate: [{ path: 'camera' }], $sort: 'createdAt' });

  /** Answers with the new key's identifier. */
  readonly create = async (condo: string, key: VirtualKey) =>
    one(await this.keys(condo).create(key.createBackObject()), raw => idOf(raw) || null);
  readonly update = (condo: string, key: VirtualKey) =>
    this.keys(condo).update(key._id, key.createBackObject());
  readonly delete = (condo: string, key: string) => this.keys(condo).remove(key);

  /** Success means that the command was accepted; whether the gate moved, the app never learns. */
  readonly triggerKey = (condo: string, key: string, phone?: Position) =>
    this.http.put(v1`condos/${condo}/virtual-keys/${key}/trigger`, phone ?? {}, OUTDATES_NOTHING);

  /** What a key can drive. Actuators are set up outside the app. */
  readonly getActuators = async (condo: string) =>
    many(await this.http.get(v1`condos/${condo}/actuators`, { $select: 'name' }), raw => ({
      _id: idOf(raw),
      name: text(reply(raw).name),
    }));
}
