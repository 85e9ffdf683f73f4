import { Component, computed, effect, inject, input, linkedSignal, signal, untracked } from '@angular/core';
import { form } from '@angular/forms/signals';
import { homeOutline } from 'ionicons/icons';
import { LoadedSelect } from '../../components/forms/loaded-select';
import { must, mustHold } from '../../components/forms/must';
import { Option } from '../../components/forms/option';
import { formPage } from '../../components/kits';
import { Loaded } from '../../components/lists/loaded';
import { UnitField } from '../../components/units/unit-field';
import { File } from '../../models/file';
import { idOf, labelOf, sameId } from '../../models/read';
import { Actions } from '../../navigation/actions';
import { Here } from '../../navigation/here';
import { thisPage } from '../../navigation/this-page';
import { ResidenceService } from '../../services/residence.service';
import { AccessDevicesService } from './access-devices.service';
import { DeviceRequest } from './device-request';
import { DEVICE_TYPES_FORM_LABEL, deviceTypesOf } from './device-types';

const offers = (list: Loaded<Option<string>[]>, id: string) =>
  list.status.isSuccess() && !!list.value()?.some(({ value }) => value === id);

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
  protected readonly residents = new Loaded({ load: () => this.getResidents() });
  protected readonly vehicles = new Loaded({ load: () => this.getVehicles() });
  /** An edited request shows its own type even where the condominium no longer has it. */
  protected readonly types = computed(() => {
    const offered: string[] = deviceTypesOf(this.here.condo());
    return [...new Set([...offered, this.request()?.type ?? ''])].filter(Boolean).map(value => ({
      value,
      text: labelOf(DEVICE_TYPES_FORM_LABEL, value) || value,
      disabled: !offered.includes(value),
    }));
  });

  private readonly values = linkedSignal(() => {
    const request = this.request();
    return {
      residence: untracked(() => this.firstUnit()),
      user: idOf(request?.user),
      condoVehicle: idOf(request?.condoVehicle),
      type: `${request?.type ?? ''}`,
      quantity: (request?.quantity ?? 1) as number | null,
      requestDescription: request?.requestDescription ?? '',
    };
  });
  protected readonly draft = form(this.values, path => {
    mustHold(path.residence, '');
    must(
      path.user,
      id => offers(this.residents, id),
      () => `* ${this.here.label('resident', { capital: true })} é obrigatório`,
    );
    mustHold(path.type, '* Tipo é obrigatório');
    must(path.quantity, quantity => (quantity ?? 0) >= 1, '* É necessário informar pelo menos 1 dispositivo');
  });
  private readonly unitId = computed(() => idOf(this.values().residence));
  /** The unit whose people and vehicles are listed. */
  private listedUnit?: string;

  constructor() {
    effect(() => {
      const unit = this.unitId();
      untracked(() => this.follow(unit));
    });
  }

  protected async save() {
    const { type, user, requestDescription, quantity } = this.values();
    const [condo, unit, request] = [this.here.condoId, this.unitId(), this.request()];
    const picture = this.picture()?.createBackObject();
    const body = {
      type,
      user,
      requestDescription,
      residence: unit,
      quantity,
      condoVehicle: this.vehicleToSend(),
      picture,
    };
    const saved = await this.actions.run({
      cover: 'Solicitando...',
      limit: 30_000,
      plain: 'always',
      send: () =>
        request
          ? this.requests.update(this.here.user().isStaff() ? { condo } : { condo, unit }, request._id, body)
          : this.requests.create({ condo, unit }, body),
      failure: {
        title: 'Ops...',
        message: `Não foi possível ${request ? 'editar' : 'criar'} a solicitação, verifique sua conexão e tente novamente`,
      },
    });
    if (saved) await this.page.close();
  }

  private firstUnit() {
    const [user, request] = [this.here.user(), this.request()];
    if (request && user.isStaff()) return request.residence;
    const own = user.isUser() ? user.getResidences() : [];
    return own.find(unit => !request || sameId(unit, request.residence)) ?? null;
  }

  /** Person and vehicle belong to a unit: with another one, they are chosen anew. */
  private follow(unit: string) {
    if (this.listedUnit !== undefined) {
      this.draft.user().reset('');
      this.draft.condoVehicle().reset('');
    }
    this.listedUnit = unit;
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

  /** Null takes an edited request's vehicle away; one that was not on show is left as it is. */
  private vehicleToSend() {
    const { condoVehicle } = this.values();
    if (offers(this.vehicles, condoVehicle)) return condoVehicle;
    return !condoVehicle && this.request()?.condoVehicle ? null : undefined;
  }
}
