/*
 * Brings together one unit and its `Household` for the template, which shows the lists or the
 * state of loading. It loads nothing by itself: the page creates the `Household` and calls its
 * `load`.
 */
import { NgTemplateOutlet } from '@angular/common';
import { booleanAttribute, Component, inject, input } from '@angular/core';
import type { Residence } from '../../models/residence';
import { Here } from '../../navigation/here';
import { StateRow } from '../lists/state-row';
import { AuthorizedPeopleListComponent } from './authorized-people-list';
import { DependentListComponent } from './dependent-list';
import { ResidenceDocumentsListComponent } from './documents-list';
import { ResidenceEmergencyContactListComponent } from './emergency-contact-list';
import type { Household } from './household';
import { PetListComponent } from './pet-list';
import { VehicleListComponent } from './vehicle-list';

/** Shows the six lists of a unit's household once they have been loaded. */
@Component({
  selector: 'unit-household',
  templateUrl: './unit-household.html',
  imports: [
    AuthorizedPeopleListComponent,
    DependentListComponent,
    NgTemplateOutlet,
    PetListComponent,
    ResidenceDocumentsListComponent,
    ResidenceEmergencyContactListComponent,
    StateRow,
    VehicleListComponent,
  ],
  host: { class: 'parts' },
})
export class UnitHousehold {
  /**
   * Documents and emergency contacts are fields of this record, while dependents, pets and
   * vehicles are kept by `household`. Both inputs therefore have to belong to the same unit.
   */
  readonly residence = input.required<Residence>();
  /** The household of that unit. */
  readonly household = input.required<Household>();
  /** The message when loading fails. */
  readonly error = input.required<string>();
  /**
   * With `booleanAttribute`, the bare attribute in a template counts as true; left out, it is
   * false.
   */
  readonly vehiclesBeforePets = input(false, { transform: booleanAttribute });

  protected readonly here = inject(Here);
}
