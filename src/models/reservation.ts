import { File } from './file';
import { date, flag, labelOf, list, nested, reply, text, withChanges, word } from './read';
import { decimal, ReservationLocal } from './reservation-local';
import { asUnit, type Unit } from './residence';
import { User } from './user';

export interface ReservationChecklistItem {
  readonly item: string;
  /** Whether the item was in order. */
  readonly status: boolean;
  readonly description: string;
}

/** The check of an area when it was handed over or returned. It can be saved only once. */
export interface ReservationCheck {
  readonly checkedAt: string;
  readonly checkedBy: User | null;
  readonly items: readonly ReservationChecklistItem[];
  /** The drawn signature, or a photo, of the person who booked. */
  readonly signature: File | null;
}

export type CheckKind = 'checkIn' | 'checkOut';

/** A booking of a common area, for one period of one day. */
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
  /** Null if the service itself cancelled it. */
  readonly canceledBy: User | null;
  readonly canceledAt: string;
  /** The start of the booked period. Its clock time is stored as if it were UTC, unlike the other dates. */
  readonly startDate: string;
  readonly endDate: string;
  /** The identifier of the weekly period that was booked. */
  readonly period: string;
  readonly createdBy: User | null;
  readonly createdAt: string;
  /** The price in reais. */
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

  /** Empty if the area has been deleted. */
  get areaName(): string {
    return this.reservationLocal?.name ?? '';
  }

  get unitName(): string {
    return text(reply(this.residence).identification);
  }

  /** The booked day, "2026-12-19", in any time zone. */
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

  /** The booking after its cancellation. Only the service knows whether a fee is due. */
  canceled(canceledBy: User): Reservation {
    return withChanges<Reservation>(this, {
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
