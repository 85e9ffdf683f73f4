/*
 * Opens pages of the app at small screen sizes or with doubled text, and measures in the browser
 * whether controls, names and dates stay within the space they have. The first group runs from a
 * table: a case says who opens which page, what to tap and which parts to measure, and one test
 * arises per case and screen. The later groups look for overhanging words, cut dates and tools out
 * of reach. Server data is changed before the app opens, and positions are polled, since the
 * layout may still be moving.
 */
import type { Locator, Page } from '@playwright/test';
import { expect, test } from './app';
import { installCamera } from './camera';
import { addGateOccurrence } from './gate-steps';
import { padOf } from './signature';
import { card, field, tap } from './steps';

const HELENA = 'helena@lotmira.test';
/**
 * The exact name keeps a button with a longer label from matching. Where a name occurs more than
 * once, the match that comes last in the document is taken, so the locator points to a single
 * element.
 */
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).last();

/** Sizes in pixels, and of the text. */
const SCREENS = {
  narrow: { width: 320, height: 640, text: '100%' },
  landscape: { width: 740, height: 360, text: '100%' },
  zoomed: { width: 360, height: 640, text: '200%' },
};
/** The areas that the phone covers, in pixels: the notch (at the top, or at both sides in landscape) and the home bar. */
const NOTCH = 44;
const HOME_BAR = 20;

/**
 * The fields on, open and parts are used by the test itself. What remains (as, at and fresh) goes
 * to app.open unchanged, so a field added here ends up there too unless the loop takes it out.
 */
interface Case {
  readonly on: (keyof typeof SCREENS)[];
  readonly as?: string;
  readonly at?: string;
  readonly fresh?: boolean;
  /**
   * Runs once the page is open and the text size and insets are set, so a dialog is already laid
   * out with them when it appears.
   */
  readonly open?: (page: Page) => Promise<unknown>;
  /** What must fit on the screen, if needed after scrolling. */
  readonly parts: (page: Page) => Locator[];
}

/**
 * A key becomes part of the test title, and the test also looks for the word "terms" in it to
 * prepare the server. Renaming that case therefore changes what it does.
 */
const CASES: Record<string, Case> = {
  'the date picker with date and time': {
    on: ['narrow', 'landscape', 'zoomed'],
    as: HELENA,
    at: 'maintenance-plan',
    open: async page => {
      await tap(page, 'Piscina');
      await tap(page, 'Criar ação de manutenção');
      await field(page, 'Data inicial (opcional)').click();
    },
    parts: page => ['Cancelar', 'Limpar', 'Selecionar'].map(name => button(page, name)),
  },
  'the last slide of the welcome': {
    on: ['landscape', 'zoomed'],
    fresh: true,
    open: page => tap(page, 'Pular'),
    parts: page => [/me cadastrar$/, /fazer login$/].map(name => page.getByRole('button', { name })),
  },
  'the first slide of the welcome': {
    on: ['landscape'],
    fresh: true,
    parts: page => ['Pular', 'Próximo'].map(name => button(page, name)),
  },
  'the question about the terms': {
    on: ['landscape', 'zoomed'],
    as: 'julia@lotmira.test',
    parts: page => ['Discordar', 'Checar Termos'].map(name => button(page, name)),
  },
  "a resident's own code": {
    on: ['landscape', 'zoomed'],
    as: 'marcos@lotmira.test',
    at: 'generate-qrcode',
    parts: page => [page.locator('app-qrcode img')],
  },
  'the picture viewer': {
    on: ['landscape'],
    as: HELENA,
    at: 'reserve.local',
    open: page => tap(page.locator('item-card').first(), 'Ver foto 1 de 1'),
    parts: page => ['Ampliar', 'Fechar'].map(name => button(page, name)),
  },
  'the editor over the whole screen': {
    on: ['landscape'],
    as: HELENA,
    at: 'advice.occurrence',
    open: page => tap(page, 'Tela cheia'),
    parts: page => [button(page, 'Desfazer'), button(page, 'Tabela')],
  },
  'a signature': {
    on: ['landscape', 'zoomed'],
    as: 'severino@lotmira.test',
    at: 'gate.delivery',
    // The card comes from the gate occurrence "Bicicleta", which the test adds to the server
    // before it opens the app.
    open: async page => {
      await tap(card(page, 'Bicicleta'), 'Encerrar');
      await tap(page, 'Assinar');
    },
    parts: page => [padOf(page), button(page, 'Limpar'), button(page, 'Salvar')],
  },
  'the scanner': {
    on: ['landscape'],
    as: HELENA,
    at: 'qr-code-scanner',
    parts: page => [page.getByText('Posicione o QR Code'), button(page, 'Voltar')],
  },
  'a unit with two buttons': {
    on: ['zoomed'],
    as: HELENA,
    at: 'create-maintenance-ticket',
    parts: page => ['Remover', 'Alterar'].map(name => button(page, name)),
  },
};

