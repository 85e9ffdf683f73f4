/*
 * Fetches the dependents, pets and vehicles of one unit together and keeps each kind in its own
 * HouseholdRecords. Documents and emergency contacts aren't fetched here, since they are part of
 * the unit that comes in as an input. The condominium comes from OwnUnits, which the page
 * provides, so this component works only below that page or another provider of it.
 */
import { Component, inject, input, OnInit } from '@angular/core';
import { Loaded } from '../../../components/lists/loaded';
import { StateRow } from '../../../components/lists/state-row';
import { CustomLabelPipe } from '../../../components/text/pipes';
import type { Dependent } from '../../../models/dependent';
import type { File } from '../../../models/file';
import type { Pet } from '../../../models/pet';
import { sameId } from '../../../models/read';
import type { EmergencyContact, Residence } from '../../../models/residence';
import type { CondoVehicle } from '../../../models/vehicle';
import { ResidenceService } from '../../../services/residence.service';
import {
  AuthorizedPeopleListComponent,
  DependentListComponent,
  PetListComponent,
  ResidenceDocumentsListComponent,
  ResidenceEmergencyContactListComponent,
  VehicleListComponent,
} from './household-lists';
import { HouseholdRecords } from './household-records';
import { OwnUnits } from './own-units';

/**
 * For dependents and pets. The select keeps the populated picture down to the five fields named
 * here.
 */
const WITH_PICTURES = {
  $populate: [{ path: 'picture', select: 'url thumbnail type format name' }],
  $sort: 'name',
};
/**
 * For vehicles, which need the name of their user and no more of that person's record.
 */
const WITH_USERS = { $populate: [{ path: 'user', select: 'firstName lastName' }], $sort: 'name' };

/** All that belongs to a unit besides its people. It loads when it is drawn: another unit needs another one. */
@Component({
  selector: 'unit-household',
  templateUrl: './unit-household.html',
  imports: [
    AuthorizedPeopleListComponent,
    CustomLabelPipe,
    DependentListComponent,
    PetListComponent,
    ResidenceDocumentsListComponent,
    ResidenceEmergencyContactListComponent,
    StateRow,
    VehicleListComponent,
  ],
  host: { class: 'parts' },
})
export class UnitHousehold implements OnInit {
  readonly residence = input.required<Residence>();

  private readonly residences = inject(ResidenceService);
  protected readonly units = inject(OwnUnits);

  protected readonly dependents = new HouseholdRecords<Dependent>();
  protected readonly pets = new HouseholdRecords<Pet>();
  protected readonly vehicles = new HouseholdRecords<CondoVehicle>();
  /**
   * One loader for all three requests, so they start, succeed and fail as one.
   */
  protected readonly details = new Loaded({ limit: 15_000, load: () => this.getDetails() });

  /**
   * The load reads the required residence input, which has no value yet in the constructor. It
   * runs once and doesn't follow a later change of the input.
   */
  ngOnInit() {
    void this.details.load();
  }

  protected onDocumentAdded(file: File) {
    const { _id, documents } = this.residence();
    this.units.change(_id, { documents: [...documents, file] });
  }

  protected onDocumentRemoved(file: File) {
    const { _id, documents } = this.residence();
    this.units.change(_id, { documents: documents.filter(each => !sameId(each, file)) });
  }

  protected onEmergencyContactChange(contacts: readonly EmergencyContact[]) {
    this.units.change(this.residence()._id, { emergencyContacts: [...contacts] });
  }

  private async getDetails() {
    const { getDependents, getPets, getVehicles } = this.residences;
    // The const assertion makes this a tuple of two. TypeScript wouldn't let a plain array of
    // strings be spread into the two leading parameters.
    const unit = [this.units.condo._id, this.residence()._id] as const;
    // The requests run side by side. Promise.all rejects as soon as one fails, and the records are
    // set only after it: if the vehicles fail, the dependents and pets that did arrive aren't
    // shown either.
    const [dependents, pets, vehicles] = await Promise.all([
      getDependents(...unit, WITH_PICTURES),
      getPets(...unit, WITH_PICTURES),
      getVehicles(...unit, WITH_USERS),
    ]);
    this.dependents.set(dependents.items);
    this.pets.set(pets.items);
    this.vehicles.set(vehicles.items);
  }
}
