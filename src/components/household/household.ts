import { inject } from '@angular/core';
import type { Dependent } from '../../models/dependent';
import type { File } from '../../models/file';
import type { Pet } from '../../models/pet';
import { without } from '../../models/read';
import type { EmergencyContact, Residence } from '../../models/residence';
import type { CondoVehicle } from '../../models/vehicle';
import { Here } from '../../navigation/here';
import { nameAt, pictureAt } from '../../services/queries';
import { ResidenceService } from '../../services/residence.service';
import { Loaded } from '../lists/loaded';
import { DocumentUploads } from './document-uploads';
import { HouseholdRecords } from './household-records';

const WITH_PICTURE = { $populate: [pictureAt()], $sort: 'name' };
const WITH_USER = { $populate: [pictureAt('pictures'), nameAt('user')], $sort: 'name' };

type UnitChange = (unit: Residence) => Partial<Residence>;

/** Where the page keeps the units themselves. */
interface UnitKeeper {
  /** Changes the page's copy of a unit. */
  readonly change: (unitId: string, change: UnitChange) => void;
  /** Fetches the unit too whenever its lists are loaded, for pages that don't load it by themselves. */
  readonly fetch?: (unitId: string) => Promise<Residence>;
}

/**
 * Everything that belongs to a unit besides its people. It loads and keeps the dependents, pets and vehicles. Documents
 * and emergency contacts are fields of the unit's own record, which the page keeps: they are changed there.
 *
 * Create it as a field of the page, and show it with `<unit-household>`.
 */
export class Household {
  private readonly here = inject(Here);
  private readonly residences = inject(ResidenceService);

  readonly dependents = new HouseholdRecords<Dependent>();
  readonly pets = new HouseholdRecords<Pet>();
  readonly vehicles = new HouseholdRecords<CondoVehicle>();
  readonly uploads = new DocumentUploads((unitId, file) => this.addDocument(unitId, file));

  private unitId = '';
  private readonly loaded = new Loaded({
    timeoutMs: 15_000,
    staysVisible: true,
    load: () => this.fetch(),
    arrived: ({ unit, dependents, pets, vehicles }) => {
      if (unit) this.changeUnit(unit._id, () => unit);
      this.dependents.set(dependents);
      this.pets.set(pets);
      this.vehicles.set(vehicles);
    },
  });
  readonly status = this.loaded.status;
  /** Changes with each load. While another unit is loading, these are still the last one's lists. */
  readonly latest = this.loaded.value;

  constructor(readonly keeper: UnitKeeper) {}

  /** Loads the household of a unit, or that of the last one again. The reply to an earlier call is ignored. */
  load(unitId = this.unitId): Promise<void> {
    this.unitId = unitId;
    return this.loaded.load();
  }

  /** Call this when the page is shown again. */
  resume(): Promise<void> {
    return this.loaded.resume();
  }

  removeDocument(unitId: string, file: File) {
    this.changeUnit(unitId, ({ documents }) => ({ documents: without(documents, file) }));
  }

  setEmergencyContacts(unitId: string, emergencyContacts: EmergencyContact[]) {
    this.changeUnit(unitId, () => ({ emergencyContacts }));
  }

  private addDocument(unitId: string, file: File) {
    this.changeUnit(unitId, ({ documents }) => ({ documents: [...without(documents, file), file] }));
  }

  /** An upload may end after the page has gone on to another unit: that one is left as it is. */
  private changeUnit(unitId: string, change: UnitChange) {
    this.keeper.change(unitId, unit => (unit._id === unitId ? change(unit) : {}));
  }

  private async fetch() {
    const { unitId, residences } = this;
    const { condoId } = this.here;
    const [unit, dependents, pets, vehicles] = await Promise.all([
      this.keeper.fetch?.(unitId),
      residences.getDependents(condoId, unitId, WITH_PICTURE),
      residences.getPets(condoId, unitId, WITH_PICTURE),
      residences.getVehicles(condoId, unitId, WITH_USER),
    ]);
    return { unitId, unit, dependents: dependents.items, pets: pets.items, vehicles: vehicles.items };
  }
}
