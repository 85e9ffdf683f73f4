import { Component, inject, input, signal } from '@angular/core';
import { form } from '@angular/forms/signals';
import { calendarOutline, trashOutline } from 'ionicons/icons';
import { Loaded } from '../../components/lists/loaded';
import { PagedList } from '../../components/lists/paged-list';
import { tellMissingPage } from '../../components/lists/tell-missing-page';
import { UnreadMarks } from '../../components/lists/unread-marks';
import { listPage } from '../../components/page-imports';
import { Notification } from '../../models/notification';
import { Reservation, ReservationStatus } from '../../models/reservation';
import { Actions } from '../../navigation/actions';
import { Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { PageNavigator } from '../../navigation/page-navigator';
import { ReservationCard } from './reservation-card';
import { populateBooking, ReservationService } from './reservation.service';
import { statusOptions } from './statuses';

const STATUSES: ReservationStatus[] = ['APPROVED', 'PENDING', 'DONE', 'CANCELED', 'CANCELED_WITH_PENALTY'];
const ORDERS = [
  { text: 'Ordenação padrão', value: '-startDate -endDate' },
  { text: 'Mais recentes', value: '-createdAt' },
  { text: 'Mais antigos', value: 'createdAt' },
  { text: 'Maior valor', value: '-value' },
  { text: 'Menor valor', value: 'value' },
];
const NO_FILTER = { statuses: STATUSES, order: ORDERS[0].value, area: '' };

/** The bookings of the user's units. */
@Component({
  selector: 'my-reservations-page',
  templateUrl: './my-reservations.page.html',
  imports: [listPage, ReservationCard],
})
export class MyReservationsPage {
  readonly notifications = input<Notification[]>([]);

  protected readonly here = inject(Here);
  protected readonly pages = inject(PageNavigator);
  private readonly reservations = inject(ReservationService);
  private readonly actions = inject(Actions);
  private readonly dialogs = inject(Dialogs);

  protected readonly icons = { calendarOutline };
  protected readonly statuses = statusOptions(STATUSES);
  protected readonly orders = ORDERS;
  protected readonly marks = new UnreadMarks(this.notifications);
  protected readonly filter = form(signal(NO_FILTER));
  protected readonly areas = new Loaded({
    timeoutMs: Infinity,
    load: async () => {
      const query = { $select: 'name', 'params.residentCanReserve': true };
      const areas = await this.reservations.getReservationLocals(this.here.condoId, query);
      return areas.map(({ _id, name }) => ({ value: _id, text: name }));
    },
  });
  protected readonly list = new PagedList<Reservation, typeof NO_FILTER>({
    size: 5,
    filter: () => this.filter().value(),
    timeoutMs: Infinity,
    load: (page, { statuses, order, area }) =>
      this.reservations.getReservations(this.here.condoId, {
        $select: 'reservationLocal residence canceledBy createdBy startDate endDate value canceledAt status',
        $populate: populateBooking('name penalties'),
        $or: this.here
          .user()
          .getResidences()
          .map(({ _id }) => ({ residence: _id })),
        $and: [{ $or: statuses.map(status => ({ status })) }],
        reservationLocal: area || undefined,
        $sort: order,
        ...page,
      }),
    failed: tellMissingPage({
      stale: { message: 'Não foi possível atualizar os dados. Tente novamente', duration: 3000 },
    }),
  });

  ionViewWillEnter() {
    void this.areas.load();
    this.list.enter();
  }

  protected reset() {
    this.filter().reset(NO_FILTER);
    void this.list.load();
  }

  protected showOptions(booking: Reservation) {
    const action = {
      text: 'Cancelar reserva',
      icon: trashOutline,
      destructive: true,
      callback: () => this.cancel(booking),
    };
    return this.dialogs.showActions([action], undefined, 'Fechar');
  }

  private async cancel(booking: Reservation) {
    // The address of a booking at the service contains its area.
    if (!booking.reservationLocal) {
      const message = 'O local desta reserva não existe mais. Procure a administração.';
      return this.dialogs.toast(message, { duration: 4000, color: 'danger' });
    }
    const warning = booking.reservationLocal.penalties.length
      ? `Ao cancelar a reserva você estará sujeito as multas de seu(sua) ${this.here.label('condo')}! `
      : '';
    const canceled = await this.actions.run({
      confirm: {
        title: 'Cancelar reserva',
        message: `${warning}Deseja realmente efetuar o cancelamento?`,
        destructive: true,
      },
      loading: 'Cancelando reserva...',
      send: () => this.reservations.cancelReservation(this.here.condoId, booking),
      failure: { toast: 'Não foi possível cancelar sua reserva. Tente novamente', duration: 3000 },
    });
    if (!canceled) return;
    this.list.replace(booking.canceled(this.here.user()));
    await this.list.update();
  }
}
