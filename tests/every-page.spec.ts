/*
 * Opens the dashboard tiles and quick search results as several users, and collects whatever looks
 * broken on the way. Two sources feed the collection: watch listens to the browser's errors and
 * open requests, and faultsOf reads messages and blank or unreadable content from an opened page.
 * visit joins both under the entry's name and closes the page before the next entry. A finding
 * doesn't end the walk; the collected set is compared with the user's expected list at the end.
 */
import type { Locator, Page } from '@playwright/test';
import { expect, test } from './app';
import { installCamera } from './camera';
import { closeAll, openEntry, pageTiles } from './dashboard-walk';
import { field } from './steps';

test.use({ client: 'lotmira', actionTimeout: 15_000 });

/** Collects errors that the screen doesn't show. `idle` waits until the service has answered all requests. */
function watch(page: Page) {
  const errors: string[] = [];
  const pending = new Set<unknown>();
  page.on('pageerror', error => errors.push(error.message));
  page.on('console', message => {
    if (message.type() === 'error') errors.push(`${message.text()} ${message.location().url}`);
  });
  // The set holds the request objects, not their addresses, so two requests for the same address
  // count separately. A failed request has to leave the set as well, or idle would wait for it
  // until the poll times out.
  page.on('request', request => request.url().includes('/api/') && pending.add(request));
  page.on('requestfinished', request => pending.delete(request));
  page.on('requestfailed', request => pending.delete(request));
  return { errors, idle: () => expect.poll(() => pending.size, { intervals: [20] }).toBe(0) };
}

/** What the residents' pages tell a manager who has no unit. */
const WITHOUT_UNIT = [
  'Criar ocorrência: Unidade não encontrada',
  'Criar ocorrência: Unidade não encontrada(o)',
  'Encomendas: Você ainda não recebeu encomendas',
  'Liberação de visitantes: Residência não encontrada',
  'Minhas Unidades: Você ainda não possui um(a) unidade',
  'Reservas: Residência não encontrada',
];

const PEOPLE = [
  { name: 'helena', isStaff: true, hasSearch: true, expected: [] },
  { name: 'rogerio', isStaff: true, hasSearch: true, expected: WITHOUT_UNIT },
  { name: 'renata', isStaff: true, hasSearch: true, expected: WITHOUT_UNIT },
  { name: 'marcos', isStaff: false, hasSearch: true, expected: [] },
  { name: 'julia', isStaff: false, hasSearch: true, expected: [] },
  { name: 'severino', isStaff: true, hasSearch: false, expected: [] },
  { name: 'adilson', isStaff: true, hasSearch: false, expected: [] },
];

for (const { name: user, isStaff, hasSearch, expected } of PEOPLE) {
  test(`each tile and each search result opens a page with content for ${user}, which can be closed again`, async ({
    app,
    page,
  }) => {
    test.setTimeout(240_000);
    const { errors, idle } = watch(page);
    const faults = new Set<string>();
    async function visit(entry: Locator) {
      // A leading number is cut off, so "3 Encomendas" is reported as "Encomendas" and a changing
      // count can't alter the text that is compared.
      const name = (await entry.innerText()).replace(/^\d+\s+/, '').trim();
      await test.step(name, async () => {
        const opened = await openEntry(page, entry);
        // A resident with one unit is taken straight to its chat room.
        if (name === 'Mensagens à portaria' && !isStaff) await page.locator('writing-box').waitFor();
        // A page is blank for the frame before its load begins.
        await expect.poll(() => opened.evaluate(faultsOf), { intervals: [20] }).not.toContain('blank');
        await idle();
        // The page is read again once the service is idle, because a late answer can bring a new
        // message. splice empties the shared array, so an error is reported for the entry where it
        // came up and not for the next one too.
        for (const fault of [...(await opened.evaluate(faultsOf)), ...errors.splice(0)])
          faults.add(`${name}: ${fault}`);
        await closeAll(page);
      });
    }

    await installCamera(page);
    await app.open({ as: `${user}@lotmira.test` });
    for (const tile of await pageTiles(page)) await visit(tile);

    const search = field(page, 'Acesso rápido');
    await expect(search).toHaveCount(hasSearch ? 1 : 0);
    if (hasSearch) {
      const everything = ' ';
      await search.fill(everything);
      const found = page.locator('global-search .found > button');
      await expect(found.first()).toBeVisible();
      // all() counts the results now and finds them by position later, so the same search is
      // filled in again before a result is opened.
      for (const entry of await found.all()) {
        await search.fill(everything);
        await visit(entry);
      }
    }
    // The set is sorted here, so the expected lists must be written in that order too.
    expect([...faults].sort()).toEqual(expected);
  });
}

/** The messages, errors and unreadable values that a page shows, or 'blank' if it shows nothing. */
function faultsOf(opened: HTMLElement): string[] {
  // faultsOf runs inside the browser, where nothing else of this module can be reached, so its
  // helper is declared within it.
  const firstLine = ({ innerText }: HTMLElement) => innerText.trim().split('\n')[0];
  if (opened.matches('ion-alert')) return [firstLine(opened)];
  const content = opened.querySelector<HTMLElement>('ion-content')!;
  const messages = [
    ...opened.querySelectorAll<HTMLElement>('state-row.failed, state-row:not(.slim, .busy)'),
    ...document.querySelectorAll<HTMLElement>('ion-toast'),
  ];
  // A template prints these for values that it didn't expect.
  const unreadable = opened.innerText.match(/\b(undefined|null|NaN|Invalid Date)\b|\[object /g) ?? [];
  return [
    ...messages.map(part => (part as { message?: string }).message ?? firstLine(part)),
    ...unreadable,
    ...(content.innerText.trim() ? [] : ['blank']),
  ];
}
