import type { Page } from '@playwright/test';

/** The open signature pad. */
export const padOf = (page: Page) => page.getByRole('img', { name: 'Assinatura', exact: true });

/** Draws a line on the open signature pad. */
export async function sign(page: Page) {
  const { x, y, width, height } = (await padOf(page).boundingBox())!;
  await page.mouse.move(x + width / 4, y + height / 2);
  await page.mouse.down();
  await page.mouse.move(x + width / 2, y + height / 4, { steps: 5 });
  await page.mouse.move(x + (3 * width) / 4, y + height / 2, { steps: 5 });
  await page.mouse.up();
}
