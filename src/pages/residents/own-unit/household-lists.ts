/*
 * Declares the six list elements that UnitHousehold imports, with empty templates, so they draw
 * nothing of their own. What counts here is the contract: each list takes the unit, its
 * condominium and the user, and most also take their records as a readonly array. Changes go out
 * as events, so the data stays with the parent. A list that replaces one of these has to keep to
 * the same names and types.
 */
import { Component, input, output } from '@angular/core';
import type { Condo } from '../../../models/condo';
import type { Dependent } from '../../../models/dependent';
import type { File } from '../../../models/file';
import type { Pet } from '../../../models/pet';
import type { EmergencyContact, Residence } from '../../../models/residence';
import type { User } from '../../../models/user';
import type { CondoVehicle } from '../../../models/vehicle';

/*
 * The places of the six lists of a household that aren't written yet. Write a list with the same selector, inputs and
 * outputs in components/household/, import it in unit-household.ts instead, and delete its place here.
 */

@Component({ selector: 'app-dependent-list', template: '', host: { class: 'parts' } })
export class DependentListComponent {
  /**
   * Required inputs have no default: Angular's compiler rejects a template that leaves one out,
   * and reading one before it is bound throws an error.
   */
  readonly residence = input.required<Residence>();
  readonly condo = input.required<Condo>();
  readonly user = input.required<User>();
  readonly dependents = input.required<readonly Dependent[]>();
  /**
   * Carries the one record concerned, not the list, so the receiver has to fit it into its own
   * records.
   */
  readonly dependentCreated = output<Dependent>();
  readonly dependentUpdated = output<Dependent>();
  readonly dependentDeleted = output<Dependent>();
}

/**
 * The only list here without records or events. UnitHousehold doesn't load these people either, so
 * the list has to get them itself from the unit and the condominium.
 */
@Component({ selector: 'app-authorized-people-list', template: '', host: { class: 'parts' } })
export class AuthorizedPeopleListComponent {
  readonly residence = input.required<Residence>();
  readonly condo = input.required<Condo>();
  readonly user = input.required<User>();
}

@Component({ selector: 'app-pet-list', template: '', host: { class: 'parts' } })
export class PetListComponent {
  readonly residence = input.required<Residence>();
  readonly condo = input.required<Condo>();
  readonly user = input.required<User>();
  readonly pets = input.required<readonly Pet[]>();
  readonly petCreated = output<Pet>();
  readonly petUpdated = output<Pet>();
  readonly petDeleted = output<Pet>();
}

@Component({ selector: 'app-vehicle-list', template: '', host: { class: 'parts' } })
export class VehicleListComponent {
  readonly residence = input.required<Residence>();
  readonly condo = input.required<Condo>();
  readonly user = input.required<User>();
  /**
   * UnitHousehold asks for these with the name of each vehicle's user, while dependents and pets
   * come with pictures instead.
   */
  readonly vehicles = input.required<readonly CondoVehicle[]>();
  readonly vehicleCreated = output<CondoVehicle>();
  readonly vehicleUpdated = output<CondoVehicle>();
  readonly vehicleDeleted = output<CondoVehicle>();
}

@Component({ selector: 'app-residence-documents-list', template: '', host: { class: 'parts' } })
export class ResidenceDocumentsListComponent {
  readonly residence = input.required<Residence>();
  readonly condo = input.required<Condo>();
  readonly user = input.required<User>();
  /**
   * These are part of the unit's own record rather than the result of a separate request. A file
   * is added or removed but not edited, hence two events instead of three.
   */
  readonly documents = input.required<readonly File[]>();
  readonly added = output<File>();
  readonly removed = output<File>();
}

/** Each change hands over the whole list. */
@Component({ selector: 'app-residence-emergency-contact-list', template: '', host: { class: 'parts' } })
export class ResidenceEmergencyContactListComponent {
  readonly residence = input.required<Residence>();
  readonly condo = input.required<Condo>();
  readonly user = input.required<User>();
  readonly emergencyContacts = input.required<readonly EmergencyContact[]>();
  /**
   * All three events carry the same type, so a single handler such as onEmergencyContactChange
   * fits each of them.
   */
  readonly created = output<EmergencyContact[]>();
  readonly updated = output<EmergencyContact[]>();
  readonly deleted = output<EmergencyContact[]>();
}
