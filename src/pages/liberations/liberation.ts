import type { GateOccurrence } from '../../models/occurrence';
import { changed } from '../../models/read';
import { dayIn, instantsOf } from '../../util/days';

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
