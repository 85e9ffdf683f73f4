/*
 * Sends the requests for found items, with every path placed under the condominium's id. Listing,
 * creating, updating and removing go through a shared resource helper, while closing an item has
 * an endpoint of its own. Replies are read with `readLostAndFound`, so callers get the same shape
 * from each source.
 */
import { inject, Injectable } from '@angular/core';
import { HttpService } from '../../services/http/http.service';
import { v1 } from '../../services/http/path';
import { Query } from '../../services/http/query';
import { one } from '../../services/http/replies';
import { resource } from '../../services/http/resource';
import { readLostAndFound } from './lost-and-found';

/** The items that were found in a condominium. */
@Injectable({ providedIn: 'root' })
export class LostAndFoundService {
  private readonly http = inject(HttpService);
  /**
   * Built anew for each call, because the condominium is part of the path.
   */
  private readonly items = (condo: string) =>
    resource(this.http, v1`condos/${condo}/lost-and-founds`, readLostAndFound);

  readonly getLostAndFound = (condo: string, query: Query) => this.items(condo).list(query);
  readonly createLostAndFound = (condo: string, body: object) => this.items(condo).create(body);
  readonly updateLostAndFound = (condo: string, id: string, body: object) =>
    this.items(condo).update(id, body);
  readonly deleteLostAndFound = (condo: string, id: string) => this.items(condo).remove(id);

  /** Closes an item that somebody has collected. Gives the fields that this has changed. */
  async withDrawLostAndFound(condo: string, id: string, body: { withdrawBy: string }) {
    const reply = await this.http.put(v1`condos/${condo}/lost-and-founds/${id}/withdraw`, body);
    // Only three fields are passed on, since the caller spreads them over the item it shows; a
    // full item would overwrite the rest, such as its picture.
    const { withdrawBy, withdrawAt, status } = one(reply, readLostAndFound);
    return { withdrawBy, withdrawAt, status };
  }
}
