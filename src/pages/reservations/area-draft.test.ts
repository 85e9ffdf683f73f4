/*
 * Follows an area from its stored form to the form's draft and back to a request body, then checks
 * the rules for periods, blocked days and penalties. The round trip and the comparison of periods
 * share one stored area; the other tables pass plain values to one function each.
 */
import { expect, test } from 'vitest';
import { ReservationLocal } from '../../models/reservation-local';
import {
  blockedDayProblem,
  bodyOf,
  draftOf,
  nextPeriod,
  penaltyProblem,
  periodsDiffer,
  valuesOf,
} from './area-draft';

const monday = { _id: 'm', weekDay: 1, startHour: '08:00', endHour: '22:00', note: 'kept' };
const sunday = { _id: 's', weekDay: 0, startHour: '10:00', endHour: '12:00' };
/**
 * Seven hours are 0.2916… of a day, so the trip to days and back depends on the rounding in
 * `toMilliseconds`. The penalty's value comes in as text and has to leave as a number.
 */
const stored = new ReservationLocal({
  _id: 'a',
  value: 150,
  periods: [monday, sunday],
  penalties: [{ _id: 'p', time: 1000 * 60 * 60 * 7, value: '12.5' }],
  params: {
    minTimeToReserve: 43_200_000,
    needApproval: true,
    blockedDays: ['25/12', '01/01', '07/09', '25/12'],
  },
});

// The repeated 25/12 is dropped, and the days are sorted by month first, with the keys 0101, 0907
// and 1225. `toMatchObject` ignores fields that are not listed here.
test('an area goes back as it came, a switch that it lacks as off', () => {
  expect(bodyOf(valuesOf(draftOf(stored), stored))).toMatchObject({
    value: '150.00',
    periods: [sunday, monday],
    penalties: [{ time: 25_200_000, value: 12.5 }],
    params: {
      minTimeToReserve: 43_200_000,
      needApproval: true,
      residentCanReserve: false,
      blockedDays: ['01/01', '07/09', '25/12'],
    },
  });
});

// The new period has the same weekday and hours as the stored Monday, 08:00 to 22:00. It differs
// only by its missing `_id`.
test.each([
  ['as they were', [[sunday], [monday]], false],
  ['with another end', [[sunday], [{ ...monday, endHour: '21:00' }]], true],
  ['one less', [[sunday]], true],
  ['one made anew, which no booking names', [[sunday], [nextPeriod(1)]], true],
])('periods %s', (_, week, differ) => {
  expect(periodsDiffer({ ...draftOf(stored), week }, stored)).toBe(differ);
});

// 18:30 to 21:00 lasts two and a half hours, so the next period would end at 23:30 and is cut to
// 22:00. 16:00 to 20:00 would lead to 00:00, which sorts before 20:00 and so counts as past
// midnight.
test.each([
  ['08:00', '22:00', '23:59'],
  ['22:00', '23:59', '23:59'],
  ['08:00', '12:00', '16:00'],
  ['16:00', '20:00', '23:59'],
  ['18:30', '21:00', '22:00'],
  ['12:00', '10:00', '23:59'],
])('after %s to %s the next period ends at %s', (startHour, endHour, end) => {
  expect(nextPeriod(3, { weekDay: 3, startHour, endHour })).toEqual({
    weekDay: 3,
    startHour: endHour,
    endHour: end,
  });
});

// A day that doesn't exist rolls over: 31/02 becomes 3 March, which no longer reads as typed. The
// year matters only for 29/02.
test.each([
  ['24/12', 2026, undefined],
  ['25/12', 2026, 'Esta data já foi inserida'],
  ['5/12', 2026, 'Data inválida'],
  ['31/02', 2026, 'Data inválida'],
  ['natal', 2026, 'Data inválida'],
  ['29/02', 2026, 'Data inválida'],
  ['29/02', 2028, undefined],
])('blocking %s in %i: %s', (typed, year, problem) => {
  expect(blockedDayProblem(typed, ['25/12'], year)).toBe(problem);
});

// NaN fails every comparison, so it is refused like zero.
test.each([
  [3, 10, undefined],
  [0, 10, 'Preencha o prazo e o valor'],
  [3, -1, 'Preencha o prazo e o valor'],
  [NaN, 10, 'Preencha o prazo e o valor'],
  [2, 10, 'Já existe uma multa para este prazo'],
])('a fee for %d days of %d reais: %s', (time, value, problem) => {
  expect(penaltyProblem({ time, value }, [{ time: 2, value: 50 }])).toBe(problem);
});
