import type { Locator, Page } from '@playwright/test';
import { expect, type MockServer } from './app';

export { expectAccessible } from './accessible';

/** What people do on nearly every screen, for the journeys of the app's tests. */
export const field = (on: Page | Locator, name: string | RegExp) =>
  on.getByRole('textbox', { name, exact: true });
export const tap = (on: Page | Locator, name: string) =>
  on.getByRole('button', { name, exact: true }).click();

/** Closes the alert that has the button, the last one may still be fading, and gives what it said. */
export async function readAlert(page: Page, button = 'Ok') {
  const closing = page.getByRole('button', { name: button, exact: true });
  const alert = page.getByRole('alertdialog').filter({ has: closing });
  const text = await alert.innerText();
  await tap(alert, button);
  await expect(alert).toBeHidden();
  return text;
}

/** The card on show that holds a text. */
export const card = (page: Page, text: string) => page.locator('item-card:visible').filter({ hasText: text });

/** The row on show that holds a text. */
export const row = (page: Page, text: string) => page.locator('item-row:visible').filter({ hasText: text });

/** Of the page on top. */
export const title = (page: Page) => page.getByRole('heading', { level: 1 }).last();

/** Takes one option of a `select-field`. */
export async function select(page: Page, label: string | RegExp, option: string | RegExp, yes?: string) {
  const dialog = page.getByRole('alertdialog').filter({ has: page.getByRole('radio') });
  await page.locator('ion-select').filter({ hasText: label }).click();
  await dialog.getByRole('radio', { name: option, exact: true }).click();
  await dialog.getByRole('button', { name: yes ?? /^(Ok|Selecionar)$/ }).click();
  await expect(dialog).toBeHidden();
}

/**
 * Turns a wheel of the open date picker, and takes what it shows then. A tap on the option would not do: on a busy machine
 * the wheel comes to rest from its opening before it has begun to move, and so undoes the tap.
 */
export async function turnWheel(page: Page, to: string | RegExp) {
  const option = page.locator('.datetime-ready ion-picker-column-option', { hasText: to });
  await expect(option).toBeVisible();
  await option.evaluate(async option => {
    // A wheel listens from the second frame in which it is seen.
    for (let frame = 0; frame < 3; frame++) await new Promise(requestAnimationFrame);
    option.scrollIntoView({ block: 'center' });
  });
  const value = await option.evaluate((option: HTMLOptionElement) => option.value);
  await expect(option.locator('..')).toHaveJSProperty('value', value);
  await tap(page, 'Selecionar');
}

/** Takes an entry of a row's or card's options; the sheet has gone afterwards. */
export async function takeOption(of: Locator, entry: string) {
  const page = of.page();
  // The entry may open another sheet.
  const sheet = page
    .locator('ion-action-sheet')
    .filter({ has: page.getByRole('button', { name: entry, exact: true, includeHidden: true }) });
  await tap(of, 'Opções');
  await tap(sheet, entry);
  await expect(sheet).toHaveCount(0);
}

/**
 * Types a word as an Android keyboard does, which composes it and writes it anew after each key. It is still being composed
 * afterwards, until the person leaves the box.
 */
export async function compose(page: Page, word: string) {
  const keyboard = await page.context().newCDPSession(page);
  for (let end = 1; end <= word.length; end++)
    await keyboard.send('Input.imeSetComposition', {
      text: word.slice(0, end),
      selectionStart: end,
      selectionEnd: end,
    });
}

/** A finger draws the list down from its start, and lets go. */
export async function pullDown(page: Page) {
  const finger = await page.context().newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', y?: number) =>
    finger.send('Input.dispatchTouchEvent', { type, touchPoints: y === undefined ? [] : [{ x: 195, y }] });
  await expect(page.locator('.refresher-active')).toHaveCount(0);
  await touch('touchStart', 200);
  for (let y = 220; y <= 500; y += 20) await touch('touchMove', y);
  await touch('touchEnd');
}

/** A finger stays on it: by the page's own clock, so that it is long enough on a busy machine too. */
export async function longPress(on: Locator) {
  await on.hover();
  await on.page().mouse.down();
  await on.page().evaluate(() => new Promise(held => setTimeout(held, 600)));
  await on.page().mouse.up();
}

/** For a page that no screen opens yet: before the app starts, it changes places with another one in the table. */
export async function swapPages(page: Page, one: string, other: string) {
  await page.route('**/*.js', async route => {
    const response = await route.fetch();
    const rows = new RegExp(`\\b(${one}|${other}):\\{`, 'g');
    const body = (await response.text()).replace(rows, (_, name) => `${name === one ? other : one}:{`);
    await route.fulfill({ response, body });
  });
}

/** The app goes to the background, or comes back. */
export const putAway = (page: Page, hidden: boolean) =>
  page.evaluate(value => {
    Object.defineProperty(document, 'hidden', { value, configurable: true });
    document.dispatchEvent(new Event('visibilitychange'));
  }, hidden);

/** What a notification of the service brings along, tapped on the phone's list or shown while the app is open. */
export const tapPush = (page: Page, data: object) =>
  page.evaluate(
    data => dispatchEvent(new CustomEvent('lotmira:push', { detail: { data, tapped: true } })),
    data,
  );

/** The bodies that the service received at a path: `sent(service, 'PUT', /^users\/me/)`. */
export const sent = (server: MockServer, method: string, path: RegExp) =>
  server.requests
    .filter(request => request.method === method && path.test(request.path))
    .map(({ body }) => body);

/** What the service was asked to change in the demo condominium: method, path below the condominium's, body. */
export const changes = ({ requests, data }: MockServer) =>
  requests
    .filter(({ method, path }) => method !== 'GET' && path.startsWith('condos/'))
    .map(({ method, path, body }) => [method, path.replace(`condos/${data.condos[0]!._id}/`, ''), body]);

/** A unit of the demo condominium, by its name. */
export const unitNamed = ({ data }: MockServer, name: string) =>
  data.residences.find(({ identification }) => identification === name)!;

/** A demo person, by the first part of the e-mail. */
export const personOf = ({ data }: MockServer, name: string) =>
  data.users.find(({ email }) => email === `${name}@lotmira.test`)!;

/** From the phone's files, unless the camera is to take it. */
export async function attach(
  page: Page,
  file: Parameters<typeof page.setInputFiles>[1],
  source = 'Do arquivo',
  opener = 'Adicionar arquivo',
) {
  await tap(page, opener);
  const chooser = page.waitForEvent('filechooser');
  await tap(page, source);
  await (await chooser).setFiles(file);
}

/** The part of a page under a heading; not a larger one around it. */
export const section = (page: Page, heading: string) =>
  page.getByRole('heading', { name: heading, exact: true }).locator('xpath=ancestor::page-section[1]');

/** Holds back the next request that fits, until the function that it gives is called. */
export async function hold(page: Page, address: RegExp) {
  let release!: () => void;
  const held = new Promise<void>(resolve => (release = resolve));
  await page.route(address, route => held.then(() => route.continue()), { times: 1 });
  return release;
}

/** A notification that is pushed while the app is open. */
export const receivePush = (page: Page, data: object) =>
  page.evaluate(data => dispatchEvent(new CustomEvent('lotmira:push', { detail: { data } })), data);
