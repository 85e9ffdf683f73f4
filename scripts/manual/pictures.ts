/*
 * Turns each article of the manual into a Playwright test that walks through the app, takes the
 * article's pictures and checks its text against the screens. The walk and the test share one list
 * of files, which has to be empty at the end. A second group of tests takes a single picture for
 * each README screen.
 */
import { type Article, pictureAt, picturesOf } from '../../src/pages/manual/article';
import { expect, test } from '../../tests/app';
import { articles } from './articles';
import { Phone, type Walk } from './phone';
import { communityWalks } from './walks/community';
import { financeWalks } from './walks/finance';
import { gateWalks } from './walks/gate';
import { unitWalks } from './walks/units';

const walks = { ...unitWalks, ...communityWalks, ...financeWalks, ...gateWalks };

/** The names of buttons and pages in an article: it writes them in capitals, as "CRIAR AVISO". */
function namesIn({ content }: Article) {
  // The line break keeps apart names from neighbouring texts, as the pattern below joins words
  // only over a space.
  const texts = content.filter(item => typeof item === 'string').join('\n');
  // The first word needs two capitals, so the "A" that opens a sentence is no name. Later words
  // may be a single capital but can't run on into small letters: "CRIAR A CONTA Nova" gives "CRIAR
  // A CONTA".
  return texts.replace(/[{}]/g, '').match(/\p{Lu}{2,}(\(A\))?( \p{Lu}+(?!\p{L})(\(A\))?)*/gu) ?? [];
}

for (const article of articles) {
  test(article.id, async ({ app, page, server }) => {
    const files = picturesOf(article).map((_, index) => `src/${pictureAt(article, index)}`);
    const phone = new Phone(page, app, files);
    // An article whose id is no key in `walks` fails here.
    await walks[article.id]!(phone, server);
    const missing = namesIn(article).filter(name => !phone.hasShown(name));
    expect(missing, 'names that were on no screen of the walk').toEqual([]);
    expect(files, 'pictures that the walk did not take').toEqual([]);
  });
}

const forReadme: Record<string, Walk> = {
  dashboard: phone => phone.open('julia'),
  notices: phone => phone.open('julia', 'Avisos'),
  gate: phone => phone.open('severino', 'Encomendas'),
  finance: phone => phone.open('rogerio', 'Financeiro', 'Relatórios', 'Gerar relatório'),
};

test.describe('README', () => {
  test.use({ viewport: { width: 412, height: 892 } });

  for (const [name, walk] of Object.entries(forReadme)) {
    test(name, async ({ app, page, server }) => {
      // These walks only lead to a screen; the picture is taken below, after the walk.
      const phone = new Phone(page, app, [`docs/screenshots/${name}.webp`]);
      await walk(phone, server);
      await phone.picture();
    });
  }
});
