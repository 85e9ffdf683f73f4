/*
 * Checks how maintenance actions and their executions are read: the label of the interval, the
 * moment an action expires, the hours of a rule and the defaults of a checklist.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { MaintenanceAction, MaintenanceTask } from './maintenance';

const DAY = 86_400_000;

// Times without an offset, and the hours of a rule, are read in the local zone, so the zone is
// fixed at UTC-3.
beforeEach(() => vi.stubEnv('TZ', 'America/Sao_Paulo'));
// Undoes setSystemTime, so that a date set for one row doesn't reach the next test.
afterEach(() => vi.useRealTimers());

// A missing interval counts as 1, numbers may come as strings, and a freq of 6 has no label.
test.each([
  [{ rrule: { freq: 1, interval: 1 } }, '1 mês'],
  [{ rrule: { freq: 3, interval: 15 } }, '15 dias'],
  [{ rrule: { freq: 0 } }, '1 ano'],
  [{ rrule: { freq: '4', interval: '2' } }, '2 horas'],
  [{ rrule: { freq: 6, interval: 2 } }, ''],
  [{ frequency: 14 * DAY }, '14 dias'],
])('%j comes round every "%s"', (sent, label) => {
  expect(new MaintenanceAction(sent).frequencyLabel).toBe(label);
});

/**
 * One day after the check is 2 March at 10:00, so the action is still due at 23:00 and expires at
 * midnight.
 */
const daily = { checkedAt: '2024-03-01T10:00-03:00', frequency: DAY };

test.each([
  [{ rrule: { freq: 1 }, nextExecution: '2024-03-02T10:00-03:00' }, '2024-03-02T10:01', true],
  [{ rrule: { freq: 1 }, nextExecution: '2024-03-02T10:00-03:00' }, '2024-03-02T09:59', false],
  [{ rrule: { freq: 1 } }, '2024-03-02T10:01', false],
  [daily, '2024-03-02T23:00', false],
  [daily, '2024-03-03T00:00', true],
  [{ frequency: DAY, nextExecution: '2020-01-01' }, '2024-03-03T00:00', false],
])('%j at %s is expired: %s', (sent, now, expired) => {
  vi.setSystemTime(new Date(now));
  expect(new MaintenanceAction(sent).expired).toBe(expired);
});

test("a rule's hours are read on the device's clock and go back as they came, without its empty members", () => {
  const rrule = { freq: 4, byhour: [1, 11], byweekday: [], dtstart: '', count: null, until: '2030-01-01' };
  const action = new MaintenanceAction({ rrule });
  // 1:00 UTC is 22:00 of the day before at UTC-3, and 11:00 UTC is 8:00.
  expect(action.rrule?.byhour).toEqual([22, 8]);
  // toStrictEqual also fails on keys that hold undefined, so the empty members must be absent.
  expect(action.createBackObject()['rrule']).toStrictEqual({ freq: 4, byhour: [1, 11], until: '2030-01-01' });
  expect(new MaintenanceAction({ rrule: { byhour: 0 } }).rrule?.byhour).toEqual([21]);
});

test('an execution without a checklist does not conform, and an item without a status is amiss', () => {
  expect(new MaintenanceTask({}).checklist).toEqual({ items: [], status: 'NOT_CONFORMITY' });
  // The null entry is dropped instead of becoming an empty item.
  expect(new MaintenanceTask({ checklist: { items: [{ item: 'Filtro' }, null] } }).checklist.items).toEqual([
    { item: 'Filtro', status: false, obs: '' },
  ]);
});
