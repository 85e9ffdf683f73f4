/*
 * Shows the condominium's vehicles in a searchable list and lets managers add, edit and remove
 * them. The `SearchedList` loads them through the service and filters them with `vehicleFilter`,
 * and the template draws a row for each. Changes go back into that same list: an edit hands the
 * modal's result to `resume`, and a deletion takes the vehicle out with `remove`.
 */
import { Component, computed, inject } from '@angular/core';
import { carOutline } from 'ionicons/icons';
import { RecordOptions } from '../../components/household/record-options';
import { vehicleIcon, vehicleUserLine } from '../../components/household/vehicle-look';
import { SearchedList } from '../../components/lists/searched-list';
import { uiComponents } from '../../components/page-imports';
import type { CondoVehicle } from '../../models/vehicle';
import { Here } from '../../navigation/here';
import { PageNavigator } from '../../navigation/page-navigator';
import { nameAt, pictureAt } from '../../services/queries';
import { VehicleService } from '../../services/vehicle.service';
import { joinWithDash } from '../../util/words';
import { HouseholdList } from './household-list';
import { vehicleFilter } from './searches';
import { UnitLine } from './unit-line';

/** Leaves out the vehicles of visitors, which have no unit. */
const UNIT_VEHICLES_QUERY = {
  residence: { $ne: 'null' },
  $populate: [
    { path: 'residence', select: 'identification type block lot type address number' },
    pictureAt('pictures'),
    nameAt('user'),
  ],
};

/** The vehicles of all units, where gatekeepers look up a plate. */
@Component({
  selector: 'condo-vehicles-page',
  imports: [HouseholdList, uiComponents, UnitLine],
  template: `
    <household-list
      heading="Veículos"
      noun="veículo"
      plural="veículos"
      empty="Não há veículos."
      placeholder="Veículo"
      [icon]="carOutline"
      [list]="vehicles"
      [debounceMs]="1700"
      [alwaysSearchable]="false"
      [writable]="isAdmin()"
      (add)="edit()"
    >
      <item-row
        *row="let vehicle of vehicles"
        [icon]="iconOf(vehicle)"
        [heading]="dashed(vehicle.plate || vehicle.chassis, vehicle.model)"
        [detail]="dashed(vehicle.brandLabel, vehicle.color)"
        [tappable]="isAdmin()"
        (tap)="showActionSheet(vehicle)"
      >
        <unit-line [unit]="vehicle.residence?.identification" [spot]="vehicle.parkingSpot" />
        @if (userLine(vehicle, here.condo()); as line) {
          <p class="quiet">{{ line }}</p>
        }
      </item-row>
    </household-list>
  `,
})
export class CondoVehiclesPage {
  protected readonly here = inject(Here);
  private readonly service = inject(VehicleService);
  private readonly pages = inject(PageNavigator);
  private readonly options = new RecordOptions();

  protected readonly vehicles = new SearchedList({
    // A function, so that the condominium's id is read when the list loads and not when the page
    // is built.
    load: () => this.service.getVehiclesFromCondo(this.here.condoId, UNIT_VEHICLES_QUERY),
    matches: vehicleFilter,
  });
  /**
   * Sets `writable` on the list and `tappable` on the rows. As a computed value it follows a
   * change of the current user.
   */
  protected readonly isAdmin = computed(() => this.here.user().isManager());
  protected readonly carOutline = carOutline;
  protected readonly iconOf = vehicleIcon;
  protected readonly userLine = vehicleUserLine;
  /**
   * For the heading it gets the plate, or the chassis number if the plate is empty, and the model.
   */
  protected readonly dashed = joinWithDash;

  ionViewWillEnter() {
    this.vehicles.enter();
  }

  /**
   * The options receive callbacks, so neither the modal nor the deletion starts before one of them
   * is called.
   */
  protected showActionSheet(vehicle: CondoVehicle) {
    return this.options.offer('veículo', {
      edit: () => this.edit(vehicle),
      remove: () => this.delete(vehicle),
    });
  }

  /**
   * The list's `add` event calls this without a vehicle, and the modal then gets `vehicle` as
   * undefined. The modal is awaited first because `resume` needs the value it closed with, not the
   * promise.
   */
  protected async edit(vehicle?: CondoVehicle) {
    await this.vehicles.resume(await this.pages.openModal('CreateVehiclePage', { vehicle }));
  }

  private async delete(vehicle: CondoVehicle) {
    const send = () => this.service.deleteVehicleFromCondo(this.here.condoId, vehicle._id);
    // The vehicle leaves the list only after a truthy answer. Otherwise it stays, since it may
    // still exist on the server.
    if (await this.options.removeFromCondo('veículo', send)) this.vehicles.remove(vehicle);
  }
}
