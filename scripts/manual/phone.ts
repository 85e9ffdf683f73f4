import type { Locator, Page, Request } from '@playwright/test';
import { readFileSync } from 'node:fs';
import { escapePattern } from '../../src/util/accents';
import { type App, expect, type MockServer } from '../../tests/app';

/** Does what one article says, on a phone and a service of its own. */
export type Walk = (phone: Phone, server: MockServer) => Promise<void>;

type Target = string | Locator;

const LAYERS =
  'ion-nav > :not(slot, .ion-page-hidden), :is(ion-modal, ion-popover, ion-alert, ion-action-sheet):not(.overlay-hidden)';
const UNFINISHED =
  '#splash, ion-loading, ion-spinner, ion-progress-bar, .placeholder:empty, .ion-page-invisible';

const roboto = (file: string, weights: string) => {
  const font = readFileSync(`node_modules/pdfmake/fonts/Roboto/Roboto-${file}.ttf`, 'base64');
  return `@font-face { font-family: Roboto; font-weight: ${weights}; src: url(data:font/ttf;base64,${font}) }`;
};

/** A phone's letters on any machine, and nothing that comes and goes. */
const STYLES = `${roboto('Regular', '100 400')} ${roboto('Medium', '500 900')}
  ion-toast, ion-ripple-effect { display: none !important }`;

/** The app in somebody's hand. Each step acts on what is topmost, and ends when the screen has come to rest. */
export class Phone {
  page: Page;

  private readonly app: App;
  private readonly files: string[];
  private underWay = new Set<Request>();
  private shown = '';

  /** Each picture that is taken goes into the next of the `files`, and takes it off that list. */
  constructor(page: Page, app: App, files: string[]) {
    [this.page, this.app, this.files] = [page, app, files];
  }

  /** The dialog that is open, else the page on show. */
  get top() {
    return this.page.locator(LAYERS).last();
  }

  /** Starts the app as a demo person, also amid a walk, and taps on from the dashboard. */
  async open(person: string, ...taps: Target[]) {
    if (this.shown) await this.wipe();
    const underWay = (this.underWay = new Set());
    this.page.on('request', request => request.url().includes('socket.io') || underWay.add(request));
    this.page.on('requestfinished', request => underWay.delete(request));
    this.page.on('requestfailed', request => underWay.delete(request));
    await this.app.open({ as: `${person}@lotmira.test`, on: this.page });
    await this.page.addStyleTag({ content: STYLES });
    await this.see('Sobre');
    await this.tap(...taps);
  }

  /** The first of that name, whatever count stands before it. */
  button(name: string, within = this.top) {
    return within.getByRole('button', { name: new RegExp(`^(\\d+ ?)?${escapePattern(name)}$`) }).first();
  }

  /** The first card, row, section or field that says something. */
  part(selector: string, text: string) {
    return this.top.locator(selector, { hasText: text }).first();
  }

  async tap(...targets: Target[]) {
    for (const target of targets) {
      await this.find(target).click();
      if (typeof target === 'string') this.shown += ` ${target} `;
      await this.rest();
    }
  }

  /** Taps on, and the service must take what the last tap sends. */
  async send(...targets: Target[]) {
    await this.tap(...targets.slice(0, -1));
    const [reply] = await Promise.all([
      this.page.waitForResponse(
        reply => reply.request().method() !== 'GET' && !/notifications|socket\.io|log/.test(reply.url()),
      ),
      this.tap(targets.at(-1)!),
    ]);
    expect(reply.status(), reply.url()).toBeLessThan(300);
  }

  /** By the beginnings of the fields' names. */
  async fill(texts: Record<string, string>) {
    for (const [label, text] of Object.entries(texts)) {
      await this.top
        .getByRole('textbox', { name: new RegExp(`^${escapePattern(label)}`) })
        .first()
        .fill(text);
    }
    await this.rest();
  }

  /** Without an option, the first. */
  async select(label: string, option?: string) {
    await this.tap(this.part('select-field', label));
    await this.tap(
      this.top.getByRole('radio', { name: option }).first(),
      this.top.getByRole('button').last(),
    );
  }

  async search(text: string) {
    await this.top.getByRole('searchbox').fill(text);
    await this.top.getByRole('searchbox').press('Enter');
    await this.rest();
  }

  /** In an open picker of people or units. */
  async mark(name: string) {
    await this.search(name);
    await this.tap(this.part('item-row', name));
  }

  async see(text: string) {
    await expect(this.top).toContainText(text);
    await this.rest();
  }

  /** Puts something at the top of the screen. */
  async scrollTo(target: Target) {
    await this.find(target).evaluate((element: HTMLElement) => {
      element.style.scrollMarginTop = '12px';
      element.scrollIntoView();
    });
  }

  /** With a ring around what the reader is to look for. */
  async picture(target?: Target) {
    const path = this.files.shift();
    if (!path) throw new Error('The walk takes more pictures than its article shows.');
    await this.page.evaluate(() => (document.activeElement as HTMLElement).blur());
    await this.page.mouse.move(0, 0);
    if (target) await this.find(target).scrollIntoViewIfNeeded();
    await this.rest();
    const ring = target && (await this.find(target).evaluateHandle(drawRing));
    await this.page.screenshot({ path, type: 'webp', quality: 70, animations: 'disabled' });
    if (ring) await ring.evaluate(drawn => drawn.remove());
  }

  /** Whether a screen has said this so far, in capitals or not. */
  hasShown(name: string) {
    return new RegExp(`(?<!\\p{L})${escapePattern(name)}(?!\\p{L})`, 'iu').test(this.shown);
  }

  /** For the next person: nothing is left of the last one's log-in. */
  private async wipe() {
    const context = this.page.context();
    const { origin } = new URL(this.page.url());
    await this.page.close();
    this.page = await context.newPage();
    const browser = await context.newCDPSession(this.page);
    await browser.send('Storage.clearDataForOrigin', { origin, storageTypes: 'all' });
  }

  private find(target: Target) {
    return typeof target === 'string' ? this.button(target) : target;
  }

  /** At rest is a screen that waits for nothing, and reads as it did a frame ago. */
  private async rest() {
    let before = '';
    await expect(async () => {
      await this.page.evaluate(() => document.fonts.ready.then(() => new Promise(requestAnimationFrame)));
      const last = before;
      const now = (before = await this.top.ariaSnapshot());
      expect([...this.underWay].map(request => request.url())).toEqual([]);
      expect(await this.page.locator(UNFINISHED).filter({ visible: true }).count()).toBe(0);
      expect(now).toBe(last);
    }).toPass({ intervals: [0], timeout: 15_000 });
    this.shown += before;
  }
}

function drawRing(around: Element) {
  // A row's button is only its heading, and an Ionic button lies inside what is seen of it.
  const { host = around } = around.getRootNode() as Partial<ShadowRoot>;
  const box = (
    around.matches('.heading') ? around.closest('item-row, item-card')! : host
  ).getBoundingClientRect();
  const gaps = [box.top, innerWidth - box.right, innerHeight - box.bottom, box.left];
  const ring = document.body.appendChild(document.createElement('div'));
  ring.style.cssText = `position: fixed; inset: ${gaps.map(gap => `${Math.max(gap - 4, 3)}px`).join(' ')};
    z-index: 99999; border: 3px solid #1a73e8; border-radius: 14px; box-shadow: 0 0 0 2px #fff8`;
  return ring;
}
