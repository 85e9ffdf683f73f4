/*
 * Sends the requests that read and change condominiums, their members and the members' roles.
 * Condominiums share one resource with a fixed path, whereas the calls about members build theirs
 * from the condominium's identifier each time. Records are read into models, but the calls that
 * change roles, approve, import or set the hardware go straight to `HttpService` and pass on its
 * reply as it is. Several fields near the end are made from earlier ones, so the order of the
 * fields matters.
 */
import { inject, Injectable } from '@angular/core';
import { Condo } from '../models/condo';
import { reply } from '../models/read';
import { toResidence } from '../models/residence';
import { CondoResidenceAttributes, User } from '../models/user';
import { HttpService } from './http/http.service';
import { v1 } from './http/path';
import { Query } from './http/query';
import { itemsOf, many } from './http/replies';
import { resource } from './http/resource';

/** Whether the member has each role. */
export type RoleFlags = Record<
  'setAsUser' | 'setAsJanitor' | 'setAsGatekeeper' | 'setAsAdmin' | 'setAsOwner',
  boolean
>;

/** Condominiums and their members. */
@Injectable({ providedIn: 'root' })
export class CondoService {
  private readonly http = inject(HttpService);
  /**
   * Made once, while the service is being created, so `http` must be initialized above it.
   */
  private readonly condos = resource(this.http, v1`condos/`, raw => new Condo(raw));
  private readonly members = (condo: string) =>
    resource(this.http, v1`condos/${condo}/users`, raw => new User(raw));

  readonly get = (query?: Query) => this.condos.list(query);
  readonly getCondoById = (condo: string, query?: Query) => this.condos.get(condo, query);
  readonly createCondo = (body: object) => this.condos.create(body);
  readonly updateCondo = (condo: string, body: object) => this.condos.update(condo, body);

  readonly getUsers = (condo: string, query?: Query) => this.members(condo).list(query);
  /** Null if the user is no member. */
  readonly getCondoUserById = async (condo: string, user: string, query?: Query) => {
    const found = await this.http.get(v1`condos/${condo}/users/${user}`, query);
    // The service may answer with a list or with the record itself. An empty list gives undefined
    // here, which the next line turns into null like a null reply.
    const member: unknown = Array.isArray(found) ? found[0] : found;
    return member ? new User(member) : null;
  };
  /** One personal field in clear, which lists show as "*". */
  readonly getCondoResidentUnmaskedField = async (
    condo: string,
    user: string,
    field: string,
    query: Query = { $select: field },
  ) => reply(await this.http.get(v1`condos/${condo}/users/${user}/lgpd/${field}`, query))[field];
  /**
   * Uses `toResidence` instead of a model's constructor, but lists like the other resources.
   */
  readonly getResidencesFromUser = (condo: string, user: string, query?: Query) =>
    resource(this.http, v1`condos/${condo}/users/${user}/residences`, toResidence).list(query);

  /**
   * Posts directly instead of through `members`, to a path that ends in a slash, as the test of
   * the clients expects.
   */
  readonly addUserToCondo = (condo: string, body: object) => this.http.post(v1`condos/${condo}/users/`, body);
  readonly removeUserFromCondo = (condo: string, user: string) => this.members(condo).remove(user);
  /** Requests to join or, sent by a manager, adds the user at once. */
  readonly addCondoUser = (condo: string, user: string) =>
    this.http.put(v1`condos/${condo}/users/${user}`, '');
  readonly approveUserOnCondo = (condo: string, user: string) =>
    this.http.put(v1`condos/${condo}/users/${user}/approve`, '');

  readonly addAdminToCondo = (condo: string, user: string) =>
    this.http.put(v1`condos/${condo}/users/${user}/admins`, {});
  readonly removeAdminFromCondo = (condo: string, user: string) =>
    this.http.delete(v1`condos/${condo}/users/${user}/admins`);
  readonly changeCondoOwner = (condo: string, user: string) =>
    this.http.put(v1`condos/${condo}/users/${user}/owners`, {});
  readonly addGatekeeperToCondo = (condo: string, user: string) =>
    this.http.put(v1`condos/${condo}/users/${user}/gatekeeper`, '');
  readonly removeGatekeeperFromCondo = (condo: string, user: string) =>
    this.http.delete(v1`condos/${condo}/users/${user}/gatekeeper`);
  readonly addJanitorToCondo = (condo: string, user: string) =>
    this.http.put(v1`condos/${condo}/users/${user}/janitor`, '');
  readonly removeJanitorFromCondo = (condo: string, user: string) =>
    this.http.delete(v1`condos/${condo}/users/${user}/janitor`);
  /**
   * `RoleFlags` requires all five flags, so a caller must also state the roles that are to stay as
   * they are.
   */
  readonly changeUserRoles = (condo: string, user: string, roles: RoleFlags) =>
    this.http.put(v1`condos/${condo}/users/${user}/roles`, { roles });
  readonly updateUserCondoResidenceAttributes = (
    condo: string,
    user: string,
    condoResidenceAttributes: CondoResidenceAttributes,
  ) =>
    this.http.put(v1`condos/${condo}/users/${user}/condoResidenceAttributes`, { condoResidenceAttributes });

  // No page uses these yet.
  readonly getAllCondos = itemsOf(this.get);
  /**
   * Handed over without a wrapper: when it is called, `this` is no longer the resource. It works
   * only as long as `remove` doesn't depend on `this`.
   */
  readonly deleteCondo = this.condos.remove;
  /**
   * Needs `getUsers` to be initialized already; the next field in turn needs this one and is the
   * same function under a second name.
   */
  readonly getUsersFromCondo = itemsOf(this.getUsers);
  readonly getCondoUsers = this.getUsersFromCondo;
  /**
   * With `$count` the reply is a list that holds the total instead of members, so `[12]` gives 12.
   */
  readonly getNumberOfUsersFromCondo = async (condo: string) =>
    many(await this.http.get(v1`condos/${condo}/users`, { $count: true }), Number)[0];
  readonly updateUserFromCondo = (condo: string, user: string, body: object) =>
    this.members(condo).update(user, body);
  readonly importUsersToCondo = (condo: string, body: object) =>
    this.http.post(v1`condos/${condo}/import/`, body);
  readonly updateHardwareConfig = (condo: string, body: object) =>
    this.http.put(v1`condos/${condo}/hardware`, body);
  readonly getCondoUserLoginLogs = (condo: string) => this.http.get(v1`condos/${condo}/login-logs`);
}
