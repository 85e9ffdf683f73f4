/*
 * Holds the form that creates a device request or edits an existing one, depending on whether
 * `request` is given. The chosen unit drives the rest: an effect watches its id, resets the
 * resident and the vehicle, and loads the lists to choose them from. Validation and sending both
 * check choices against those loaded lists. On saving, the form values go to one of three service
 * calls: create, update by staff, or update by a resident. The page closes once the saving has
 * succeeded.
 */
import { Component, computed, effect, inject, input, linkedSignal, signal, untracked } from '@angular/core';
import { form } from '@angular/forms/signals';
import { homeOutline } from 'ionicons/icons';
import { LoadedSelect } from '../../components/forms/loaded-select';
import { must, mustBeFilled } from '../../components/forms/must';
import { Option } from '../../components/forms/option';
import { Loaded } from '../../components/lists/loaded';
import { formPage } from '../../components/page-imports';
import { UnitField } from '../../components/units/unit-field';
import { Changes, filledMembers } from '../../models/changes';
import { File } from '../../models/file';
import { idOf, labelOf, sameId } from '../../models/read';
import type { Unit } from '../../models/residence';
import { Actions } from '../../navigation/actions';
import { Here } from '../../navigation/here';
import { thisPage } from '../../navigation/this-page';
import { ResidenceService } from '../../services/residence.service';
import { AccessDevicesService } from './access-devices.service';
import { DeviceRequest } from './device-request';
import { DEVICE_TYPES_FORM_LABEL, deviceTypesOf } from './device-types';

/** Requests access devices for a resident, or edits a pending request. */
@Component({
  selector: 'new-request-devices-page',
  templateUrl: './request-device.page.html',
  imports: [formPage, LoadedSelect, UnitField],
})
export class NewRequestDevicesPage {
  readonly request = input<DeviceRequest>();

  readonly page = thisPage();
  private readonly here = inject(Here);
  private readonly requests = inject(AccessDevicesService);
  private readonly units = inject(ResidenceService);
  private readonly actions = inject(Actions);
  /**
   * Compares the form with the edited request in `send`, so that an update knows which members
   * differ.
   */
  private readonly changes = new Changes();

  protected readonly icons = { homeOutline };
  protected readonly picture = signal<File | null>(null);
  /** The residents and the vehicles of the chosen unit. */
  protected readonly residents = new Loaded({ load: () => this.getResidents() });
  protected readonly vehicles = new Loaded({ load: () => this.getVehicles() });
  protected readonly types = computed(() => this.typeOptions());

  /**
   * Computed again when `request` changes, which discards what was typed. Other signals must be
   * read untracked here, or their changes would discard it too.
   */
  private readonly values = linkedSignal(() => {
    const request = this.request();
    return {
      // A reload of the user must not reset the form.
      residence: untracked(() => this.initialUnit()),
      // Set by `onUnitChange`.
      user: '',
      condoVehicle: '',
      type: (request?.type ?? '') as string,
      quantity: (request?.quantity ?? 1) as number | null,
      requestDescription: request?.requestDescription ?? '',
    };
  });
  /**
   * The resident is valid only while the list of residents is loaded and contains the chosen id,
   * so the form can't be valid during that loading or after it has failed. An emptied quantity is
   * null, counts as 0 and is refused.
   */
  protected readonly draft = form(this.values, path => {
    mustBeFilled(path.residence, '');
    must(
      path.user,
      id => isOption(id, this.residents),
      () => `* ${this.here.label('resident', { capital: true })} é obrigatório`,
    );
    mustBeFilled(path.type, '* Tipo é obrigatório');
    must(path.quantity, quantity => (quantity ?? 0) >= 1, '* É necessário informar pelo menos 1 dispositivo');
  });
  /**
   * A computed id shields the effect below: choosing another object for the same unit yields an
   * equal string, so the resident and the vehicle already chosen are kept.
   */
  private readonly unitId = computed(() => idOf(this.values().residence));

  constructor() {
    // Also runs once for the initial unit, which fills in the resident and the vehicle of an
    // edited request. `untracked` leaves the unit id as the sole trigger. Otherwise signals read
    // in `onUnitChange`, such as `request`, would start it again and reset both fields.
    effect(() => {
      const unitId = this.unitId();
      untracked(() => this.onUnitChange(unitId));
    });
  }

  protected async save() {
    const saved = await this.actions.run({
      loading: 'Solicitando...',
      timeoutMs: 30_000,
      ignoreServiceMessage: true,
      send: () => this.send(),
      failure: {
        title: 'Ops...',
        message: `Não foi possível ${this.request() ? 'editar' : 'criar'} a solicitação, verifique sua conexão e tente novamente`,
      },
    });
    // After a failure the page stays open with the form as it was, so the user can try again.
    if (saved) await this.page.close();
  }

