import type { Page } from '@playwright/test';
import type { Occurrence } from '../mock-server/records.ts';
import { expect, type MockServer } from './app';
import { personOf, receivePush, tap, unitNamed } from './steps';

export const OCCURRENCES = 'condos/:condo/occurrences';

/** Adds a gate occurrence from the gatekeeper to a unit; a delivery by default. */
export const addGateOccurrence = (
  server: MockServer,
  title: string,
  fields: Partial<Occurrence> = {},
  unit = '204C',
) =>
  server.add('occurrences', {
    type: 'GATE',
    subType: 'DELIVERY',
    title,
    description: 'Chegou.',
    condo: server.data.condos[0]!._id,
    viewers: { users: [], residences: [unitNamed(server, unit)._id] },
    createdBy: personOf(server, 'severino')._id,
    ...fields,
  });

/** Adds an unread notification about an occurrence for a demo person. */
export const addNotification = (
  server: MockServer,
  name: string,
  { _id, condo }: Occurrence,
  type = 'OCCURRENCE-NEW',
) => server.add('notifications', { type, condo, occurrence: _id, user: personOf(server, name)._id });

/** Pushes a notification about an occurrence while the app is open. */
export const pushNotification = (page: Page, notification: object, occurrence: Occurrence) =>
  receivePush(page, { ...notification, occurrence });

/** Chooses units in the open picker. */
export async function pickUnits(page: Page, ...names: string[]) {
  const picker = page.locator('residence-picker-modal');
  for (const name of names) {
    await picker.getByRole('searchbox').fill(name);
    await picker.getByRole('searchbox').press('Enter');
    await picker.locator('item-row', { hasText: name }).click();
  }
  await tap(picker, 'Selecionar');
  await expect(picker).toBeHidden();
}
