/*
 * Checks the rules behind the maintenance pages without rendering any: turning an action into a
 * form draft and back, choosing the actions of a day and their urgency, and building the query for
 * tickets. The clock and the time zone are fixed before each test, and the expected dates depend
 * on both. Small helpers fill in the fields that a case doesn't care about.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { MaintenanceAction } from '../../models/maintenance';
import { Residence } from '../../models/residence';
import { type ActionDraft, actionDraft, actionFromDraft } from './action-draft';
import { isDueOn, urgencyOf } from './due';
import { MaintenanceTicket } from './ticket';
import { initialFilter, STATUSES, ticketQuery } from './ticket-query';

const HOUR = 3_600_000;
const DAY = 24 * HOUR;

// Late in the evening, when the next day has begun in UTC.
beforeEach(() => {
  // 22:37 on 10 May in this zone is 01:37 UTC on 11 May. Code that took the day from UTC would be
  // a day ahead, and the tests would show it.
  vi.stubEnv('TZ', 'America/Sao_Paulo');
  vi.setSystemTime(new Date('2024-05-10T22:37-03:00'));
});
afterEach(() => vi.useRealTimers());

describe("an action's form", () => {
  // Follows the path of the edit page: action to draft, changes over the draft, then back to a
  // request body. The stored action belongs to the plan "own" while "plan" is passed in, so a test
  // can tell which of them ends up in the body.
  const saved = (changes: Partial<ActionDraft>, stored?: object) => {
    const action = stored && new MaintenanceAction({ _id: 'a', maintenancePlan: { _id: 'own' }, ...stored });
    return actionFromDraft({ ...actionDraft(action), ...changes }, 'plan', action).createBackObject();
  };
  // The current time cut down to the full hour: 22:37 becomes 22:00 local time, which is 01:00 UTC
  // on the next day.
  const dtstart = '2024-05-11T01:00:00.000Z';

  test('without changes it plans an execution every month from the current hour on', () => {
    // The strict comparison also fails on keys that are present but undefined, so it proves that
    // an empty cost and unset limits are left out.
    expect(saved({ name: 'Bombas', description: 'Testar' })).toStrictEqual({
      name: 'Bombas',
      description: 'Testar',
      obs: '',
      frequency: 0,
      maintenancePlan: 'plan',
      checklistItems: [],
      rrule: { freq: 1, interval: 1, dtstart },
    });
  });

  // Each case names the changed draft fields and how the rule then differs from the default.
  // Limits come back in the order of the options, so months [12, 3] become [3, 12]. Hours count
  // only with frequency 4 and are stored in UTC: 8 becomes 11, and 22 becomes 25, which is 1 on
  // the next day. An interval of 2.7 is cut to 2.
  test.each<[Partial<ActionDraft>, object]>([
    [{ byweekday: [], bymonth: [] }, {}],
    [
      { byweekday: [4, 0], bymonth: [12, 3] },
      { byweekday: [0, 4], bymonth: [3, 12] },
    ],
    [{ freq: 3, byhour: [8] }, { freq: 3 }],
    [{ freq: 4 }, { freq: 4 }],
    [
      { freq: 4, byhour: [8, 22] },
      { freq: 4, byhour: [11, 1] },
    ],
    [
      { freq: 0, interval: 2.7 },
      { freq: 0, interval: 2 },
    ],
    [{ interval: null }, { interval: undefined }],
    [{ dtstart: '2024-06-01T23:45' }, { dtstart: '2024-06-02T02:45:00.000Z' }],
  ])('%j gives the rule %j', (changes, rule) => {
    // toEqual treats an undefined key like a missing one. The case with an emptied interval relies
    // on this, as its undefined replaces the default 1.
    expect(saved(changes)['rrule']).toEqual({ freq: 1, interval: 1, dtstart, ...rule });
  });

  // A period takes the largest unit that divides it evenly, so 14 days are 2 weeks, but 36 hours
  // stay hours. The long values are a mean year of 365.2425 days and two twelfths of it. That is
  // why 365 days stay days and don't become a year.
  test.each([
    [14 * DAY, 2, 2],
    [36 * HOUR, 4, 36],
    [365 * DAY, 3, 365],
    [31_556_952_000, 0, 1],
    [2 * 2_629_746_000, 1, 2],
    [0, 4, 0],
  ])('an old period of %i ms becomes the frequency %i with the interval %i', (frequency, freq, interval) => {
    expect(actionDraft(new MaintenanceAction({ frequency }))).toMatchObject({ freq, interval, dtstart: '' });
  });

  test('an edit keeps what the form does not show, and clears the emptied fields', () => {
    const rrule = { freq: 0, interval: 1, dtstart: '2024-01-01T12:00:00.000Z', bymonth: [1], count: 5 };
    const kept = { rrule, frequency: DAY, referenceCheckedAt: '2024-01-01T12:00:00.000Z' };
    const stored = { ...kept, value: 10.5, obs: 'Cuidado' };
    // The action keeps its own plan, although the form was given another one.
    expect(saved({}, stored)).toMatchObject({ ...stored, maintenancePlan: 'own' });
    // An emptied note is sent as an empty string, whereas an emptied cost, below, is missing from
    // the body.
    expect(saved({ obs: '' }, stored)).toMatchObject({ ...kept, obs: '' });
    // Changing the frequency makes a new rule, and the old count is not carried over.
    expect(saved({ freq: 2 }, stored)['rrule']).not.toHaveProperty('count');
    expect(saved({ value: null }, stored)).not.toHaveProperty('value');
  });

  // Weekday 9 and the object are dropped and 2 remains. A month limit that isn't a list counts as
  // no limit, which the form shows as all twelve selected.
  test('an unknown rule is shown as far as possible, and its frequency has to be selected', () => {
    const rrule = { freq: 6, dtstart: 'soon', byweekday: [2, 9, { weekday: 1 }], bymonth: 'all' };
    const draft = actionDraft(new MaintenanceAction({ rrule }));
    expect(draft).toMatchObject({ freq: null, interval: 1, dtstart: '', byweekday: [2] });
    expect(draft.bymonth).toHaveLength(12);
  });
});

describe('the actions of a day', () => {
  // Appends the offset of the fixed zone, but leaves an empty string empty, so that the action has
  // no due date.
  const due = (at: string, checkedAt?: string) =>
    new MaintenanceAction({ rrule: { freq: 1 }, nextExecution: at && `${at}-03:00`, checkedAt });

  // Today is the 10th. An action due on the 7th appears on the 7th and today, but not on the days
  // between. One due at 23:59 today stays on the 10th, though it is already the 11th in UTC.
  test.each([
    ['2024-05-12T00:00', '12'],
    ['2024-05-10T23:59', '10'],
    ['2024-05-07T09:00', '07 10'],
    ['', ''],
  ])('an action due at "%s" is listed on the days "%s"', (at, days) => {
    const week = ['07', '08', '09', '10', '11', '12'];
    expect(week.filter(day => isDueOn(due(at), `2024-05-${day}`)).join(' ')).toBe(days);
  });

  // Days left are counted in fractions from 22:37 on the 10th. At 22:00 on the 17th about 6.97 are
  // left, which is soon, and at 23:00 about 7.02, which is later. The second case has more than a
  // week left, but was never carried out.
  test.each([
    ['2024-05-10T22:00', '2024-01-01', 'urgent'],
    ['2024-05-18T23:00', undefined, 'urgent'],
    ['2024-05-17T22:00', '2024-01-01', 'soon'],
    ['2024-05-17T23:00', '2024-01-01', 'later'],
  ])('an action due at %s and last carried out at %s is %s', (at, checkedAt, urgency) => {
    expect(urgencyOf(due(at, checkedAt))).toBe(urgency);
  });
});

describe('tickets', () => {
  const initial = initialFilter('2024-05-10');
  // Local midnight of 1 January up to the last millisecond of 10 May, written in UTC and so
  // shifted by three hours.
  const period = [
    { createdAt: { $gte: new Date('2024-01-01T03:00:00.000Z') } },
    { createdAt: { $lte: new Date('2024-05-11T02:59:59.999Z') } },
  ];

  test('the initial filter, or one with every status, queries only this year', () => {
    expect(ticketQuery()['$and']).toBeUndefined();
    expect(ticketQuery(initial)['$and']).toEqual(period);
    // Selecting every status is the same as not limiting it, so no status condition is added.
    expect(ticketQuery({ ...initial, statuses: STATUSES.selectionFor() })['$and']).toEqual(period);
  });

  test('a complete filter has a condition for each field, and searches the text as typed', () => {
    // The bracket has to be escaped: an unclosed one would make the pattern invalid.
    const containsText = { $regex: 'vaga \\(12', $options: 'i' };
    const unit = new Residence('u');
    const filter = { ...initial, text: 'vaga (12', protocol: '#7', statuses: ['DONE'], type: 'ROOF', unit };
    expect(ticketQuery(filter)['$and']).toEqual([
      ...period,
      { $or: [{ title: containsText }, { description: containsText }] },
      { status: { $in: ['DONE'] } },
      { type: 'ROOF' },
      { residence: 'u' },
      { protocolSequence: '#7' },
    ]);
  });

  // "constructor" is a property that plain objects inherit, so a careless label lookup would find
  // a function there instead of nothing.
  test('a ticket with unknown values and no author is pending, without a type or a unit', () => {
    const ticket = new MaintenanceTicket({
      status: 'LOST',
      type: 'constructor',
      residence: '',
      createdBy: null,
    });
    expect([ticket.status.text, ticket.typeLabel, ticket.createdBy]).toEqual(['Pendente', '', null]);
    expect(ticket.createBackObject()).toMatchObject({ files: [], residence: null });
  });
});
