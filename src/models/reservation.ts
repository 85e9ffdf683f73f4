import { date, labelOf, nested, number, reply, text, word } from './read';
import { asUnit, type Unit } from './residence';
import { User } from './user';

/** One booking of a common area, for one period of one day. */
export class Reservation {
  static readonly STATUS_LABEL = {
    PENDING: 'Pendente',
    APPROVED: 'Aprovada',
    DONE: 'Concluída',
    CANCELED: 'Cancelada',
    CANCELED_WITH_PENALTY: 'Cancelada com multa',
  };

  readonly _id: string;
  readonly condo: unknown;
  readonly reservationLocal: unknown;
  readonly residence: Unit | null;
  readonly status: ReservationStatus | '';
  readonly canceledBy: unknown;
  readonly canceledAt: string;
  readonly date: string;
  readonly startDate: string;
  readonly endDate: string;
  /** The identifier of the weekly period that was booked. */
  readonly period: string;
  readonly createdBy: User | null;
  readonly createdAt: string;
  readonly updatedBy: unknown;
  /** What it costs, in reais. */
  readonly value: number | null;
  /** The hand-over records, as received. */
  readonly checkIn: unknown;
  readonly checkOut: unknown;
  readonly observation: string;

  constructor(value?: unknown) {
    const sent = reply(value);
    this._id = text(sent._id);
    this.condo = sent.condo;
    this.reservationLocal = sent.reservationLocal;
    this.residence = asUnit(sent.residence);
    this.status = word(sent.status);
    this.canceledBy = sent.canceledBy;
    this.canceledAt = text(sent.canceledAt);
    this.date = text(sent.date);
    this.startDate = text(sent.startDate);
    this.endDate = text(sent.endDate);
    this.period = text(sent.period);
    this.createdBy = nested(User, sent.createdBy);
    this.createdAt = text(sent.createdAt);
    this.updatedBy = sent.updatedBy;
    this.value = number(sent.value, null);
    this.checkIn = sent.checkIn;
    this.checkOut = sent.checkOut;
    this.observation = text(sent.observation);
  }

  get statusLabel(): string {
    return labelOf(Reservation.STATUS_LABEL, this.status);
  }

  /** "19/12/26 - 08:00 até 12:00". The service keeps the hours of a booked period as UTC, and so they are read. */
  get reservationDate(): string {
    const [start, end] = [date(this.startDate), date(this.endDate)].map(time => time?.toISOString());
    if (!start || !end) return '';
    const [year, month, day] = start.slice(2, 10).split('-');
    return `${day}/${month}/${year} - ${start.slice(11, 16)} até ${end.slice(11, 16)}`;
  }

  isCanceled(): boolean {
    return this.status === 'CANCELED' || this.status === 'CANCELED_WITH_PENALTY';
  }

  isApproved(): boolean {
    return this.status === 'APPROVED';
  }

  isPending(): boolean {
    return this.status === 'PENDING';
  }

  isDone(): boolean {
    return this.status === 'DONE';
  }
}

export type ReservationStatus = keyof typeof Reservation.STATUS_LABEL;
