/*
 * Sends the requests about the units of a condominium and about what belongs to them. The private
 * functions at the top build a resource for a path, with the function that turns a raw reply into
 * a model, and most public members pass their arguments on to it. Actions that don't fit list,
 * get, create, update or remove, such as approving a user, call `HttpService` directly. The
 * service keeps no data, so each call has to name its condominium and, where one is concerned, its
 * unit.
 */
import { inject, Injectable } from '@angular/core';
import { Dependent } from '../models/dependent';
import { Pet } from '../models/pet';
import { reply } from '../models/read';
import { EmergencyContact, toResidence } from '../models/residence';
import { User } from '../models/user';
import { CondoVehicle } from '../models/vehicle';
import { HttpService } from './http/http.service';
import { v1 } from './http/path';
import { Query } from './http/query';
import { itemsOf } from './http/replies';
import { resource } from './http/resource';

/** The units of a condominium, and what belongs to a unit: people, pets, vehicles, documents. */
@Injectable({ providedIn: 'root' })
export class ResidenceService {
  private readonly http = inject(HttpService);
  /**
   * Builds the resource anew on each call, because its path depends on the condominium. For 'c1'
   * the path ends in `condos/c1/residences`.
   */
  private readonly units = (condo: string) =>
    resource(this.http, v1`condos/${condo}/residences`, toResidence);
  /**
   * The constructor is wrapped in a function because a class can't be called without `new`. The
   * same holds for pets and vehicles.
   */
  private readonly dependents = (condo: string, unit: string) =>
    resource(this.http, v1`condos/${condo}/residences/${unit}/dependents`, raw => new Dependent(raw));
  private readonly pets = (condo: string, unit: string) =>
    resource(this.http, v1`condos/${condo}/residences/${unit}/pets`, raw => new Pet(raw));
  private readonly vehicles = (condo: string, unit: string) =>
    resource(this.http, v1`condos/${condo}/residences/${unit}/vehicles`, raw => new CondoVehicle(raw));

  /**
   * Without a query the list is asked for without conditions. This field has to stay above
   * `getResidencesFromCondo`, which reads it while the service is being constructed.
   */
  readonly getResidences = (condo: string, query?: Query) => this.units(condo).list(query);
  /** Only the units' names, for users who may not see who lives there. */
  readonly getResidencesIdentification = (condo: string) =>
    resource(this.http, v1`condos/${condo}/residences/identification`, toResidence).list();
  readonly getResidenceById = (condo: string, unit: string, query?: Query) =>
    this.units(condo).get(unit, query);
  /** Takes one unit or a list of units. */
  readonly createResidenceOnCondo = (condo: string, body: object) => this.units(condo).create(body);
  /**
   * The body goes to the service as given; nothing here checks or completes it.
   */
  readonly updateResidence = (condo: string, unit: string, body: object) =>
    this.units(condo).update(unit, body);
  readonly deleteResidenceFromCondo = (condo: string, unit: string) => this.units(condo).remove(unit);

  /**
   * Users are listed through a resource, but linked and unlinked by the direct calls below, since
   * the unit refers to people who exist on their own.
   */
  readonly getUsersFromResidence = (condo: string, unit: string, query?: Query) =>
    resource(this.http, v1`condos/${condo}/residences/${unit}/users`, raw => new User(raw)).list(query);
  /**
   * The path says everything, so the body is empty. For user 'u1' of unit 'r1' it ends in
   * `residences/r1/users/u1`.
   */
  readonly addUserToResidence = (condo: string, unit: string, user: string) =>
    this.http.put(v1`condos/${condo}/residences/${unit}/users/${user}`, {});
  readonly removeUserFromResidence = (condo: string, unit: string, user: string) =>
    this.http.delete(v1`condos/${condo}/residences/${unit}/users/${user}`);
  /**
   * Acts on a user already named under the unit. `rejectUserOnResidence` is its counterpart, with
   * the same arguments.
   */
  readonly approveUserOnResidence = (condo: string, unit: string, user: string) =>
    this.http.put(v1`condos/${condo}/residences/${unit}/users/${user}/approve`, {});
  /** Makes the user the unit's owner, who votes for it. */
  readonly changeResidenceVoter = (condo: string, unit: string, user: string) =>
    this.http.put(v1`condos/${condo}/residences/${unit}/users/${user}/voter`, {});
  /**
   * Takes no user, unlike `changeResidenceVoter`: the path names just the unit, whose voter is
   * removed.
   */
  readonly removeVoterFromResidence = (condo: string, unit: string) =>
    this.http.delete(v1`condos/${condo}/residences/${unit}/voter/`);

