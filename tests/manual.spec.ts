/*
 * Checks the user manual in the browser, where articles are reached through categories or the
 * search, and compares its picture files on disk with the articles. Requests are intercepted
 * before the app opens, either to hold the pictures back or to alter a script on its way to the
 * page. The search test controls the page's clock, so that it can look at the state before a
 * delayed search runs.
 */
import type { Page } from '@playwright/test';
import { readdirSync, statSync } from 'node:fs';
import { articles } from '../scripts/manual/articles';
import { pictureAt, picturesOf } from '../src/pages/manual/article';
import { expect, test } from './app';
import { expectAccessible, personOf, tap } from './steps';

const as = 'julia@lotmira.test';
/**
 * Open and closed categories both have this attribute, so all are found; `openCategory` asks for
 * the value true.
 */
const categories = (page: Page) => page.locator('faq-page [aria-expanded]');
const openCategory = (page: Page) => page.getByRole('button', { expanded: true });
const rows = (page: Page) => page.locator('faq-page item-row');

test('an article is found by its category, and only its own pictures are loaded', async ({ app, page }) => {
  const requestedPictures: string[] = [];
  // Every picture request waits for this promise. Once resolved it stays so, and later requests
  // pass at once.
  const release = Promise.withResolvers<void>();
  await page.route('**/assets/manual/*', async route => {
    requestedPictures.push(route.request().url().split('/').at(-1)!);
    await release.promise;
    await route.continue();
  });
  await app.open({ as, at: 'about' });
  await tap(page, 'Manual de uso');
  await expect(categories(page)).toHaveText(
    'Geral Unidades Ocorrências Reservas Documentos Classificados Financeiro'.split(' '),
  );
  await tap(page, 'Geral');
  // `Geral` is open at first, so the tap has closed it. Further down, opening `Ocorrências` must
  // close `Unidades`.
  await expect(openCategory(page)).toHaveCount(0);
  await tap(page, 'Unidades');
  await tap(page, 'Ocorrências');
  await expect(openCategory(page)).toHaveText(['Ocorrências']);
  await expectAccessible(page);

  await tap(page, 'Como votar em uma enquete?');
  const article = page.getByRole('article');
  await expect(article).toContainText(/Para: Proprietários\s*Na tela inicial/);
  await expect(article.getByRole('progressbar')).toBeVisible();
  const textBelow = article.getByText('Nas enquetes contadas por unidade');
  // Measured while the picture is still held. The same position afterwards proves that its space
  // was reserved and the text doesn't jump.
  const position = await textBelow.boundingBox();
  release.resolve();
  await expect(article.getByRole('progressbar')).toBeHidden();
  expect(await textBelow.boundingBox()).toEqual(position);
  expect(requestedPictures).toEqual(['vote.webp']);
  await expectAccessible(page);

  await tap(page, 'Voltar');
  await tap(page, 'Como criar uma ocorrência pública, que todos vejam?');
  await expect(article).toContainText('não tem ocorrências públicas');
  await expect(article).not.toContainText('Para:');
});

// No article has a video or an animated picture yet, so the pictures are given these types in the app's code.
for (const [type, element, widthShare] of [
  ['TYPE_VIDEO', 'iframe[allowfullscreen]', 1],
  ['TYPE_GIF', 'img', 0.5],
] as const) {
  test(`an item of ${type} has ${widthShare * 100} % of the article's width`, async ({ app, page }) => {
    await page.route('**/chunk-*.js', async route => {
      const response = await route.fetch();
      // Turns `type:e.TYPE_IMAGE` into `type:e.TYPE_GIF`, for example, whatever name stands before
      // the dot. Without the `g` flag only the first match in a chunk changes.
      const body = (await response.text()).replace(/(type:[\w$]+\.)TYPE_IMAGE/, `$1${type}`);
      await route.fulfill({ response, body });
    });
    await app.open({ as, at: 'faq' });
    await tap(page, 'Ocorrências');
    await tap(page, 'Como votar em uma enquete?');
    const article = page.getByRole('article');
    const item = article.locator(element);
    await expect(item).toHaveAttribute('src', 'assets/manual/vote.webp');
    await expect(article.getByRole('progressbar')).toBeHidden();
    const [itemBox, headingBox] = await Promise.all(
      [item, article.getByRole('heading')].map(locator => locator.boundingBox()),
    );
    // One decimal place allows a difference of less than 0.05, so a share of 0.5 passes between
    // 0.45 and 0.55.
    expect(itemBox!.width / headingBox!.width).toBeCloseTo(widthShare, 1);
    // Chunks may still be on their way when the test ends, and their handlers would then fail on a
    // closed page.
    await page.unrouteAll({ behavior: 'ignoreErrors' });
  });
}