for (const [name, { on, open, parts, ...options }] of Object.entries(CASES)) {
  for (const kind of on) {
    test(`${name} fits a ${kind} screen, and the phone's own bars don't cover it`, async ({
      app,
      page,
      server,
    }) => {
      // Splits off the text size, so that size holds just the width and height that the viewport
      // takes.
      const { text, ...size } = SCREENS[kind];
      const isLandscape = size.width > size.height;
      // The edges of the uncovered area, as coordinates from the top left corner. Landscape (740 x
      // 360) leaves 44 to 696 across and 0 to 340 down; narrow (320 x 640) leaves 0 to 320 across
      // and 44 to 620 down.
      const free = isLandscape
        ? { left: NOTCH, right: size.width - NOTCH, top: 0, bottom: size.height - HOME_BAR }
        : { left: 0, right: size.width, top: NOTCH, bottom: size.height - HOME_BAR };
      // With nobody left in acceptedBy the question is due, and this has to be so before the app
      // asks the server.
      if (name.includes('terms')) server.data.terms[0]!.acceptedBy = [];
      addGateOccurrence(server, 'Bicicleta');
      await installCamera(page);
      await page.setViewportSize(size);
      await app.open(options);
      // Needs the loaded document, since the values are inline styles on its root element. The
      // insets are distances from the screen's edges, so the right and bottom coordinates are
      // turned back: in landscape the right one is 740 - 696 = 44, in portrait 0.
      await page.evaluate(
        ([text, insets]) => {
          const { style } = document.documentElement;
          style.fontSize = text;
          for (const [side, inset] of insets) style.setProperty(`--safe-area-inset-${side}`, `${inset}px`);
        },
        [
          text,
          [
            ['left', free.left],
            ['right', size.width - free.right],
            ['top', free.top],
            ['bottom', size.height - free.bottom],
          ],
        ] as const,
      );
      await open?.(page);
      for (const part of parts(page)) {
        // Centring moves the part away from the edges, where a bar could cover it although it can
        // be scrolled free. Parts are scrolled to and measured one by one, so they needn't fit
        // together.
        await part.evaluate(element => element.scrollIntoView({ block: 'center' }));
        await expect
          .poll(async () => {
            const { x, y, width, height } = (await part.boundingBox())!;
            // The whole box must lie inside. In landscape a button from y 300 with a height of 44
            // ends at 344, beyond 340, and fails.
            return x >= free.left && x + width <= free.right && y >= free.top && y + height <= free.bottom;
          }, String(part))
          .toBe(true);
      }
    });
  }
}

for (const [at, row] of [
  ['vehicles', 'status-chip'],
  ['gate.access.liberation', 'item-card'],
  ['privates', 'occurrence-card'],
  ['classificados', 'ad-card'],
  ['dashboard', 'page-bar'],
]) {
  test(`one long word in a name doesn't stick out at ${at} on a narrow screen`, async ({
    app,
    page,
    server,
  }) => {
    const word = 'Pneumoultramicroscopicossilicovulcanoconiotico';
    const { condos, residences, vehicles, users, contacts, advertises } = server.data;
    // The word goes into the records before the app loads them, and into whole lists, so it
    // doesn't matter which record a page shows first.
    for (const condo of condos) condo.name = word;
    for (const unit of residences) unit.identification = word;
    for (const vehicle of vehicles) vehicle['parkingSpot'] = word;
    for (const person of [...users, ...contacts]) person['firstName'] = word;
    for (const ad of advertises) ad['city'] = word;
    await page.setViewportSize(SCREENS.narrow);
    await app.open({ as: HELENA, at });
    const places = page.locator(row!).filter({ hasText: word });
    await expect(places.first()).toBeVisible();
    // Gives the largest overhang in pixels, of the page beyond the screen or of a row's content
    // beyond the row.
    const widest = () =>
      places.evaluateAll(elements => {
        // An element's own box leaves out content that overflows it, but a range around its
        // content includes it. Content up to 340 in a row that ends at 304 gives an excess of 36;
        // content that ends inside gives a negative number.
        const range = new Range();
        const excess = elements.map(element => {
          range.selectNodeContents(element);
          return range.getBoundingClientRect().right - element.getBoundingClientRect().right;
        });
        return Math.max(document.documentElement.scrollWidth - 320, ...excess);
      });
    // One pixel is tolerated, because scrollWidth is rounded to whole pixels and the boxes can
    // have fractions.
    await expect.poll(widest).toBeLessThanOrEqual(1);
  });
}

// The constant assertion keeps the screen names as literal types; as plain strings they couldn't
// index SCREENS.
for (const [kind, at, open] of [
  ['narrow', 'finance.reports', undefined],
  ['zoomed', 'advices', (page: Page) => tap(page, 'Filtros')],
] as const) {
  test(`the dates at ${at} are not cut on a ${kind} screen`, async ({ app, page }) => {
    const { text, ...size } = SCREENS[kind];
    await page.setViewportSize(size);
    await app.open({ as: HELENA, at });
    await open?.(page);
    await page.evaluate(text => (document.documentElement.style.fontSize = text), text);
    for (const name of [/^Data inicial/, /^Data final/]) {
      const date = page.getByRole('textbox', { name });
      // The date has to be there before the width is measured, as an empty box has nothing to cut.
      await expect(date).toHaveValue(/^\d\d\/\d\d\/\d{4}$/);
      // A box whose text is too long has a scrollWidth above its clientWidth, for example 110
      // against 96.
      await expect.poll(() => date.evaluate(box => box.scrollWidth <= box.clientWidth)).toBe(true);
    }
  });
}

test.describe('with a mouse, which can not swipe', () => {
  test.use({ hasTouch: false, isMobile: false });

  test("all of the editor's tools can be clicked", async ({ app }) => {
    const page = await app.open({ as: HELENA, at: 'advice.occurrence' });
    // Nothing is scrolled here, and the ratio of 1 asks for the whole button: a tool half beyond
    // the edge fails.
    for (const tool of await page.getByRole('toolbar').getByRole('button').all())
      await expect(tool).toBeInViewport({ ratio: 1 });
  });
});
