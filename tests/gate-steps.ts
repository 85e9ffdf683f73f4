import type { Page } from '@playwright/test';
import type { Occurrence } from '../mock-server/records.ts';
import { expect, type Service } from './app';
import { personOf, receivePush, tap, unitNamed } from './steps';

export const OCCURRENCES = 'condos/:condo/occurrences';

/** What the gatekeeper has posted to a unit: a parcel, unless told. */
export const post = (service: Service, title: string, fields: Partial<Occurrence> = {}, unit = '204C') =>
  service.add('occurrences', {
    type: 'GATE',
    subType: 'DELIVERY',
    title,
    description: 'Chegou.',
    condo: service.data.condos[0]!._id,
    viewers: { users: [], residences: [unitNamed(service, unit)._id] },
    createdBy: personOf(service, 'severino')._id,
    ...fields,
  });

/** An unread notification about it. */
export const tell = (service: Service, name: string, { _id, condo }: Occurrence, type = 'OCCURRENCE-NEW') =>
  service.add('notifications', { type, condo, occurrence: _id, user: personOf(service, name)._id });

/** The same, pushed while the app is open. */
export const push = (page: Page, notification: object, occurrence: Occurrence) =>
  receivePush(page, {
    ...notification,
    occurrence,
  });

/** In the open picker. */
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
