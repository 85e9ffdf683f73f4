import type { GateOccurrence } from '../../models/occurrence';
import { withChanges } from '../../models/read';
import { dayIn, instantsOf } from '../../util/days';

/**
 * A liberation's dates stand for whole days in the condominium's time zone. Here they become the first and the last moment
 * of the same days in the device's time zone.
 */
export function withWholeDays(liberation: GateOccurrence, timeZone: string): GateOccurrence {
  const { startDate, endDate } = liberation;
  const wholeDay = (date: Date) => {
    const day = dayIn(timeZone, date);
    return instantsOf({ startDate: day, endDate: day });
  };
  return withChanges(liberation, {
    startDate: startDate && wholeDay(startDate).from,
    endDate: endDate && wholeDay(endDate).until,
  });
}