test('the search waits for a pause in the typing, marks words at once, and can be cancelled', async ({
  app,
  page,
}) => {
  // Has to precede the app's start, so that its timers run on the controlled clock.
  await page.clock.install();
  await app.open({ as, at: 'faq' });
  await tap(page, 'Reservas');
  await tap(page, 'Buscar');
  const box = page.getByRole('searchbox');
  await expect(box).toBeFocused();
  await box.fill('porteiros,sindicos');
  await expect(rows(page)).toHaveCount(16);
  // Capitals and extra spaces don't matter to the search, but the field must show them unchanged
  // after the return from an article.
  await box.fill('CADASTRAR  visitante ');
  await expect(page.locator('mark').last()).toHaveText('visitante?');
  await tap(page, 'Como cadastrar um visitante?');
  await expect(page.getByRole('article')).toBeVisible();
  await tap(page, 'Voltar');
  await expect(box).toHaveValue('CADASTRAR  visitante ');
  await expectAccessible(page);

  // The clock can only be paused at a later time, hence the minute in advance.
  await page.clock.pauseAt(Date.now() + 60_000);
  await box.fill('como');
  await page.clock.runFor(600);
  await expect(page.locator('mark').first()).toHaveText('Como');
  // The pause is not over after 600 ms: `como` is marked already, but the rows are still those of
  // the previous search.
  expect(await rows(page).count()).toBeLessThan(10);
  await tap(page, 'Cancelar');
  // Long enough for the waiting search to run if cancelling hadn't stopped it.
  await page.clock.runFor(1000);
  await expect(openCategory(page)).toHaveText(['Reservas']);
  await page.clock.resume();

  await tap(page, 'Buscar');
  await expect(box).toHaveValue('');
  await box.fill('helicóptero');
  await box.press('Enter');
  await expect(openCategory(page)).toHaveText(['Reservas']);
});

test("the manual uses the condominium's own words, and shows its staff the articles about the gate", async ({
  app,
  server,
}) => {
  // Changed before the log-in, so that the app starts with the second condominium and its words.
  personOf(server, 'rogerio').defaultCondo = server.data.condos[1]!._id;
  const page = await app.open({ as: 'rogerio@lotmira.test', at: 'faq' });
  await expect(categories(page)).toContainText(['Geral', 'Casas', 'Portaria']);
  await tap(page, 'Quem são os diretores da minha vila?');
  await expect(page.getByRole('article')).toContainText(/junto com o presidente.*toque em VILAS,/);
});

test('the app contains the pictures of the manual, no others, and they take less than 2.5 MB', () => {
  const named = articles.flatMap(article => picturesOf(article).map((_, index) => pictureAt(article, index)));
  const stored = readdirSync('src/assets/manual').map(name => `assets/manual/${name}`);
  // Sorted because the folder and the articles have different orders. A missing file fails the
  // comparison, and so does a leftover one.
  expect(stored.sort()).toEqual(named.sort());
  expect(stored.reduce((bytes, path) => bytes + statSync(`src/${path}`).size, 0)).toBeLessThan(2_500_000);
});
