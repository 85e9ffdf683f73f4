import { File } from './file';
import { flag, list, nestedList, reply, settings, text, word } from './read';

/** A weekly period that can be booked. A new one has no identifier yet. */
export interface ReservationPeriod {
  readonly _id?: string;
  /** 0 is Sunday. */
  readonly weekDay: number;
  /** "HH:mm" */
  readonly startHour: string;
  readonly endHour: string;
}

/** The fee in reais for a cancellation this many milliseconds, or fewer, before the booking. */
export interface ReservationPenalty {
  readonly time: number;
  readonly value: number;
}

export interface ReservationLocalParams {
  /** How many milliseconds ahead a booking must be made at least, and may be made at most. */
  readonly minTimeToReserve?: number;
  readonly maxTimeToReserve?: number;
  /** If false, only staff can book the area, for a unit. */
  readonly residentCanReserve?: boolean;
  readonly defaulterCannotReserve?: boolean;
  /** Days that are closed every year: "25/12". */
  readonly blockedDays?: readonly string[];
  readonly needApproval?: boolean;
  readonly useCondoReservationQuota?: boolean;
  /** How many active reservations a unit may have. */
  readonly maxActiveReservations?: number;
}

/** A common area that can be booked. */
export class ReservationLocal {
  readonly _id: string;
  readonly name: string;
  readonly description: string;
  /** The terms that must be accepted to book it. */
  readonly rules: string;
  readonly rulesAttachments: File[];
  /** The rent, in reais. */
  readonly value: number;
  readonly capacity: number | null;
  readonly status: 'AVAILABLE' | 'DISABLED' | '';
  readonly pictures: File[];
  readonly periods: ReservationPeriod[];
  readonly penalties: ReservationPenalty[];
  /** What is checked when the area is handed over and returned. */
  readonly checklist: string[];
  readonly params: ReservationLocalParams;
  /** The service keeps deleted areas, since old bookings refer to them. */
  readonly deleted: boolean;

  constructor(value?: unknown) {
    const sent = reply(value);
    this._id = text(sent._id);
    this.name = text(sent.name);
    this.description = text(sent.description);
    this.rules = text(sent.rules);
    this.rulesAttachments = nestedList(File, sent.rulesAttachments);
    this.value = decimal(sent.value) ?? 0;
    this.capacity = decimal(sent.capacity);
    this.status = word(sent.status);
    this.pictures = nestedList(File, sent.pictures);
    this.periods = list(sent.periods, period => settings(period, { weekDay: 0, startHour: '', endHour: '' }));
    this.penalties = list(sent.penalties, reply).map(penalty => ({
      time: decimal(penalty.time) ?? 0,
      value: decimal(penalty.value) ?? 0,
    }));
    this.checklist = list(sent.checklist, text);
    this.params = settings(sent.params, {});
    this.deleted = flag(sent.deleted);
  }

  isAvailable(): boolean {
    return !this.deleted && this.status === 'AVAILABLE';
  }

  /** Whether it is listed but can't be booked. */
  isDisabled(): boolean {
    return !this.deleted && this.status === 'DISABLED';
  }
}

/** Reads an amount, which the service may send as a text. */
export function decimal(value: unknown): number | null {
  const read = Number.parseFloat(text(value));
  return Number.isFinite(read) ? read : null;
}
