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
import { followToday } from '../../components/lists/follow-today';
import { PagedList, PageQuery } from '../../components/lists/paged-list';
import { tellMissingPage } from '../../components/lists/tell-missing-page';
import { listPage } from '../../components/page-imports';
import { PickedUnit } from '../../components/units/picked-unit';
import { idOf } from '../../models/read';
import { Actions } from '../../navigation/actions';
import { Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { PageNavigator } from '../../navigation/page-navigator';
import { thisPage } from '../../navigation/this-page';
import { dayjs } from '../../util/dates';
import { dayOf } from '../../util/days';
import { AccessDevicesService, Decision } from './access-devices.service';
import { DeviceRequest } from './device-request';
import { RequestCard } from './request-card';
import { NO_FILTER, RequestFilter, requestQuery } from './request-query';

const STATUS_OPTIONS: Option<RequestFilter['status']>[] = [
  { value: '', text: 'Todos' },
  { value: 'PENDING', text: 'Pendentes' },
  { value: 'APPROVED', text: 'Aprovadas' },
  { value: 'CANCELED', text: 'Canceladas' },
  { value: 'REJECTED', text: 'Recusadas' },
];

/** The destructive ones need a reason. */
const DECISIONS = {
  approve: { verb: 'Aprovar', icon: thumbsUpOutline, destructive: false, status: 'APPROVED' },
  reject: { verb: 'Recusar', icon: thumbsDownOutline, destructive: true, status: 'REJECTED' },
  cancel: { verb: 'Cancelar', icon: closeCircleOutline, destructive: true, status: 'CANCELED' },
} as const;

/** Requests for access devices. Staff see all and decide on them, everybody else sees those of their own units. */
@Component({
  selector: 'request-devices-page',
  templateUrl: './device-requests.page.html',
  imports: [listPage, RequestCard, PickedUnit],
})
export class RequestDevicesPage {
  readonly page = thisPage();
  protected readonly here = inject(Here);
  protected readonly pages = inject(PageNavigator);
  private readonly requests = inject(AccessDevicesService);
  private readonly actions = inject(Actions);
  private readonly dialogs = inject(Dialogs);

  protected readonly icons = { cardOutline, search };
  protected readonly STATUS_OPTIONS = STATUS_OPTIONS;
  protected readonly filter = form(
    signal<RequestFilter>({ ...NO_FILTER, startDate: dayOf(dayjs().startOf('year')), endDate: dayOf() }),
  );
  protected readonly list = new PagedList<DeviceRequest, RequestFilter>({
    size: 5,
    filter: () => {
      followToday(this.filter.endDate);
      return this.filter().value();
    },
    timeoutMs: Infinity,
    load: (page, filter) => this.fetch(page, filter),
    failed: tellMissingPage(),
  });
  /** The identifiers of the requests whose decision is being sent. */
  protected readonly deciding = signal<readonly string[]>([]);

  protected get today() {
    return dayOf();
  }

  ionViewWillEnter() {
    this.list.enter();
  }

  protected resetFilter() {
    this.filter().reset(NO_FILTER);
    void this.list.load();
  }

  protected async showOptions(request: DeviceRequest) {
    const decisions: Decision[] = this.here.user().isStaff() ? ['approve', 'reject', 'cancel'] : ['cancel'];
    await this.dialogs.showActions([
      ...decisions.map(decision => {
        const { verb, icon, destructive } = DECISIONS[decision];
        const callback = () => this.askReason(request, decision);
        return { text: `${verb} solicitação`, icon, destructive, callback };
      }),
      {
        text: 'Editar solicitação',
        icon: createOutline,
        callback: () => this.pages.push('NewRequestDevicesPage', { request }),
      },
    ]);
  }

  private async fetch(page: PageQuery, filter: RequestFilter) {
    const condo = this.here.condoId;
    const user = this.here.user();
    const query = requestQuery(condo, filter);
    if (user.isStaff()) return (await this.requests.getDeviceRequest(condo, { ...query, ...page })).items;
    const lists = await Promise.all(
      user.getResidences().map(({ _id }) => this.requests.getResidenceDeviceRequest(condo, _id, query)),
    );
    return { items: lists.flatMap(({ items }) => items), isWhole: true };
  }

  private async askReason(request: DeviceRequest, decision: Decision): Promise<void> {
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
    if (destructive && !reason.trim()) {
      return this.dialogs.alert({
        title: 'Ops...',
        message: `Para ${verb}, uma observação é obrigatoria!`,
      });
    }
    return this.decide(request, decision, reason);
  }

  private async decide(request: DeviceRequest, decision: Decision, reason: string) {
    const condo = this.here.condoId;
    const isStaff = this.here.user().isStaff();
    this.deciding.update(ids => [...ids, request._id]);
    const decided = await this.actions.run({
      concurrent: true,
      timeoutMs: Infinity,
      ignoreServiceMessage: true,
      send: () =>
        isStaff
          ? this.requests.updateStatusRequest(condo, request._id, decision, reason)
          : this.requests.updateStatusResidenceCanceled(condo, idOf(request.residence), request._id, reason),
      failure: {
        title: 'Ops...',
        message: 'Não foi possível atualizar a solicitação, verifique sua conexão e tente novamente',
      },
    });
    if (decided) this.list.change(request, { status: DECISIONS[decision].status });
    this.deciding.update(ids => ids.filter(id => id !== request._id));
    if (decided && isStaff) await this.page.close();
  }
}
