/*
 * Edits the draft of a vehicle and sends it by one of three calls: an update for a given vehicle,
 * a creation without a unit for a visitor's, or an addition to a unit for the rest. The brand and
 * colour lists are computed from fixed labels, values typed by the user and the values stored in
 * the vehicle, so that each can be shown in its select. `askForOther` feeds the typed values into
 * those lists. `save` reads the draft, waits for `send` to give the identifier, and returns a
 * `CondoVehicle` made from body and draft.
 */
import { Component, computed, inject, input, linkedSignal, signal } from '@angular/core';
import { form } from '@angular/forms/signals';
import { must } from '../../components/forms/must';
import { optionsOf } from '../../components/forms/option';
import { formPage } from '../../components/page-imports';
import { UnitField } from '../../components/units/unit-field';
import { Changes } from '../../models/changes';
import { type Body, idOf } from '../../models/read';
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
import { vehicleBody, vehicleDraft, withoutEmpty } from './drafts';
import { HouseholdForm } from './household-form';
import { brandsOf, optionsWithOther, OTHER_OPTIONS, vehicleRules } from './vehicle-fields';

/** Creates or edits the vehicle of a unit or of a visitor, and closes with it. */
@Component({
  selector: 'page-create-vehicle',
  templateUrl: './create-vehicle.page.html',
  imports: [formPage, HouseholdForm, UnitField],
})
export class CreateVehiclePage {
  readonly vehicle = input<CondoVehicle>();
  /** The vehicle's unit. Without it, the form asks for the unit. */
  readonly vehicleResidence = input<Residence>();
  /** A visitor's vehicle has neither a unit nor a user of the condominium. */
  readonly isVisitorVehicle = input(false);

  readonly page = thisPage<CondoVehicle>();
  private readonly here = inject(Here);
  private readonly residences = inject(ResidenceService);
  private readonly vehicles = inject(VehicleService);
  private readonly pages = inject(PageNavigator);
  private readonly dialogs = inject(Dialogs);
  private readonly changes = new Changes();

  protected readonly draft = form(
    linkedSignal(() => vehicleDraft(this.vehicle(), this.vehicleResidence())),
    path => {
      vehicleRules(path);
      // The rule reads the input when it runs, so a visitor's vehicle passes without a unit while
      // any other needs one.
      must(path.residence, unit => !!unit || this.isVisitorVehicle(), '* Residência é obrigatório');
    },
  );
  /** Colours that the user has typed, because the list lacks them. */
  private readonly typedColors = signal<readonly string[]>([]);
  protected readonly types = optionsOf(Vehicle.TYPES_LABEL);
  protected readonly brands = computed(() => {
    // Reading the type here makes the brand list follow it: another type brings its own labels and
    // its own typed brands.
    const type = this.draft.type().value();
    const { labels, typedBrands } = brandsOf(type);
    // The stored brand belongs to the stored type only. If a car of brand FIAT is switched to
    // another type, FIAT is not added to that type's list.
    const storedBrand = this.vehicle()?.type === type ? this.vehicle()?.brand : '';
    return optionsWithOther('brand', labels, [...typedBrands(), storedBrand]);
  });
  protected readonly colors = computed(() =>
    optionsWithOther('color', VEHICLES_COLORS_LABEL, [this.vehicle()?.color, ...this.typedColors()]),
  );
  protected readonly personLabel = computed(() => capitalize(this.here.label('resident')));

  /** Lets the user type a brand or colour if that is what the selected option offers. */
  protected async askForOther(key: 'brand' | 'color') {
    const { value } = this.draft[key]();
    const { option, ...prompt } = OTHER_OPTIONS[key];
    // Any ordinary choice ends here; only the option that stands for another value opens the
    // prompt.
    if (value() !== option) return;
    // A prompt that gives null or undefined counts as empty text, so the field is cleared instead
    // of keeping the option's own text as brand or colour.
    const typed = (await this.dialogs.prompt({ ...prompt, yes: 'Salvar' }))?.trim() ?? '';
    // The select shows only values that are among its options.
    const typedValues = key === 'brand' ? brandsOf(this.draft.type().value()).typedBrands : this.typedColors;
    // Typed brands go to the signal that `brandsOf` gives for the chosen type, typed colours to
    // this page's own signal. The lists above read both, and so gain the new value.
    typedValues.update(values => [...values, typed]);
    value.set(typed);
  }

  protected readonly selectVehicleUser = async () => {
    const person = await this.pages.openModal('ModalResidentPicker');
    // Whatever else the modal closes with, such as nothing when no one is picked, becomes
    // undefined.
    return person instanceof User ? person : undefined;
  };

  protected readonly save = async () => {
    const draft = this.draft().value();
    const body = vehicleBody(draft);
    const _id = await this.send(idOf(draft.residence), body);
    const { residence, pictures, vehicleUser: user } = draft;
    // The body comes first for its normalised texts, such as plate ABC1D23 for a typed abc1d23.
    // The draft's unit, pictures and user then replace the reduced forms that the body holds for
    // the request.
    return new CondoVehicle({ ...body, _id, residence, pictures, user });
  };

  /** Returns the vehicle's identifier. */
  private async send(unit: string, body: Body): Promise<string> {
    const condo = this.here.condoId;
    const edited = this.vehicle();
    if (edited) {
      // An update takes the same call for units and visitors. The unit is not an argument here,
      // but travels as the body's `residence`.
      await this.changes.save(body, edited, changes =>
        this.vehicles.updateVehicle(condo, edited._id, withoutEmpty(body, changes)),
      );
      return edited._id;
    }
    // Both creations answer with something that `idOf` reduces to the identifier. A visitor's
    // vehicle is created without passing `unit`.
    return idOf(
      this.isVisitorVehicle()
        ? await this.vehicles.createVehicle(condo, withoutEmpty(body))
        : await this.residences.addVehicle(condo, unit, withoutEmpty(body)),
    );
  }
}
