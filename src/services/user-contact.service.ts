/*
 * Sends the requests for a user's own contacts, and turns the replies into `UserContact` objects.
 * Its methods go through one resource whose path is built from the user's id, and nothing is kept
 * between calls.
 */
import { inject, Injectable } from '@angular/core';
import { UserContact } from '../models/contact';
import { HttpService } from './http/http.service';
import { v1 } from './http/path';
import { Query } from './http/query';
import { itemsOf } from './http/replies';
import { resource } from './http/resource';

/** A user's own contacts. No page uses them yet, since visitors are contacts of their condominium. */
@Injectable({ providedIn: 'root' })
export class UserContactService {
  private readonly http = inject(HttpService);
  /**
   * Has to stay a function, since the path differs for each user.
   */
  private readonly contacts = (user: string) =>
    resource(this.http, v1`users/${user}/contacts`, raw => new UserContact(raw));

  /**
   * Unlike the other methods, this one is wrapped in `itemsOf`, so its result is not that of
   * `list` itself.
   */
  readonly getUserContacts = itemsOf((user: string, query?: Query) => this.contacts(user).list(query));
  readonly getUserContactById = (user: string, id: string, query?: Query) =>
    this.contacts(user).get(id, query);
  readonly createUserContact = (user: string, body: object) => this.contacts(user).create(body);
  readonly updateUserContact = (user: string, id: string, body: object) =>
    this.contacts(user).update(id, body);
  readonly deleteUserContact = (user: string, id: string) => this.contacts(user).remove(id);
}
