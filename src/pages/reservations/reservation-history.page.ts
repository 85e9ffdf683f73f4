import { Component, computed, effect, inject, input, signal } from '@angular/core';
import { form } from '@angular/forms/signals';
import { calendarOutline, ellipsisVertical } from 'ionicons/icons';
import { MonthJumps } from '../../components/lists/month-jumps';
import { followToday } from '../../components/lists/follow-today';
import { PagedList, PageQuery } from '../../components/lists/paged-list';
import { UnreadMarks } from '../../components/lists/unread-marks';
import { listPage } from '../../components/page-imports';
import { Reports } from '../../components/reports/reports';
import { ApiResponseError } from '../../models/api-error';
import { Notification } from '../../models/notification';
import { Reservation, ReservationStatus } from '../../models/reservation';
import { Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { dayjs, formatDate } from '../../util/dates';
import { addToDay, dayOf, dayRange, Period } from '../../util/days';
import { ReservationActions } from './reservation-actions';
import { ReservationCard } from './reservation-card';
import { buildReservationReport } from './reservation-report';
import { populateBooking, ReservationService } from './reservation.service';
import { statusOptions } from './statuses';

interface Filter extends Period {
  readonly statuses: ReservationStatus[];
}

const STATUSES: ReservationStatus[] = ['APPROVED', 'PENDING', 'CANCELED', 'DONE', 'CANCELED_WITH_PENALTY'];
const latestFirst = (one: Reservation, other: Reservation) => other.startDate.localeCompare(one.startDate);

/** All bookings in a range of days, for the staff, and a report of them. */
@Component({
  selector: 'reservation-history-page',
  templateUrl: './reservation-history.page.html',
  imports: [listPage, MonthJumps, ReservationCard],
})
export class ReservationHistoryPage {
  readonly notifications = input<Notification[]>([]);

  private readonly here = inject(Here);
  private readonly reservations = inject(ReservationService);
  private readonly dialogs = inject(Dialogs);
  private readonly reports = new Reports();

  protected readonly icons = { calendarOutline, ellipsisVertical };
  protected readonly statuses = statusOptions(STATUSES);
  protected readonly marks = new UnreadMarks(this.notifications);
  protected readonly lastDay = addToDay(dayOf(), 5, 'year');
  protected readonly showFilter = signal(false);
  protected readonly filter = form(
    signal<Filter>({ startDate: dayOf(), endDate: dayOf(), statuses: STATUSES }),
  );
  protected readonly list = new PagedList<Reservation, Filter>({
    size: 20,
    filter: () => {
      followToday(this.filter.endDate);
      return this.filter().value();
    },
    load: (page, filter) => this.fetch(filter, page),
    order: latestFirst,
  });
  protected readonly actions = new ReservationActions(this.list);
  /** Residents can get here by a notification, but only read. */
  protected readonly mayChange = computed(() => this.here.user().isStaff());
  protected readonly summary = computed(() => {
    const { startDate, endDate } = this.list.filter() ?? {};
    return `Filtrado de ${formatDate(startDate, 'DD/MM/YY')} até ${formatDate(endDate, 'DD/MM/YY')}`;
  });

  constructor() {
    // With no bookings on these days, the filter opens, so that the user can choose others.
    effect(() => this.list.status.isSuccess() && this.showFilter.set(this.list.isEmpty()));
  }

  ionViewWillEnter() {
    void this.list.resume();
  }

  protected showToday() {
    this.setDays(dayOf(), dayOf());
    this.filter.endDate().reset();
  }

  protected stepMonth(steps: 1 | -1) {
    const month = dayjs(this.filter.startDate().value()).add(steps, 'month');
    this.setDays(dayOf(month.startOf('month')), dayOf(month.endOf('month')));
    this.filter.endDate().markAsDirty();
  }

  protected openMenu(event: Event) {
    return this.dialogs.showMenu(event, [{ text: 'Gerar relatório', callback: () => this.generateReport() }]);
  }

  private setDays(startDate: string, endDate: string) {
    this.filter().value.update(filter => ({ ...filter, startDate, endDate }));
  }

  /** Covers what the list shows, even if the user has changed the filter's fields since. */
  private async generateReport() {
    const filter = this.list.filter();
    if (!filter) return;
    await this.reports.offer({
      name: 'Reservas',
      loading: 'Processando...',
      unopened: { title: 'Ops...', button: 'OK' },
      report: async () =>
        buildReservationReport({
          initialDate: filter.startDate,
          finalDate: filter.endDate,
          reservations:
            this.list.hasMore() || !this.list.status.isSuccess()
              ? await this.fetchAll(filter)
              : this.list.items(),
          condoName: this.here.condo().name,
        }),
    });
  }

  /** In a single request: between the pages of many, bookings could be added or removed. */
  private async fetchAll(filter: Filter) {
    const { items, count } = await this.fetch(filter);
    const isIncomplete = items.length < (count ?? 0);
    if (isIncomplete) throw new ApiResponseError(undefined);
    return items.sort(latestFirst);
  }

  private fetch(filter: Filter, page?: PageQuery) {
    return this.reservations.getReservations(this.here.condoId, {
      $populate: populateBooking('name checklist'),
      startDate: dayRange(filter),
      $sort: '-endDate',
      ...page,
      status: { $in: filter.statuses },
    });
  }
}
