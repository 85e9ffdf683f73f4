import { Component, computed, inject, input, linkedSignal, signal } from '@angular/core';
import { form } from '@angular/forms/signals';
import { must } from '../../components/forms/must';
import { optionsOf } from '../../components/forms/option';
import { formPage } from '../../components/page-imports';
import { UnitField } from '../../components/units/unit-field';
import { idOf } from '../../models/read';
import type { Residence } from '../../models/residence';
import { User } from '../../models/user';
import { CondoVehicle, Vehicle } from '../../models/vehicle';
import { VEHICLES_COLORS_LABEL } from '../../models/vehicle-words';
import { Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { PageNavigator } from '../../navigation/page-navigator';
import { thisPage } from '../../navigation/this-page';
import { ResidenceService } from '../../services/residence.service';
import { VehicleService } from '../../services/vehicle.service';
import { capitalize } from '../../util/words';
import { vehicleBody, vehicleDraft } from './drafts';
import { HouseholdForm } from './household-form';
import { brandsOf, OTHER, vehicleRules, wordOptions } from './vehicle-fields';

/** Creates or changes the vehicle of a unit or of a visitor, and hands it back. */
@Component({
  selector: 'page-create-vehicle',
  templateUrl: './create-vehicle.page.html',
  imports: [formPage, HouseholdForm, UnitField],
})
export class CreateVehiclePage {
  readonly vehicle = input<CondoVehicle>();
  /** Without one, the form asks for the unit. */
  readonly vehicleResidence = input<Residence>();
  /** It has no unit, and nobody of the condominium uses it. */
  readonly isVisitorVehicle = input(false);

  readonly page = thisPage<CondoVehicle>();
  private readonly here = inject(Here);
  private readonly residences = inject(ResidenceService);
  private readonly vehicles = inject(VehicleService);
  private readonly pages = inject(PageNavigator);
  private readonly dialogs = inject(Dialogs);

  protected readonly draft = form(
    linkedSignal(() => vehicleDraft(this.vehicle(), this.vehicleResidence())),
    path => {
      vehicleRules(path);
      must(path.residence, unit => !!unit || this.isVisitorVehicle(), '* Residência é obrigatório');
    },
  );
  private readonly typedColors = signal<readonly string[]>([]);
  protected readonly types = optionsOf(Vehicle.TYPES_LABEL);
  protected readonly brands = computed(() => {
    const { table, typed } = brandsOf(this.draft.type().value());
    const stored = this.vehicle()?.type === this.draft.type().value() ? this.vehicle()?.brand : '';
    return wordOptions('brand', table, [...typed(), stored]);
  });
  protected readonly colors = computed(() =>
    wordOptions('color', VEHICLES_COLORS_LABEL, [this.vehicle()?.color, ...this.typedColors()]),
  );
  protected readonly personLabel = computed(() => capitalize(this.here.label('resident')));

  protected async askForOther(key: keyof typeof OTHER) {
    const { value } = this.draft[key]();
    const { option, ...words } = OTHER[key];
    if (value() !== option) return;
    const typed = (await this.dialogs.prompt({ ...words, yes: 'Salvar' }))?.trim() ?? '';
    const own = key === 'brand' ? brandsOf(this.draft.type().value()).typed : this.typedColors;
    own.update(all => [...all, typed]);
    value.set(typed);
  }

  protected readonly selectVehicleUser = async () => {
    const person = await this.pages.openModal('ModalResidentPicker');
    return person instanceof User ? person : undefined;
  };

  protected readonly save = async () => {
    const draft = this.draft().value();
    const before = this.vehicle();
    const condo = this.here.condoId;
    const body = vehicleBody(draft, before);
    const reply = before
      ? await this.vehicles.updateVehicle(condo, before._id, body)
      : this.isVisitorVehicle()
        ? await this.vehicles.createVehicle(condo, body)
        : await this.residences.addVehicle(condo, idOf(draft.residence), body);
    const { residence, pictures, vehicleUser: user } = draft;
    return new CondoVehicle({ ...body, _id: idOf(before ?? reply), residence, pictures, user });
  };
}
