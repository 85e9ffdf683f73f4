import type { Tone } from '../../components/pieces/status-chip';
import type { GateOccurrence, OccurrenceStatus } from '../../models/occurrence';
import { changed } from '../../models/read';
import { dayIn, instantsOf } from '../../text/days';

export const STATUS_TONES: Record<OccurrenceStatus, Tone> = {
  OPENED: 'info',
  PENDING: 'warning',
  CLOSED: 'success',
  CANCELED: 'danger',
};

/** A liberation's dates are days of the condominium. On this device they reach from the start of the first to the end of the last. */
export function withWholeDays(liberation: GateOccurrence, timeZone: string): GateOccurrence {
  const whole = (date: Date) =>
    instantsOf({ startDate: dayIn(timeZone, date), endDate: dayIn(timeZone, date) });
  const { startDate, endDate } = liberation;
  return changed(liberation, {
    startDate: startDate && whole(startDate).from,
    endDate: endDate && whole(endDate).until,
  });
}
