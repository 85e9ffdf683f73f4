/*
 * Reads, writes and triggers the virtual keys of a condominium. Replies become VirtualKey objects
 * on the way in, and `createBackObject` builds the body on the way out, so the camera's login data
 * is never sent. Triggering bypasses the resource and puts the phone's position, or an empty
 * object, to the key's own path.
 */
import { inject, Injectable } from '@angular/core';
import { idOf } from '../../models/read';
import { HttpService, OUTDATES_NOTHING } from '../../services/http/http.service';
import { v1 } from '../../services/http/path';
import { Query } from '../../services/http/query';
import { resource } from '../../services/http/resource';
import { Position } from '../../util/distance';
import { VirtualKey } from './virtual-key';

@Injectable({ providedIn: 'root' })
export class VirtualKeyService {
  private readonly http = inject(HttpService);
  private readonly keys = (condo: string) =>
    resource(this.http, v1`condos/${condo}/virtual-keys`, raw => new VirtualKey(raw));

  readonly get = (condo: string, query?: Query) => this.keys(condo).list(query);
  readonly getById = (condo: string, key: string) => this.keys(condo).get(key);

  /** Answers with the new key's identifier. */
  readonly create = async (condo: string, key: VirtualKey) =>
    idOf(await this.keys(condo).create(key.createBackObject()));
  /**
   * Sends the complete key, not a difference. The identifier goes only into the path, as the body
   * doesn't contain it.
   */
  readonly update = (condo: string, key: VirtualKey) =>
    this.keys(condo).update(key._id, key.createBackObject());
  readonly delete = (condo: string, key: string) => this.keys(condo).remove(key);

  /** Success only means that the command was accepted, not that the gate has opened. */
  readonly triggerKey = (condo: string, key: string, position?: Position) =>
    this.http.put(v1`condos/${condo}/virtual-keys/${key}/trigger`, position ?? {}, OUTDATES_NOTHING);
}
