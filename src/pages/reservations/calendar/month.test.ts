/*
 * Draws whole months and compares the day numbers of the grid, first by the month they belong to
 * and then by whether they can be chosen.
 */
import { describe, expect, test } from 'vitest';
import { type DateLimits, getDaysOfMonth } from './month';

const noLimits: DateLimits = {
  minDate: new Date(2000, 0, 1),
  maxDate: new Date(2050, 0, 1),
  disabledDays: [],
};
/**
 * Takes the month from 1 to 12. The date passed on is the 15th at 13:00, so the function has to
 * find the start of the month by itself.
 */
const draw = (year: number, month: number, limits: Partial<DateLimits> = {}) =>
  getDaysOfMonth(new Date(year, month - 1, 15, 13), { ...noLimits, ...limits });
const numbers = (days: ReturnType<typeof draw>) => days.map(({ number }) => number).join(' ');

describe('the grid holds whole weeks from Sunday', () => {
  test.each([
    ['a month of exactly four weeks', 2015, 2, '', ''],
    ['days before and after', 2024, 5, '28 29 30', '1'],
    ['a Sunday first, a Monday last', 2024, 9, '', '1 2 3 4 5'],
    ['a Saturday last', 2024, 8, '28 29 30 31', ''],
    ['January, after a December', 2025, 1, '29 30 31', '1'],
  ])('%s', (_, year, month, before, after) => {
    const days = draw(year, month);
    expect(days.length % 7).toBe(0);
    expect(numbers(days.filter(day => day.isPreviousMonth))).toBe(before);
    expect(numbers(days.filter(day => day.isNextMonth))).toBe(after);
    const own = days.filter(day => day.isThisMonth);
    // Compares full dates, which also proves that each day is a local midnight and none is skipped
    // or repeated.
    expect(own.map(({ date }) => date)).toEqual(own.map((_, index) => new Date(year, month - 1, index + 1)));
  });
});

// Limits count by day: a minimum of 23:59 on the 10th still allows the 10th. "3/8" closes nothing,
// since days are compared as "03/08". The grid of August 2024 begins on 28 July, so a maximum of
// 27 July leaves no day at all.
describe('the days that can be tapped', () => {
  test.each([
    [
      'from one day to another, whatever the hour',
      { minDate: new Date(2024, 7, 10, 23, 59), maxDate: new Date(2024, 7, 12, 0, 1) },
      '10 11 12',
    ],
    [
      'except those closed in every year',
      { minDate: new Date(2024, 7, 1), maxDate: new Date(2024, 7, 4), disabledDays: ['02/08', '3/8'] },
      '1 3 4',
    ],
    ['none of a month outside', { maxDate: new Date(2024, 6, 27) }, ''],
  ])('%s', (_, limits, expected) => {
    expect(numbers(draw(2024, 8, limits).filter(day => !day.disabled))).toBe(expected);
  });
});
