import type { Page } from '@playwright/test';
import { expect, type MockServer } from './app';

/** The demo condominium's visitor whose record is complete. */
export const wagner = ({ data }: MockServer) =>
  data.contacts.find(({ firstName }) => firstName === 'Wagner')!;

/** A copy of a contact to compare later, without the members that tell when and by whom it was saved. */
export const savedData = (contact: object) => ({
  ...(structuredClone(contact) as { phones: string[]; ids: object[] }),
  updatedAt: '',
  updatedBy: '',
});

/** The date of a day from now, "YYYY-MM-DD". */
export const dayIn = (days: number) => new Date(Date.now() + days * 86_400_000).toLocaleDateString('sv-SE');

/** The demo condominium's rules for visitors. */
export const rulesOf = ({ data }: MockServer) =>
  (data.condos[0]!['generalParams'] as { accessLiberation: Record<string, unknown> }).accessLiberation;

export const expectToast = (page: Page, text: string) =>
  expect(page.locator('ion-toast', { hasText: text }).last()).toBeVisible();

/** The queries of all GET requests to the paths that match. */
export const queriesTo = ({ requests }: MockServer, path: RegExp) =>
  requests.filter(request => request.method === 'GET' && path.test(request.path)).map(({ query }) => query);

/** Selects a value in the open date or time picker: "2025-05-15", "2025-05-15T09:30". */
export async function pickOnWheels(page: Page, value: string) {
  const picker = page.locator('ion-datetime.datetime-ready');
  // Both in one step: while the picker still scrolls to its first value, it would undo the change in between.
  await picker.getByText('Selecionar').evaluate((button: HTMLElement, picked) => {
    Object.assign(button.closest('ion-datetime')!, { value: picked });
    button.click();
  }, value);
  await expect(picker).toHaveCount(0);
}
