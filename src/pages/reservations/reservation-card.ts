import { booleanAttribute, Component, computed, input, output } from '@angular/core';
import { NotificationBadge } from '../../components/lists/unread-marks';
import { uiComponents } from '../../components/page-imports';
import { Tone } from '../../components/ui/status-chip';
import { Reservation, ReservationStatus } from '../../models/reservation';
import { formatDate } from '../../util/dates';
import { joinWithDash } from '../../util/words';

const TONES: Partial<Record<ReservationStatus | '', Tone>> = {
  APPROVED: 'success',
  DONE: 'info',
  CANCELED: 'danger',
  CANCELED_WITH_PENALTY: 'danger',
};

/** One booking in a list. The area, the unit or the people may have been deleted: then their lines are left out. */
@Component({
  selector: 'reservation-card',
  imports: [uiComponents],
  templateUrl: './reservation-card.html',
  styles: `
    :host {
      display: block;
    }
    .dot {
      display: inline-block;
      width: 10px;
      height: 10px;
      margin-inline-start: 8px;
      border-radius: 50%;
      background: var(--ion-color-danger);
    }
  `,
})
export class ReservationCard {
  readonly booking = input.required<Reservation>();
  readonly badge = input<NotificationBadge>();
  /** Also shows who booked, when, and the notes. A tap anywhere on the card opens the options. */
  readonly forStaff = input(false, { transform: booleanAttribute });
  /** False for users who may only read it. */
  readonly canChange = input(true);
  readonly options = output();

  protected readonly tone = computed(() => TONES[this.booking().status] ?? 'neutral');
  protected readonly bookedBy = computed(() => {
    const { createdBy, unitName } = this.booking();
    return joinWithDash(createdBy?.fullName.trim(), unitName);
  });
  protected readonly dateTime = (instant: string) => formatDate(instant, 'DD/MM/YYYY [às] HH:mm');
}