  /**
   * Dependents live under their unit in the path, so an id alone is not enough to reach one: the
   * condominium and the unit are needed as well.
   */
  readonly getDependents = (condo: string, unit: string, query?: Query) =>
    this.dependents(condo, unit).list(query);
  readonly addDependent = (condo: string, unit: string, body: object) =>
    this.dependents(condo, unit).create(body);
  readonly updateDependent = (condo: string, unit: string, id: string, body: object) =>
    this.dependents(condo, unit).update(id, body);
  readonly removeDependent = (condo: string, unit: string, id: string) =>
    this.dependents(condo, unit).remove(id);

  readonly getPets = (condo: string, unit: string, query?: Query) => this.pets(condo, unit).list(query);
  readonly addPet = (condo: string, unit: string, body: object) => this.pets(condo, unit).create(body);
  readonly updatePet = (condo: string, unit: string, id: string, body: object) =>
    this.pets(condo, unit).update(id, body);
  readonly removePet = (condo: string, unit: string, id: string) => this.pets(condo, unit).remove(id);

  /** Vehicles are updated through VehicleService. */
  readonly getVehicles = (condo: string, unit: string, query?: Query) =>
    this.vehicles(condo, unit).list(query);
  /**
   * The new vehicle is created under the unit, whereas later changes to it go another way, as
   * noted above.
   */
  readonly addVehicle = (condo: string, unit: string, body: object) =>
    this.vehicles(condo, unit).create(body);
  readonly removeVehicle = (condo: string, unit: string, id: string) => this.vehicles(condo, unit).remove(id);

  /** Adds files by their identifiers, after they have been uploaded. */
  readonly addDocument = (condo: string, unit: string, ...documents: string[]) =>
    this.http.put(v1`condos/${condo}/residences/${unit}/documents`, { documents });
  /**
   * Removes one file for each call, while `addDocument` takes several at once.
   */
  readonly removeDocument = (condo: string, unit: string, file: string) =>
    this.http.delete(v1`condos/${condo}/residences/${unit}/documents/${file}`);

  /**
   * Events have no model class: `reply` takes the place of a constructor, so callers read the
   * fields as they were sent.
   */
  readonly getHardwareEvents = (condo: string, unit: string, query?: Query) =>
    resource(this.http, v1`condos/${condo}/residences/${unit}/hardware-events`, reply).list(query);
  /**
   * The parameter's name is also the name of the field in the body, so renaming it would change
   * what the service receives. `documents` and `emergencyContacts` work the same way.
   */
  readonly updatePanicEvent = (condo: string, unit: string, residentCanUsePanicEvent: boolean) =>
    this.http.put(v1`condos/${condo}/residences/${unit}/panic-events`, { residentCanUsePanicEvent });
  /** Replaces the whole list. */
  readonly updateEmergencyContact = (
    condo: string,
    unit: string,
    emergencyContacts: readonly EmergencyContact[],
  ) => this.http.put(v1`condos/${condo}/residences/${unit}/emergency-contacts`, { emergencyContacts });

  // No page uses these yet.
  readonly getResidencesFromCondo = itemsOf(this.getResidences);
  /**
   * The same function under a second name. Fields are set from top to bottom, so
   * `getResidenceById` has to be declared above; otherwise this would be undefined.
   */
  readonly getResidenceByIdWithParams = this.getResidenceById;
  /**
   * Wraps `getUsersFromResidence` during construction, so that field has to come first as well.
   */
  readonly getResidenceUsers = itemsOf(this.getUsersFromResidence);
  readonly rejectUserOnResidence = (condo: string, unit: string, user: string) =>
    this.http.put(v1`condos/${condo}/residences/${unit}/users/${user}/reject`, {});
}
