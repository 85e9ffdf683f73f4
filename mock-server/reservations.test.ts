/*
 * Checks how the mock server answers booking requests, and that its seed data leaves a day free to
 * book. The booking tests go through `book`, which sends one request as a given person and reduces
 * the reply to a single word. Each of them starts with a new server and no reservations, so
 * bookings build on one another only within a test. The last test ignores that server and seeds a
 * store of its own under a faked date.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { seed } from './seed.ts';
import { type MockServer, startMockServer } from './server.ts';
import { createStore } from './store.ts';
import { requestAs } from './testing.ts';

let server: MockServer;
beforeEach(async () => {
  server = await startMockServer();
  // A booking already in the list could hold a period or count towards a limit.
  server.data.reservations.length = 0;
});
afterEach(() => server.close());

const unit = (name: string) => server.data.residences.find(({ identification }) => identification === name)!;

/** The first period of a Saturday in 2030, from a phone in São Paulo. Gives the status, or the refusal's code. */
async function book(person: string, unitName: string, areaName: string, day: string) {
  const area = server.data.reservationLocals.find(({ name }) => name === areaName)!;
  const { body } = await requestAs(server, `${person}@lotmira.test`)(
    `POST condos/${area.condo}/reservation-locals/${area._id}/reservations/`,
    {
      date: `2030-${day}T03:00:00.000Z`,
      period: area.periods.find(({ weekDay }) => weekDay === 6)?._id,
      residence: unit(unitName)._id,
    },
  );
  // A granted booking has a `status`; for a refusal, the code is what stands before the first
  // colon of `error`.
  return body['status'] ?? String(body['error']).split(':')[0];
}

test('a period goes to the first who asks, and is free again once cancelled', async () => {
  expect(await book('julia', '204C', 'Salão de Festas', '01-05')).toBe('PENDING');
  expect(server.data.reservations[0]).toMatchObject({ startDate: '2030-01-05T10:00:00.000Z', value: 250 });
  expect(await book('marcos', '502B', 'Salão de Festas', '01-05')).toBe('RESERVATION_ALREADY_EXISTS');
  // Set directly on the stored record: this tests what the status does to the period, not a route
  // that cancels.
  server.data.reservations[0]!.status = 'CANCELED';
  expect(await book('marcos', '502B', 'Salão de Festas', '01-05')).toBe('PENDING');
});

test('a unit is held to the limits of the area and of the condominium', async () => {
  const asks = (area: string, day: string) => book('julia', '204C', area, day);
  expect(await asks('Churrasqueira', '01-05')).toBe('APPROVED');
  expect(await asks('Churrasqueira', '01-12')).toBe('APPROVED');
  // The two January bookings block a third here even for June, whereas Salão de Festas, below, is
  // refused in January but granted in June.
  expect(await asks('Churrasqueira', '06-01')).toBe('RESERVATION_EXCEEDS_MAX_ACTIVE');
  expect(await asks('Salão de Festas', '01-19')).toBe('RESERVATION_EXCEEDS_MAX_QUOTA');
  expect(await asks('Salão de Festas', '06-01')).toBe('PENDING');
  expect(await asks('Quadra', '01-19')).toBe('APPROVED');
});

// 2030-01-06 is a Sunday while `book` sends a Saturday period, hence BAD_REQUEST.
test.each([
  ['julia', '502B', 'Quadra', '01-05', 'FORBIDDEN'],
  ['severino', '502B', 'Quadra', '01-05', 'APPROVED'],
  ['severino', '202A', 'Quadra', '01-05', 'RESERVATION_DEFAULTER_FORBIDDEN'],
  ['julia', '204C', 'Sauna', '01-05', 'RESERVATION_LOCAL_UNAVAILABLE'],
  ['julia', '204C', 'Quadra', '01-06', 'BAD_REQUEST'],
])('%s for %s in %s on %s: %s', async (person, unitName, area, day, answer) => {
  expect(await book(person, unitName, area, day)).toBe(answer);
});

test.each(['2026-12-26', '2026-12-29', '2027-01-29'])(
  'on %s, near the end of a month, the demo still has a day left for the hall',
  now => {
    vi.useFakeTimers({ now: new Date(`${now}T15:00:00Z`), toFake: ['Date'] });
    const store = createStore();
    seed(store);
    const hall = store.data.reservationLocals.find(({ name }) => name === 'Salão de Festas')!;
    const first = new Date(Date.now() + Number(hall.params.minTimeToReserve));
    // The seed and `first` needed the faked clock. It is restored before the expectations, so that
    // a failing one can't leave it faked.
    vi.useRealTimers();
    const day = first.toISOString().slice(0, 10);
    const booked = store.data.reservations.filter(({ reservationLocal }) => reservationLocal === hall._id);
    // Blocked days are compared day first: 2026-12-31 is looked up as "31/12".
    expect(hall.params.blockedDays).not.toContain(`${day.slice(8)}/${day.slice(5, 7)}`);
    expect(hall.periods.map(({ weekDay }) => weekDay)).toContain(first.getUTCDay());
    expect(booked.map(({ startDate }) => startDate.slice(0, 10))).not.toContain(day);
  },
);
