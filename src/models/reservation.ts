import { File } from './file';
import { changed, date, flag, labelOf, list, nested, reply, text, word } from './read';
import { decimal, ReservationLocal } from './reservation-local';
import { asUnit, type Unit } from './residence';
import { User } from './user';

export interface ReservationChecklistItem {
  readonly item: string;
  /** Whether it is in order. */
  readonly status: boolean;
  readonly description: string;
}

/** How an area was found when it was handed over, or back. Saved once. */
export interface ReservationCheck {
  readonly checkedAt: string;
  readonly checkedBy: User | null;
  readonly items: readonly ReservationChecklistItem[];
  /** A drawn signature or a photograph of whoever booked. */
  readonly signature: File | null;
}

export type CheckKind = 'checkIn' | 'checkOut';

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
  readonly reservationLocal: ReservationLocal | null;
  readonly residence: Unit | null;
  readonly status: ReservationStatus | '';
  /** Nobody where the service itself cancelled. */
  readonly canceledBy: User | null;
  readonly canceledAt: string;
  /** The hours of the booked period, kept as if the clock showed UTC: no instants, unlike the other dates. */
  readonly startDate: string;
  readonly endDate: string;
  /** The identifier of the weekly period that was booked. */
  readonly period: string;
  readonly createdBy: User | null;
  readonly createdAt: string;
  /** What it costs, in reais. */
  readonly value: number | null;
  /** Null until saved. */
  readonly checkIn: ReservationCheck | null;
  readonly checkOut: ReservationCheck | null;
  readonly observation: string;

  constructor(value?: unknown) {
    const sent = reply(value);
    this._id = text(sent._id);
    this.reservationLocal = nested(ReservationLocal, sent.reservationLocal);
    this.residence = asUnit(sent.residence);
    this.status = word(sent.status);
    this.canceledBy = nested(User, sent.canceledBy);
    this.canceledAt = text(sent.canceledAt);
    this.startDate = text(sent.startDate);
    this.endDate = text(sent.endDate);
    this.period = text(sent.period);
    this.createdBy = nested(User, sent.createdBy);
    this.createdAt = text(sent.createdAt);
    this.value = decimal(sent.value);
    this.checkIn = savedCheck(sent.checkIn);
    this.checkOut = savedCheck(sent.checkOut);
    this.observation = text(sent.observation);
  }

  get statusLabel(): string {
    return labelOf(Reservation.STATUS_LABEL, this.status);
  }

  /** "" where the service no longer has the area, or the unit. */
  get areaName(): string {
    return this.reservationLocal?.name ?? '';
  }

  get unitName(): string {
    return text(reply(this.residence).identification);
  }

  /** The booked day, the same in every time zone: "2026-12-19". */
  get day(): string {
    return clock(this.startDate).slice(0, 10);
  }

  /** "19/12/26 - 08:00 até 12:00" */
  get reservationDate(): string {
    return this.fullReservationDate.replace(/\d\d(\d\d) /, '$1 ');
  }

  /** "19/12/2026 - 08:00 até 12:00" */
  get fullReservationDate(): string {
    const [start, end] = [this.startDate, this.endDate].map(time => clock(time).slice(11, 16));
    return start && end && `${this.day.split('-').reverse().join('/')} - ${start} até ${end}`;
  }

  /** As it stands once the service has accepted a cancellation. Whether a fee is due, only the service knows. */
  canceled(canceledBy: User): Reservation {
    return changed<Reservation>(this, {
      status: 'CANCELED',
      canceledBy,
      canceledAt: new Date().toISOString(),
    });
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

const clock = (time: string) => date(time)?.toISOString() ?? '';

function savedCheck(value: unknown): ReservationCheck | null {
  const sent = reply(value);
  if (!sent.checkedAt) return null;
  return {
    checkedAt: text(sent.checkedAt),
    checkedBy: nested(User, sent.checkedBy),
    items: list(sent.items, reply).map(({ item, status, description }) => ({
      item: text(item),
      status: flag(status),
      description: text(description),
    })),
    signature: nested(File, sent.signature),
  };
}
