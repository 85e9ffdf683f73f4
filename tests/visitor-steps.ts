import type { Page } from '@playwright/test';
import { expect, type MockServer } from './app';

/** The visitor of whom the demo condominium knows everything. */
export const wagner = ({ data }: MockServer) =>
  data.contacts.find(({ firstName }) => firstName === 'Wagner')!;

/** What is known of somebody, whenever and by whomever it was saved. */
export const known = (contact: object) => ({
  ...(structuredClone(contact) as { phones: string[]; ids: object[] }),
  updatedAt: '',
  updatedBy: '',
});

/** The day so many days from now, as a date field holds it. */
export const dayIn = (days: number) => new Date(Date.now() + days * 86_400_000).toLocaleDateString('sv-SE');

export const rulesOf = ({ data }: MockServer) =>
  (data.condos[0]!['generalParams'] as { accessLiberation: Record<string, unknown> }).accessLiberation;

export const toast = (page: Page, text: string) =>
  expect(page.locator('ion-toast', { hasText: text }).last()).toBeVisible();

/** The queries of the lists that were asked for. */
export const asked = ({ requests }: MockServer, path: RegExp) =>
  requests.filter(request => request.method === 'GET' && path.test(request.path)).map(({ query }) => query);

/** Turns the wheels of a date or time field: "2025-05-15", "2025-05-15T09:30". */
export async function pickOnWheels(page: Page, value: string) {
  const wheels = page.locator('ion-datetime.datetime-ready');
  // In one go: wheels that are still coming to rest from their opening would turn back in between.
  await wheels.getByText('Selecionar').evaluate((button: HTMLElement, picked) => {
    Object.assign(button.closest('ion-datetime')!, { value: picked });
    button.click();
  }, value);
  await expect(wheels).toHaveCount(0);
}
