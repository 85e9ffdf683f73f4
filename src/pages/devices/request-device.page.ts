import { Component, computed, effect, inject, input, linkedSignal, signal, untracked } from '@angular/core';
import { form } from '@angular/forms/signals';
import { homeOutline } from 'ionicons/icons';
import { LoadedSelect } from '../../components/forms/loaded-select';
import { must, mustBeFilled } from '../../components/forms/must';
import { Option } from '../../components/forms/option';
import { Loaded } from '../../components/lists/loaded';
import { formPage } from '../../components/page-imports';
import { UnitField } from '../../components/units/unit-field';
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

/** Asks for access devices for a person of a unit, or edits a request that is still pending. */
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

  protected readonly icons = { homeOutline };
  protected readonly picture = signal<File | null>(null);
  /** Of the chosen unit. */
  protected readonly residents = new Loaded({ load: () => this.getResidents() });
  protected readonly vehicles = new Loaded({ load: () => this.getVehicles() });
  protected readonly types = computed(() => this.typeOptions());

  private readonly values = linkedSignal(() => {
    const request = this.request();
    return {
      residence: untracked(() => this.firstUnit()),
      user: '',
      condoVehicle: '',
      type: `${request?.type ?? ''}`,
      quantity: (request?.quantity ?? 1) as number | null,
      requestDescription: request?.requestDescription ?? '',
    };
  });
  protected readonly draft = form(this.values, path => {
    mustBeFilled(path.residence, '');
    must(
      path.user,
      id => isOffered(id, this.residents),
      () => `* ${this.here.label('resident', { capital: true })} é obrigatório`,
    );
    mustBeFilled(path.type, '* Tipo é obrigatório');
    must(path.quantity, quantity => (quantity ?? 0) >= 1, '* É necessário informar pelo menos 1 dispositivo');
  });
  private readonly unitId = computed(() => idOf(this.values().residence));

  constructor() {
    effect(() => {
      const unit = this.unitId();
      untracked(() => this.enterUnit(unit));
    });
  }

  protected async save() {
    const request = this.request();
    const saved = await this.actions.run({
      loading: 'Solicitando...',
      timeoutMs: 30_000,
      ignoreServiceMessage: true,
      send: () => this.send(),
      failure: {
        title: 'Ops...',
        message: `Não foi possível ${request ? 'editar' : 'criar'} a solicitação, verifique sua conexão e tente novamente`,
      },
    });
    if (saved) await this.page.close();
  }

  private send() {
    const condo = this.here.condoId;
    const unit = this.unitId();
    const request = this.request();
    const { type, user, requestDescription, quantity } = this.values();
    const body = {
      type,
      user,
      requestDescription,
      residence: unit,
      quantity,
      condoVehicle: this.vehicleToSend(),
      picture: this.picture()?.createBackObject(),
    };
    if (!request) return this.requests.createDeviceRequest(condo, unit, body);
    if (this.here.user().isStaff()) return this.requests.updateRequest(condo, request._id, body);
    return this.requests.updateResidenceRequest(condo, unit, request._id, body);
  }

  /** Nothing leaves the stored vehicle as it is, since it may not have been on show; null takes it away. */
  private vehicleToSend() {
    const { condoVehicle } = this.values();
    if (isOffered(condoVehicle, this.vehicles)) return condoVehicle;
    return !condoVehicle && this.request()?.condoVehicle ? null : undefined;
  }

  /** Staff find the unit of the request that they edit; a resident can only ask for an own one. */
  private firstUnit(): Unit | null {
    const request = this.request();
    const user = this.here.user();
    if (request && user.isStaff()) return request.residence;
    const own = user.isUser() ? user.getResidences() : [];
    return (request ? own.find(unit => sameId(unit, request.residence)) : own[0]) ?? null;
  }

  /** Person and vehicle belong to a unit: with another one, they are chosen anew. */
  private enterUnit(unit: string) {
    const request = this.request();
    const isRequested = sameId(unit, request?.residence);
    this.draft.user().reset(isRequested ? idOf(request?.user) : '');
    this.draft.condoVehicle().reset(isRequested ? idOf(request?.condoVehicle) : '');
    if (!unit) return;
    void this.residents.load();
    void this.vehicles.load();
  }

  private async getResidents() {
    const { items } = await this.units.getUsersFromResidence(this.here.condoId, this.unitId());
    return items.map(({ _id, fullName }) => ({ value: _id, text: fullName }));
  }

  /** Bicycles need no device; only an edited request, which may be for one, lists those of its unit. */
  private async getVehicles() {
    const { items } = await this.units.getVehicles(this.here.condoId, this.unitId());
    return items
      .filter(({ type }) => type !== 'BICYCLE' || sameId(this.unitId(), this.request()?.residence))
      .map(({ _id, model, plate }) => ({ value: _id, text: `${model} - ${plate}` }));
  }

  /** An edited request shows its own type even where the condominium no longer has it. */
  private typeOptions() {
    const offered: string[] = deviceTypesOf(this.here.condo());
    const own = this.request()?.type ?? '';
    const types = !own || offered.includes(own) ? offered : [...offered, own];
    return types.map(value => ({
      value,
      text: labelOf(DEVICE_TYPES_FORM_LABEL, value) || value,
      disabled: !offered.includes(value),
    }));
  }
}

const isOffered = (id: string, list: Loaded<Option<string>[]>) =>
  list.status.isSuccess() && !!list.value()?.some(({ value }) => value === id);
