import type { Page } from '@playwright/test';
import { readdirSync, statSync } from 'node:fs';
import { articles } from '../scripts/manual/articles';
import { pictureAt, picturesOf } from '../src/pages/manual/article';
import { expect, test } from './app';
import { expectAccessible, personOf, tap } from './steps';

const as = 'julia@lotmira.test';
const categories = (page: Page) => page.locator('faq-page [aria-expanded]');
const opened = (page: Page) => page.getByRole('button', { expanded: true });
const rows = (page: Page) => page.locator('faq-page item-row');

test('a resident finds an article by its category, and only its pictures are loaded', async ({
  app,
  page,
}) => {
  const asked: string[] = [];
  const arrival = Promise.withResolvers<void>();
  await page.route('**/assets/manual/*', async route => {
    asked.push(route.request().url().split('/').at(-1)!);
    await arrival.promise;
    await route.continue();
  });
  await app.open({ as, at: 'about' });
  await tap(page, 'Manual de uso');
  await expect(categories(page)).toHaveText(
    'Geral Unidades Ocorrências Reservas Documentos Classificados Financeiro'.split(' '),
  );
  await tap(page, 'Geral');
  await expect(opened(page)).toHaveCount(0);
  await tap(page, 'Unidades');
  await tap(page, 'Ocorrências');
  await expect(opened(page)).toHaveText(['Ocorrências']);
  await expectAccessible(page);

  await tap(page, 'Como votar em uma enquete?');
  const article = page.getByRole('article');
  await expect(article).toContainText(/Para: Proprietários\s*Na tela inicial/);
  await expect(article.getByRole('progressbar')).toBeVisible();
  const below = article.getByText('Nas enquetes contadas por unidade');
  const place = await below.boundingBox();
  arrival.resolve();
  await expect(article.getByRole('progressbar')).toBeHidden();
  expect(await below.boundingBox()).toEqual(place);
  expect(asked).toEqual(['vote.webp']);
  await expectAccessible(page);

  await tap(page, 'Voltar');
  await tap(page, 'Como criar uma ocorrência pública, que todos vejam?');
  await expect(article).toContainText('não tem ocorrências públicas');
  await expect(article).not.toContainText('Para:');
});

// No article has a video or a small picture yet, so the catalogue is made to hand its pictures out as such.
for (const [kind, drawn, share] of [
  ['TYPE_VIDEO', 'iframe[allowfullscreen]', 1],
  ['TYPE_GIF', 'img', 0.5],
] as const) {
  test(`an item of ${kind} takes its share of an article's width`, async ({ app, page }) => {
    await page.route('**/chunk-*.js', async route => {
      const response = await route.fetch();
      const body = (await response.text()).replace(/(type:[\w$]+\.)TYPE_IMAGE/, `$1${kind}`);
      await route.fulfill({ response, body });
    });
    await app.open({ as, at: 'faq' });
    await tap(page, 'Ocorrências');
    await tap(page, 'Como votar em uma enquete?');
    const article = page.getByRole('article');
    const item = article.locator(drawn);
    await expect(item).toHaveAttribute('src', 'assets/manual/vote.webp');
    await expect(article.getByRole('progressbar')).toBeHidden();
    const [own, whole] = await Promise.all(
      [item, article.getByRole('heading')].map(each => each.boundingBox()),
    );
    expect(own!.width / whole!.width).toBeCloseTo(share, 1);
    await page.unrouteAll({ behavior: 'ignoreErrors' });
  });
}

test('the search waits for a pause, lights words up at once, and drops what waits when cancelled', async ({
  app,
  page,
}) => {
  await page.clock.install();
  await app.open({ as, at: 'faq' });
  await tap(page, 'Reservas');
  await tap(page, 'Buscar');
  const box = page.getByRole('searchbox');
  await expect(box).toBeFocused();
  await box.fill('porteiros,sindicos');
  await expect(rows(page)).toHaveCount(16);
  await box.fill('CADASTRAR  visitante ');
  await expect(page.locator('mark').last()).toHaveText('visitante?');
  await tap(page, 'Como cadastrar um visitante?');
  await expect(page.getByRole('article')).toBeVisible();
  await tap(page, 'Voltar');
  await expect(box).toHaveValue('CADASTRAR  visitante ');
  await expectAccessible(page);

  await page.clock.pauseAt(Date.now() + 60_000);
  await box.fill('como');
  await page.clock.runFor(600);
  await expect(page.locator('mark').first()).toHaveText('Como');
  expect(await rows(page).count()).toBeLessThan(10);
  await tap(page, 'Cancelar');
  await page.clock.runFor(1000);
  await expect(opened(page)).toHaveText(['Reservas']);
  await page.clock.resume();

  await tap(page, 'Buscar');
  await expect(box).toHaveValue('');
  await box.fill('helicóptero');
  await box.press('Enter');
  await expect(opened(page)).toHaveText(['Reservas']);
});

test("the manual speaks a condominium's own words, and shows its staff the gate", async ({ app, server }) => {
  personOf(server, 'rogerio').defaultCondo = server.data.condos[1]!._id;
  const page = await app.open({ as: 'rogerio@lotmira.test', at: 'faq' });
  await expect(categories(page)).toContainText(['Geral', 'Casas', 'Portaria']);
  await tap(page, 'Quem são os diretores da minha vila?');
  await expect(page.getByRole('article')).toContainText(/junto com o presidente.*toque em VILAS,/);
});

test('the app brings each picture of the manual, no other, and all in 2.5 MB', () => {
  const named = articles.flatMap(article => picturesOf(article).map((_, place) => pictureAt(article, place)));
  const stored = readdirSync('src/assets/manual').map(name => `assets/manual/${name}`);
  expect(stored.sort()).toEqual(named.sort());
  expect(stored.reduce((bytes, path) => bytes + statSync(`src/${path}`).size, 0)).toBeLessThan(2_500_000);
});
