import { inject } from '@angular/core';
import {
  checkmarkCircleOutline,
  lockClosedOutline,
  logInOutline,
  logOutOutline,
  trashOutline,
} from 'ionicons/icons';
import { PagedList } from '../../components/lists/paged-list';
import { withChanges } from '../../models/read';
import { CheckKind, Reservation } from '../../models/reservation';
import { Actions } from '../../navigation/actions';
import { Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { PageNavigator } from '../../navigation/page-navigator';
import { joinWithDash } from '../../util/words';
import { ReservationService } from './reservation.service';

const APPROVAL = { verb: 'Aprovar', doing: 'Aprovando', method: 'approveReservation' } as const;
const CANCELLATION = { verb: 'Cancelar', doing: 'Cancelando', method: 'cancelReservation' } as const;

/** What the staff can do with a booking in a list. The list then shows the booking's new state. */
export class ReservationActions {
  private readonly here = inject(Here);
  private readonly reservations = inject(ReservationService);
  private readonly actions = inject(Actions);
  private readonly dialogs = inject(Dialogs);
  private readonly pages = inject(PageNavigator);

  constructor(
    private readonly list: Pick<PagedList<Reservation>, 'change' | 'replace' | 'update' | 'resume'>,
  ) {}

  async showOptions(booking: Reservation) {
    const user = this.here.user();
    const options = [
      {
        text: 'Aprovar reserva',
        icon: checkmarkCircleOutline,
        shouldShow: booking.isPending(),
        callback: () => this.decide(APPROVAL, booking, withChanges(booking, { status: 'APPROVED' })),
      },
      {
        text: 'Cancelar reserva',
        icon: trashOutline,
        destructive: true,
        shouldShow: !booking.isCanceled(),
        callback: () => this.decide(CANCELLATION, booking, booking.canceled(user)),
      },
      {
        text: 'Criar ocorrência privada para o locatário',
        icon: lockClosedOutline,
        shouldShow: user.hasResidence() && user.isManager() && !!booking.createdBy,
        callback: () =>
          this.pages.push('PrivateOccurrencePage', {
            viewers: { users: [booking.createdBy], residences: [] },
          }),
      },
      { text: 'Check-in', icon: logInOutline, callback: () => this.showChecklist(booking, 'checkIn') },
      { text: 'Check-out', icon: logOutOutline, callback: () => this.showChecklist(booking, 'checkOut') },
    ];
    await this.dialogs.showActions(options, undefined, 'Fechar');
  }

  private async decide(
    decision: typeof APPROVAL | typeof CANCELLATION,
    booking: Reservation,
    outcome: Reservation,
  ) {
    if (!booking.reservationLocal) return this.explainMissingArea();
    const verb = decision.verb.toLowerCase();
    const booker = joinWithDash(booking.createdBy?.firstName, booking.unitName);
    const ofArea = booking.areaName && ` de ${booking.areaName}`;
    const byBooker = booker && `, realizada por ${booker}`;
    const done = await this.actions.run({
      confirm: {
        title: `${decision.verb} reserva`,
        message: `Deseja realmente ${verb} a reserva${ofArea}${byBooker}?`,
        destructive: outcome.isCanceled(),
      },
      loading: `${decision.doing} reserva...`,
      send: () => this.reservations[decision.method](this.here.condoId, booking),
      failure: ({ message }) => ({
        toast: message || `Não foi possível ${verb} essa reserva. Tente novamente`,
        duration: 3000,
      }),
    });
    if (!done) return;
    this.list.replace(outcome);
    await this.list.update();
  }

  /** The address of a booking at the service contains its area. Once that has been deleted, no request can work. */
  private explainMissingArea() {
    const message = 'O local desta reserva não existe mais. Peça a quem reservou que escolha outro.';
    return this.dialogs.toast(message, { duration: 4000, color: 'danger' });
  }

  private async showChecklist(listed: Reservation, kind: CheckKind) {
    if (!listed.reservationLocal) return this.explainMissingArea();
    const reservation = listed[kind] ? await this.withCheck(listed, kind) : listed;
    if (!reservation) return;
    await this.pages.openModal('ReservationChecklistComponentPage', {
      reservation,
      type: kind === 'checkIn' ? 'CHECK-IN' : 'CHECK-OUT',
      saved: check => this.list.change(listed, { [kind]: check }),
    });
    await this.list.resume();
  }

  /** The booking with all fields of a saved check, of which the list has only some. */
  private async withCheck(booking: Reservation, kind: CheckKind) {
    const message = 'Não foi possível obter os dados desta reserva. Verifique sua conexão e tente novamente.';
    const fetched = await this.actions.run({
      loading: true,
      onlyReads: true,
      send: () => this.reservations.getCheck(this.here.condoId, booking, kind),
      failure: { toast: message },
    });
    return fetched && withChanges(booking, { [kind]: fetched.result ?? booking[kind] });
  }
}
