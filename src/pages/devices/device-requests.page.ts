import { Component, inject, signal } from '@angular/core';
import { form } from '@angular/forms/signals';
import {
  cardOutline,
  closeCircleOutline,
  createOutline,
  search,
  thumbsDownOutline,
  thumbsUpOutline,
} from 'ionicons/icons';
import { Option } from '../../components/forms/option';
import { listPage } from '../../components/kits';
import { PagedList, PageQuery } from '../../components/lists/paged-list';
import { tellMissingPage } from '../../components/lists/tell-missing-page';
import { PickedUnit } from '../../components/units/picked-unit';
import { idOf } from '../../models/read';
import { Actions } from '../../navigation/actions';
import { Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { Navigator } from '../../navigation/navigator';
import { thisPage } from '../../navigation/this-page';
import { dayjs } from '../../text/dates';
import { dayOf } from '../../text/days';
import { AccessDevicesService, Decision } from './access-devices.service';
import { DeviceRequest } from './device-request';
import { RequestCard } from './request-card';
import { NO_FILTER, RequestFilter, requestQuery } from './request-query';

const STATES: Option<RequestFilter['status']>[] = [
  { value: '', text: 'Todos' },
  { value: 'PENDING', text: 'Pendentes' },
  { value: 'APPROVED', text: 'Aprovadas' },
  { value: 'CANCELED', text: 'Canceladas' },
  { value: 'REJECTED', text: 'Recusadas' },
];

/** What goes against the requester needs a reason. */
const DECISIONS = {
  approve: { verb: 'Aprovar', icon: thumbsUpOutline, destructive: false },
  reject: { verb: 'Recusar', icon: thumbsDownOutline, destructive: true },
  cancel: { verb: 'Cancelar', icon: closeCircleOutline, destructive: true },
};

/** Staff see all requests for access devices and decide on them; everybody else sees those of their own units. */
@Component({
  selector: 'request-devices-page',
  templateUrl: './device-requests.page.html',
  imports: [listPage, RequestCard, PickedUnit],
})
export class RequestDevicesPage {
  readonly page = thisPage();
  protected readonly here = inject(Here);
  protected readonly pages = inject(Navigator);
  private readonly requests = inject(AccessDevicesService);
  private readonly actions = inject(Actions);
  private readonly dialogs = inject(Dialogs);

  protected readonly icons = { cardOutline, search };
  protected readonly STATES = STATES;
  protected readonly today = dayOf();
  protected readonly filter = form(
    signal<RequestFilter>({ ...NO_FILTER, startDate: dayOf(dayjs().startOf('year')), endDate: this.today }),
  );
  protected readonly list = new PagedList<DeviceRequest, RequestFilter>({
    size: 5,
    filter: () => this.filter().value(),
    load: (page, filter) => this.fetch(page, filter),
    failed: tellMissingPage(),
  });
  /** The requests whose decisions are on their way. */
  protected readonly deciding = signal<readonly string[]>([]);

  ionViewWillEnter() {
    this.list.enter();
  }

  protected resetFilter() {
    this.filter().value.set(NO_FILTER);
    void this.list.load();
  }

  protected async offer(request: DeviceRequest) {
    const decisions: Decision[] = this.here.user().isStaff() ? ['approve', 'reject', 'cancel'] : ['cancel'];
    await this.dialogs.offer([
      ...decisions.map(decision => ({
        ...DECISIONS[decision],
        text: `${DECISIONS[decision].verb} solicitação`,
        callback: () => this.askReason(request, decision),
      })),
      {
        text: 'Editar solicitação',
        icon: createOutline,
        callback: () => this.pages.push('NewRequestDevicesPage', { request }),
      },
    ]);
  }

  private async fetch(page: PageQuery, filter: RequestFilter) {
    const condo = this.here.condoId;
    const query = requestQuery(condo, filter);
    if (this.here.user().isStaff()) return this.requests.list({ condo }, { ...query, ...page });
    const units = this.here.user().getResidences();
    const lists = await Promise.all(units.map(({ _id }) => this.requests.list({ condo, unit: _id }, query)));
    return { items: lists.flat(), isWhole: true };
  }

  private async askReason(request: DeviceRequest, decision: Decision) {
    const { verb, destructive } = DECISIONS[decision];
    const title = `${verb} solicitação`;
    const reason = await this.dialogs.prompt({
      title,
      destructive,
      placeholder: 'informe o motivo',
      yes: 'Continuar',
      no: '',
    });
    if (reason === undefined) return;
    if (reason.trim() || !destructive) await this.decide(request, decision, reason);
    else
      await this.dialogs.alert({ title: 'Ops...', message: `Para ${verb}, uma observação é obrigatoria!` });
  }

  private async decide(request: DeviceRequest, decision: Decision, reason: string) {
    const isStaff = this.here.user().isStaff();
    const scope = { condo: this.here.condoId, unit: isStaff ? undefined : idOf(request.residence) };
    this.deciding.update(ids => [...ids, request._id]);
    const decided = await this.actions.run({
      alongside: true,
      limit: 30_000,
      plain: 'always',
      send: () => this.requests.decide(scope, request._id, decision, reason),
      failure: {
        title: 'Ops...',
        message: 'Não foi possível atualizar a solicitação, verifique sua conexão e tente novamente',
      },
    });
    if (decided && isStaff) return this.page.close();
    if (decided) this.list.change(request, { status: 'CANCELED' });
    this.deciding.update(ids => ids.filter(id => id !== request._id));
  }
}
