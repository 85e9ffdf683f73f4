/*
 * Checks which periods of an area are free on a given day, with the clock fixed at 15:00 on
 * Monday, 7 December 2026. The same table runs in three time zones, since the results must follow
 * the local calendar. A last test covers an area without limits.
 */
import { afterEach, describe, expect, test, vi } from 'vitest';
import { Reservation } from '../../models/reservation';
import { ReservationLocal } from '../../models/reservation-local';
import { DAY } from '../../util/days';
import { Availability } from './availability';

const period = (_id: string, weekDay: number, startHour: string, endHour: string) => ({
  _id,
  weekDay,
  startHour,
  endHour,
});
/**
 * Out of order, so that the results also prove the sorting: "short" and "long" both start at
 * 14:00, and the earlier end goes first. "early" ends at exactly 15:00, which counts as over.
 */
const periods = [
  period('late', 1, '18:00', '23:00'),
  period('long', 1, '14:00', '22:00'),
  period('short', 1, '14:00', '18:00'),
  period('early', 1, '06:00', '15:00'),
  period('lunch', 3, '11:00', '15:00'),
  period('dinner', 3, '18:00', '22:00'),
];

afterEach(() => vi.unstubAllEnvs());

// West of Greenwich an early start, read as an instant, falls on the day before; east of it a late one on the day after.
describe.each(['America/Sao_Paulo', 'Pacific/Honolulu', 'Asia/Tokyo'])('on a Monday at 15:00 in %s', zone => {
  // The columns are the notice in milliseconds, the bookings, the day in December and the expected
  // ids. With two days of notice the first moment is Wednesday at 15:00, so "lunch" is over and
  // "dinner" remains.
  test.each([
    ['today, what has not ended', 0, [], 7, ['short', 'long', 'late']],
    ['next week, all', 0, [], 14, ['early', 'short', 'long', 'late']],
    ['no period on a Tuesday', 0, [], 8, []],
    ['two days ahead, what ends after 15:00', 2 * DAY, [], 9, ['dinner']],
    [
      'not what is taken',
      0,
      [
        ['2026-12-14T06:00Z', 'early'],
        ['2026-12-14T18:00Z', 'late'],
      ],
      14,
      ['short', 'long'],
    ],
    [
      'what is taken on another day',
      0,
      [
        ['2026-12-16T11:00Z', 'lunch'],
        ['2037-12-09T11:00Z', 'lunch'],
      ],
      9,
      ['lunch', 'dinner'],
    ],
  ])('%s', (_, minTimeToReserve, taken, day, free) => {
    // Has to come before any date is made, because `new Date(2026, 11, 7, 15)` reads the zone.
    vi.stubEnv('TZ', zone);
    const area = new ReservationLocal({ periods, params: { minTimeToReserve } });
    const bookings = taken.map(([startDate, period]) => new Reservation({ startDate, period }));
    const availability = new Availability(area, bookings, +new Date(2026, 11, 7, 15));
    expect(availability.freePeriodsOn(new Date(2026, 11, day)).map(({ _id }) => _id)).toEqual(free);
  });
});

// Missing times count as zero, so both limits equal `now`.
test('an area without parameters can be booked for today only', () => {
  const { minDate, maxDate } = new Availability(new ReservationLocal({}), [], 1000);
  expect([+minDate, +maxDate]).toEqual([1000, 1000]);
});