  /**
   * `required` goes along with every update, even where nothing in it has changed. The comparison
   * gets the unfiltered `optional`, so that it can see a vehicle that is null.
   */
  private send() {
    const condoId = this.here.condoId;
    const unitId = this.unitId();
    const request = this.request();
    const { type, user, requestDescription, quantity } = this.values();
    const required = { type, user, requestDescription, residence: unitId, quantity };
    const optional = { condoVehicle: this.vehicleToSend(), picture: this.picture()?.createBackObject() };
    const filled = { ...required, ...filledMembers(optional) };
    if (!request) return this.requests.createDeviceRequest(condoId, unitId, filled);
    return this.changes.save({ ...required, ...optional }, request, changes => {
      // `changes` is spread last, so a changed member wins over the same member of `filled`.
      const body = { ...filled, ...changes };
      // Both updates send the same body. The one for residents also names the unit, which is the
      // unit now chosen in the form and may differ from the one stored in the request.
      if (this.here.user().isStaff()) return this.requests.updateRequest(condoId, request._id, body);
      return this.requests.updateResidenceRequest(condoId, unitId, request._id, body);
    });
  }

  /**
   * Null removes the stored vehicle: it belongs to the unit that the request was for before. Undefined keeps it, for instance
   * when the vehicles couldn't be loaded and so the form didn't show it.
   */
  private vehicleToSend(): string | null | undefined {
    // With no vehicle chosen the result is null. A chosen id 'v1' gives 'v1' if the loaded list
    // contains it, and undefined if the list is still loading, has failed or lacks it.
    const { condoVehicle } = this.values();
    if (!condoVehicle) return null;
    return isOption(condoVehicle, this.vehicles) ? condoVehicle : undefined;
  }

  /** Staff edit requests of any unit, residents only those of their own units. */
  private initialUnit(): Unit | null {
    // Staff start a new request without a unit and must choose one, while a resident starts with
    // the first of their own. A resident whose units don't include that of the edited request gets
    // null and must choose too.
    const request = this.request();
    const user = this.here.user();
    if (request && user.isStaff()) return request.residence;
    const ownUnits = user.isUser() ? user.getResidences() : [];
    const unit = request ? ownUnits.find(own => sameId(own, request.residence)) : ownUnits[0];
    return unit ?? null;
  }

  /** The resident and the vehicle belong to a unit, so they are chosen again for another one. */
  private onUnitChange(unitId: string) {
    const request = this.request();
    const isUnitOfRequest = sameId(unitId, request?.residence);
    // Returning to the unit of the edited request brings back its stored resident and vehicle. Any
    // other unit leaves both empty. `reset` also clears the touched state, so the emptied fields
    // don't count as visited by the user.
    this.draft.user().reset(isUnitOfRequest ? idOf(request?.user) : '');
    this.draft.condoVehicle().reset(isUnitOfRequest ? idOf(request?.condoVehicle) : '');
    // Without a unit there is nothing to ask the service for, so the fields are emptied but no
    // list is loaded.
    if (!unitId) return;
    void this.residents.load();
    void this.vehicles.load();
  }

  private async getResidents() {
    const { items } = await this.units.getUsersFromResidence(this.here.condoId, this.unitId());
    return items.map(({ _id, fullName }) => ({ value: _id, text: fullName }));
  }

  /** Bicycles need no device. They are only listed for the unit of an edited request, which may be for one. */
  private async getVehicles() {
    // For a new request, a unit with a car and a bicycle lists the car alone. If the edited
    // request belongs to that unit, both are listed, so a stored bicycle is still found by
    // `isOption` and can be sent again.
    const { items } = await this.units.getVehicles(this.here.condoId, this.unitId());
    const listsBicycles = sameId(this.unitId(), this.request()?.residence);
    return items
      .filter(({ type }) => type !== 'BICYCLE' || listsBicycles)
      .map(({ _id, model, plate }) => ({ value: _id, text: `${model} - ${plate}` }));
  }

  /** An edited request keeps its type even if the condominium no longer offers it. */
  private typeOptions() {
    const offeredTypes: string[] = deviceTypesOf(this.here.condo());
    const currentType = this.request()?.type;
    // If 'BM' and 'CARD' are offered and the request has 'RF', the list becomes 'BM', 'CARD',
    // 'RF', with 'RF' disabled: it shows as the current type but can't be picked anew. A type
    // without a label shows its code.
    const types =
      currentType && !offeredTypes.includes(currentType) ? [...offeredTypes, currentType] : offeredTypes;
    return types.map(value => ({
      value,
      text: labelOf(DEVICE_TYPES_FORM_LABEL, value) || value,
      disabled: !offeredTypes.includes(value),
    }));
  }
}

/**
 * False until the list has loaded successfully, even for an id that will turn out to be in it. An
 * empty id matches no option unless the list has one with an empty value.
 */
const isOption = (id: string, { status, value }: Loaded<Option<string>[]>) =>
  status.isSuccess() && !!value()?.some(option => option.value === id);
