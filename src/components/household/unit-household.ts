import { NgTemplateOutlet } from '@angular/common';
import { booleanAttribute, Component, inject, input } from '@angular/core';
import type { File } from '../../models/file';
import { without } from '../../models/read';
import type { EmergencyContact, Residence } from '../../models/residence';
import { Here } from '../../navigation/here';
import { StateRow } from '../lists/state-row';
import { AuthorizedPeopleListComponent } from './authorized-people-list';
import { DependentListComponent } from './dependent-list';
import { ResidenceDocumentsListComponent } from './documents-list';
import { ResidenceEmergencyContactListComponent } from './emergency-contact-list';
import type { Household } from './household';
import { PetListComponent } from './pet-list';
import { VehicleListComponent } from './vehicle-list';

/** The six lists of a household, once they have come. */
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
  readonly residence = input.required<Residence>();
  readonly of = input.required<Household>();
  /** Said when they could not be loaded. */
  readonly error = input.required<string>();
  readonly vehiclesBeforePets = input(false, { transform: booleanAttribute });

  protected readonly here = inject(Here);

  protected onDocumentRemoved(file: File) {
    this.of().keeper.change(this.residence()._id, ({ documents }) => ({
      documents: without(documents, file),
    }));
  }

  protected onEmergencyContactChange(emergencyContacts: EmergencyContact[]) {
    this.of().keeper.change(this.residence()._id, () => ({ emergencyContacts }));
  }
}
