import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { monthRange, stepMonth, thisMonth } from './months';

beforeEach(() => vi.stubEnv('TZ', 'America/Sao_Paulo'));
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllEnvs();
});

test.each([
  [-1, '2024-02'],
  [1, '2024-04'],
  [-3, '2023-12'],
])('%i months from the last evening of March is %s', (steps, month) => {
  vi.useFakeTimers({ now: new Date('2024-04-01T02:30:00Z') });
  expect(stepMonth(thisMonth(), steps)).toBe(month);
});

test.each([
  ['2024-03', '2024-03-01T03:00:00.000Z', '2024-04-01T02:59:59.999Z'],
  ['2024-02', '2024-02-01T03:00:00.000Z', '2024-03-01T02:59:59.999Z'],
  // Summer time began in between.
  ['2018-11', '2018-11-01T03:00:00.000Z', '2018-12-01T01:59:59.999Z'],
])('%s runs from %s to %s', (month, $gte, $lte) => {
  expect(monthRange(month)).toEqual({ $gte, $lte });
});
