import type { Locator, Page } from '@playwright/test';
import { expect, test } from './app';
import { installCamera } from './camera';
import { enter, leave, pageTiles } from './dashboard-walk';
import { field } from './steps';

test.use({ client: 'lotmira', actionTimeout: 15_000 });

/** Gathers what goes wrong unseen; `quiet` waits until the service has answered everything. */
function watch(page: Page) {
  const errors: string[] = [];
  const waiting = new Set<unknown>();
  page.on('pageerror', error => errors.push(error.message));
  page.on('console', message => {
    if (message.type() === 'error') errors.push(`${message.text()} ${message.location().url}`);
  });
  page.on('request', request => request.url().includes('/api/') && waiting.add(request));
  page.on('requestfinished', request => waiting.delete(request));
  page.on('requestfailed', request => waiting.delete(request));
  return { errors, quiet: () => expect.poll(() => waiting.size, { intervals: [20] }).toBe(0) };
}

/** What a manager who lives elsewhere is told on the residents' pages. */
const WITHOUT_A_UNIT = [
  'Criar ocorrência: Unidade não encontrada',
  'Criar ocorrência: Unidade não encontrada(o)',
  'Encomendas: Você ainda não recebeu encomendas',
  'Liberação de visitantes: Residência não encontrada',
  'Minhas Unidades: Você ainda não possui um(a) unidade',
  'Reservas: Residência não encontrada',
];

const PEOPLE = [
  { who: 'helena', isStaff: true, searches: true, lacks: [] },
  { who: 'rogerio', isStaff: true, searches: true, lacks: WITHOUT_A_UNIT },
  { who: 'renata', isStaff: true, searches: true, lacks: WITHOUT_A_UNIT },
  { who: 'marcos', isStaff: false, searches: true, lacks: [] },
  { who: 'julia', isStaff: false, searches: true, lacks: [] },
  { who: 'severino', isStaff: true, searches: false, lacks: [] },
  { who: 'adilson', isStaff: true, searches: false, lacks: [] },
];

for (const { who, isStaff, searches, lacks } of PEOPLE) {
  test(`every tile, and all that the search finds, gives ${who} content and a way back`, async ({
    app,
    page,
  }) => {
    test.setTimeout(240_000);
    const { errors, quiet } = watch(page);
    const faults = new Set<string>();
    async function visit(entry: Locator) {
      const name = (await entry.innerText()).replace(/^\d+\s+/, '').trim();
      await test.step(name, async () => {
        const opened = await enter(page, entry);
        // Whoever doesn't answer for the gate is led on to the own conversation.
        if (name === 'Mensagens à portaria' && !isStaff) await page.locator('writing-box').waitFor();
        // A page is blank for the frame before its load begins.
        await expect.poll(() => opened.evaluate(faultsOf), { intervals: [20] }).not.toContain('blank');
        await quiet();
        for (const fault of [...(await opened.evaluate(faultsOf)), ...errors.splice(0)])
          faults.add(`${name}: ${fault}`);
        await leave(page);
      });
    }

    await installCamera(page);
    await app.open({ as: `${who}@lotmira.test` });
    for (const tile of await pageTiles(page)) await visit(tile);

    const search = field(page, 'Acesso rápido');
    await expect(search).toHaveCount(+searches);
    if (searches) {
      // A space finds everything.
      await search.fill(' ');
      const found = page.locator('global-search .found > button');
      await expect(found.first()).toBeVisible();
      for (const entry of await found.all()) {
        await search.fill(' ');
        await visit(entry);
      }
    }
    expect([...faults].sort()).toEqual(lacks);
  });
}

/** What keeps a page from being of use. */
function faultsOf(opened: HTMLElement): string[] {
  const firstLine = ({ innerText }: HTMLElement) => innerText.trim().split('\n')[0];
  if (opened.matches('ion-alert')) return [firstLine(opened)];
  const content = opened.querySelector<HTMLElement>('ion-content')!;
  const missing = [
    ...opened.querySelectorAll<HTMLElement>('state-row.failed, state-row:not(.slim, .busy)'),
    ...document.querySelectorAll<HTMLElement>('ion-toast'),
  ];
  // What a template prints of a value that it did not expect.
  const raw = opened.innerText.match(/\b(undefined|null|NaN|Invalid Date)\b|\[object /g) ?? [];
  return [
    ...missing.map(part => (part as { message?: string }).message ?? firstLine(part)),
    ...raw,
    ...(content.innerText.trim() ? [] : ['blank']),
  ];
}
