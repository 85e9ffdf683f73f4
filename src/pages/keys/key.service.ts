/*
 * Sends the requests for a condominium's keys and turns the replies into `Key` and
 * `KeyHistoryEntry` objects. Listing, reading, creating, updating and deleting go through a shared
 * `resource`, while lending, returning and the history have paths of their own below a key.
 */
import { inject, Injectable } from '@angular/core';
import { HttpService } from '../../services/http/http.service';
import { v1 } from '../../services/http/path';
import { Query } from '../../services/http/query';
import { many } from '../../services/http/replies';
import { resource } from '../../services/http/resource';
import { Key, KeyHistoryEntry } from './key';

type KeyFields = Pick<Key, 'name' | 'gate' | 'code'>;

@Injectable({ providedIn: 'root' })
export class KeyService {
  private readonly http = inject(HttpService);
  /**
   * Built anew for each call, because the condominium's id is part of the path.
   */
  private readonly keys = (condo: string) =>
    resource(this.http, v1`condos/${condo}/keys`, raw => new Key(raw));

  readonly getKeys = (condo: string, query?: Query) => this.keys(condo).list(query);
  /** One key alone. No screen uses it yet. */
  readonly getKeyById = (condo: string, key: string) => this.keys(condo).get(key);
  readonly createKey = (condo: string, body: KeyFields) => this.keys(condo).create(body);
  readonly updateKey = (condo: string, key: string, body: KeyFields) => this.keys(condo).update(key, body);
  readonly deleteKey = (condo: string, key: string) => this.keys(condo).remove(key);

  /**
   * The reply isn't turned into a `Key`, so a caller that needs the key's new state has to build
   * it.
   */
  readonly borrowKey = (
    condo: string,
    key: string,
    body: { person: string; obs?: string; residence?: string },
  ) => this.http.put(v1`condos/${condo}/keys/${key}/borrow`, body);
  /**
   * The observation is required here and is sent even when it is ''.
   */
  readonly returnKey = (condo: string, key: string, obs: string) =>
    this.http.put(v1`condos/${condo}/keys/${key}/return`, { obs });
  readonly getKeyHistory = async (condo: string, key: string, query?: Query) =>
    many(
      await this.http.get(v1`condos/${condo}/keys/${key}/history`, query),
      raw => new KeyHistoryEntry(raw),
    );
}
