/*
 * Shows vehicles and lets the user add, edit or remove them, within what their rights allow.
 * Whether `residence` is given decides two things: who may write, and which service removes a
 * vehicle. The form and the removal run through `RecordOptions`, and their outcome goes to the
 * parent through the outputs, since the component doesn't change its own list.
 */
import { booleanAttribute, Component, computed, inject, input, output } from '@angular/core';
import { carOutline } from 'ionicons/icons';
import type { Residence } from '../../models/residence';
import type { CondoVehicle } from '../../models/vehicle';
import { Here } from '../../navigation/here';
import { PageNavigator } from '../../navigation/page-navigator';
import { ResidenceService } from '../../services/residence.service';
import { VehicleService } from '../../services/vehicle.service';
import { joinWithDash } from '../../util/words';
import { uiComponents } from '../page-imports';
import { UnitSection } from '../units/unit-section';
import { RecordOptions } from './record-options';
import { vehicleIcon, vehicleUserLine } from './vehicle-look';

/** The vehicles of a unit or of a visitor. The parent keeps the array, and changes it on the outputs. */
@Component({
  selector: 'app-vehicle-list',
  imports: [UnitSection, uiComponents],
  template: `
    <unit-section
      heading="Veículos:"
      kind="veículos"
      [icon]="icons.carOutline"
      [isEmpty]="!vehicles().length"
      [writable]="hasWriteAccess()"
      (add)="edit()"
    >
      @for (vehicle of vehicles(); track vehicle._id) {
        <item-row
          [icon]="iconOf(vehicle)"
          [heading]="vehicle.plate || vehicle.chassis"
          [detail]="linesOf(vehicle)"
          [tappable]="hasWriteAccess()"
          (tap)="showVehicleOptions(vehicle)"
        />
      }
    </unit-section>
  `,
})
export class VehicleListComponent {
  readonly vehicles = input.required<readonly CondoVehicle[]>();
  /** Left out for the vehicles of a visitor. */
  readonly residence = input<Residence>();
  /**
   * Only handed on to the form. Rights and the way of removing depend on `residence` instead.
   */
  readonly isVisitorVehicle = input(false, { transform: booleanAttribute });
  readonly vehicleCreated = output<CondoVehicle>();
  readonly vehicleUpdated = output<CondoVehicle>();
  readonly vehicleDeleted = output<CondoVehicle>();
  /** The list must be loaded again: a save that got no answer in time may have been stored. */
  readonly outdated = output();

  private readonly here = inject(Here);
  private readonly residences = inject(ResidenceService);
  private readonly service = inject(VehicleService);
  private readonly pages = inject(PageNavigator);
  private readonly options = new RecordOptions();

  private readonly isManager = computed(() => this.here.user().isManager());
  /**
   * The unit's answer wins where there is a unit: `??` passes over only null and undefined, so a
   * `false` stays `false` even for a manager. Without a unit, only managers can write.
   */
  protected readonly hasWriteAccess = computed(
    () => this.residence()?.isWritableBy(this.here.user()) ?? this.isManager(),
  );
  protected readonly icons = { carOutline };
  protected readonly iconOf = vehicleIcon;

  /**
   * The last line has no text when the vehicle has no user, whereas a missing parking spot is
   * spelled out.
   */
  protected linesOf(vehicle: CondoVehicle) {
    return [
      joinWithDash(vehicle.brandLabel, vehicle.model, vehicle.color),
      `Vaga de garagem: ${vehicle.parkingSpot || 'Não informado'}`,
      vehicleUserLine(vehicle, this.here.condo()),
    ];
  }

  protected async showVehicleOptions(vehicle: CondoVehicle) {
    // Other users with write access can add and remove vehicles but not edit them: `offer` leaves
    // the option out when `edit` is undefined.
    await this.options.offer('veículo', {
      edit: this.isManager() ? () => this.edit(vehicle) : undefined,
      remove: () => this.delete(vehicle),
    });
  }

  protected async edit(vehicle?: CondoVehicle) {
    const form = this.pages.openModal('CreateVehiclePage', {
      vehicle,
      vehicleResidence: this.residence(),
      isVisitorVehicle: this.isVisitorVehicle(),
    });
    // Returns a record only if it has an identifier. Otherwise `outdated` may be emitted, if a
    // write has ended while the form was open.
    const saved = await this.options.saved(form, () => this.outdated.emit());
    // The add button passes no vehicle, so the argument tells which of the two outputs applies.
    if (saved) (vehicle ? this.vehicleUpdated : this.vehicleCreated).emit(saved);
  }

  private async delete(vehicle: CondoVehicle) {
    // Read once, before the confirmation opens, so that the choice between the two services can't
    // change while the user is deciding.
    const unit = this.residence();
    const send = () =>
      unit
        ? this.residences.removeVehicle(this.here.condoId, unit._id, vehicle._id)
        : this.service.deleteVehicleFromCondo(this.here.condoId, vehicle._id);
    // A cancelled or failed removal returns nothing, and the parent's list stays as it is.
    if (await this.options.remove('veículo', send)) this.vehicleDeleted.emit(vehicle);
  }
}
