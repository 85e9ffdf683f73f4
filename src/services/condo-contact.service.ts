/*
 * Reads, searches and changes the contacts of one condominium over HTTP. Each call names the
 * condominium, and a resource for its path is made on the spot, so nothing about a condominium is
 * kept between calls. Lists are turned into `CondoContact` models, while a single unmasked field
 * is handed over as the reply holds it.
 */
import { inject, Injectable } from '@angular/core';
import { CondoContact } from '../models/contact';
import type { IdDocumentType } from '../models/id-document';
import { reply } from '../models/read';
import { HttpService } from './http/http.service';
import { v1 } from './http/path';
import { Query } from './http/query';
import { itemsOf } from './http/replies';
import { resource } from './http/resource';

const contact = (raw: unknown) => new CondoContact(raw);

/** A condominium's contacts: visitors and suppliers. */
@Injectable({ providedIn: 'root' })
export class CondoContactService {
  private readonly http = inject(HttpService);
  private readonly contacts = (condo: string) => resource(this.http, v1`condos/${condo}/contacts`, contact);

  /**
   * Must stay above `getCondoContacts`: fields are initialized in order, and `itemsOf` is given
   * this function at that moment.
   */
  readonly getContacts = (condo: string, query?: Query) => this.contacts(condo).list(query);
  /** Without the total. No page uses it yet. */
  readonly getCondoContacts = itemsOf(this.getContacts);
  /**
   * Searching has a path of its own but gives the same kind of list as `getContacts`, with the
   * same model.
   */
  readonly search = (condo: string, query?: Query) =>
    resource(this.http, v1`condos/${condo}/contacts/search`, contact).list(query);
  /** The contacts that have this document already. */
  readonly searchByDocument = (condo: string, type: IdDocumentType, number: string, query?: Query) =>
    resource(this.http, v1`condos/${condo}/contacts/searchByDocument/${type}/${number}`, contact).list(query);
  /** One personal field in clear, which lists show as "*". */
  readonly getCondoContactUnmaskedField = async (
    condo: string,
    id: string,
    field: 'phones' | 'emails' | 'ids' | 'birthDate',
    query: Query = { $select: field },
  ) => reply(await this.http.get(v1`condos/${condo}/contacts/${id}/lgpd/${field}`, query))[field];

  readonly createCondoContact = (condo: string, body: object) => this.contacts(condo).create(body);
  readonly updateCondoContact = (condo: string, id: string, body: object) =>
    this.contacts(condo).update(id, body);
  readonly deleteCondoContact = (condo: string, id: string) => this.contacts(condo).remove(id);
}
