import { inject } from '@angular/core';
import type { Dependent } from '../../models/dependent';
import type { Pet } from '../../models/pet';
import { without } from '../../models/read';
import type { Residence } from '../../models/residence';
import type { CondoVehicle } from '../../models/vehicle';
import { Here } from '../../navigation/here';
import { nameAt, pictureAt } from '../../services/queries';
import { ResidenceService } from '../../services/residence.service';
import { Loaded } from '../lists/loaded';
import { DocumentUploads } from './document-uploads';
import { HouseholdRecords } from './household-records';

const WITH_PICTURE = { $populate: [pictureAt()], $sort: 'name' };
const WITH_USER = { $populate: [pictureAt('pictures'), nameAt('user')], $sort: 'name' };

/** The page that keeps the units. */
interface Keeper {
  /** Shows a change to a unit, which may no longer be the one on show. */
  readonly change: (unit: string, changes: (before: Residence) => Partial<Residence>) => void;
  /** Fetches the unit itself, where that has to come together with its lists. */
  readonly fetch?: (unit: string) => Promise<Residence>;
}

/** All that belongs to a unit besides its people. Create it as a field of the page; `unit-household` draws it. */
export class Household {
  private readonly here = inject(Here);
  private readonly residences = inject(ResidenceService);

  readonly dependents = new HouseholdRecords<Dependent>();
  readonly pets = new HouseholdRecords<Pet>();
  readonly vehicles = new HouseholdRecords<CondoVehicle>();
  readonly uploads = new DocumentUploads((unit, file) =>
    this.keeper.change(unit, ({ documents }) => ({ documents: [...without(documents, file), file] })),
  );
  private readonly details = new Loaded({
    timeoutMs: 15_000,
    load: () => this.getDetails(),
    arrived: ({ fetched, dependents, pets, vehicles }) => {
      if (fetched) this.keeper.change(fetched._id, () => fetched);
      this.dependents.set(dependents.items);
      this.pets.set(pets.items);
      this.vehicles.set(vehicles.items);
    },
  });
  readonly status = this.details.status;
  private unit = '';

  constructor(readonly keeper: Keeper) {}

  /** Of another unit, or of the same once more. What was on its way is given up. */
  load(unit = this.unit) {
    this.unit = unit;
    return this.details.load();
  }

  private async getDetails() {
    const { getDependents, getPets, getVehicles } = this.residences;
    const unit = [this.here.condoId, this.unit] as const;
    const [fetched, dependents, pets, vehicles] = await Promise.all([
      this.keeper.fetch?.(this.unit),
      getDependents(...unit, WITH_PICTURE),
      getPets(...unit, WITH_PICTURE),
      getVehicles(...unit, WITH_USER),
    ]);
    return { fetched, dependents, pets, vehicles };
  }
}
