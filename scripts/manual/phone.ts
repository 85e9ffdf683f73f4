import type { Locator, Page, Request } from '@playwright/test';
import { escapePattern } from '../../src/util/accents';
import { type App, expect, type MockServer } from '../../tests/app';

/** Does in the app what one article of the manual says. Each walk has its own browser page and mock server. */
export type Walk = (phone: Phone, server: MockServer) => Promise<void>;

type Target = string | Locator;

/** The page on top and the open dialogs. The last one of them is in front. */
const LAYERS =
  'ion-nav > :not(slot, .ion-page-hidden), :is(ion-modal, ion-popover, ion-alert, ion-action-sheet):not(.overlay-hidden)';
/** What is visible only while something loads. */
const LOADING =
  '#splash, ion-loading, ion-spinner, ion-progress-bar, .placeholder:empty, .ion-page-invisible';

/** Toasts and ripples would be in some pictures only. */
const STYLES = 'ion-toast, ion-ripple-effect { display: none !important }';

/** The app as a person uses it. Each step acts on the dialog or page in front, and waits until the screen stops changing. */
export class Phone {
  page: Page;

  private readonly app: App;
  private readonly files: string[];
  private pendingRequests = new Set<Request>();
  /** All that the screens of the walk have said so far. */
  private shownText = '';

  /** Each picture is saved as the first of the `files`, which is then removed from that list. */
  constructor(page: Page, app: App, files: string[]) {
    this.page = page;
    this.app = app;
    this.files = files;
  }

  /** The open dialog or, without one, the visible page. */
  get top() {
    return this.page.locator(LAYERS).last();
  }

  /** Starts the app as a demo person, and taps the targets one after the other. A walk may do so several times. */
  async open(person: string, ...taps: Target[]) {
    if (this.shownText) await this.clearData();
    const pending = new Set<Request>();
    this.pendingRequests = pending;
    this.page.on('request', request => {
      // The chat's socket stays open.
      if (!request.url().includes('socket.io')) pending.add(request);
    });
    this.page.on('requestfinished', request => pending.delete(request));
    this.page.on('requestfailed', request => pending.delete(request));
    await this.app.open({ as: `${person}@lotmira.test`, on: this.page });
    await this.page.addStyleTag({ content: STYLES });
    await this.see('Sobre');
    await this.tap(...taps);
  }

  /** The first button with that name. A count before the name, as on some tiles, doesn't matter. */
  button(name: string, within = this.top) {
    return within.getByRole('button', { name: new RegExp(`^(\\d+ ?)?${escapePattern(name)}$`) }).first();
  }

  /** The first card, row, section or field with that text. */
  part(selector: string, text: string) {
    return this.top.locator(selector, { hasText: text }).first();
  }

  async tap(...targets: Target[]) {
    for (const target of targets) {
      await this.find(target).click();
      if (typeof target === 'string') this.shownText += ` ${target} `;
      await this.settle();
    }
  }

  /** Like `tap`, but the last tap must send something, and the mock server must accept it. */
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

  /** Fills in text fields. The keys are the beginnings of the fields' labels. */
  async fill(texts: Record<string, string>) {
    for (const [label, text] of Object.entries(texts)) {
      await this.top
        .getByRole('textbox', { name: new RegExp(`^${escapePattern(label)}`) })
        .first()
        .fill(text);
    }
    await this.settle();
  }

  /** Selects an option of a `select-field`; the first one by default. */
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
    await this.settle();
  }

  /** Selects a person or unit in an open list of them. */
  async mark(name: string) {
    await this.search(name);
    await this.tap(this.part('item-row', name));
  }

  async see(text: string) {
    await expect(this.top).toContainText(text);
    await this.settle();
  }

  /** Scrolls until the target is at the top of the screen. */
  async scrollTo(target: Target) {
    await this.find(target).evaluate((element: HTMLElement) => {
      element.style.scrollMarginTop = '12px';
      element.scrollIntoView();
    });
  }

  /** Takes a picture, with a ring around the target if there is one. */
  async picture(target?: Target) {
    const path = this.files.shift();
    if (!path) throw new Error('The walk takes more pictures than its article shows.');
    await this.page.evaluate(() => (document.activeElement as HTMLElement).blur());
    await this.page.mouse.move(0, 0);
    if (target) await this.find(target).scrollIntoViewIfNeeded();
    await this.settle();
    const ring = target && (await this.find(target).evaluateHandle(drawRing));
    await this.page.screenshot({ path, type: 'webp', quality: 70, animations: 'disabled' });
    if (ring) await ring.evaluate(drawn => drawn.remove());
  }

  /** Whether a screen of the walk has contained this name, in upper or lower case. */
  hasShown(name: string) {
    return new RegExp(`(?<!\\p{L})${escapePattern(name)}(?!\\p{L})`, 'iu').test(this.shownText);
  }

  /** Removes the log-in and everything else that the app has stored, for the next person. */
  private async clearData() {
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

  /** Waits until nothing is loading, and the screen has the same content in two successive frames. */
  private async settle() {
    let content = '';
    await expect(async () => {
      await this.page.evaluate(() => document.fonts.ready.then(() => new Promise(requestAnimationFrame)));
      const previousContent = content;
      content = await this.top.ariaSnapshot();
      expect([...this.pendingRequests].map(request => request.url())).toEqual([]);
      expect(await this.page.locator(LOADING).filter({ visible: true }).count()).toBe(0);
      expect(content).toBe(previousContent);
    }).toPass({ intervals: [0], timeout: 15_000 });
    this.shownText += content;
  }
}

/** Draws a ring around the visible element that a control belongs to. */
function drawRing(control: Element) {
  // The button of a row is only its heading, and that of an Ionic button is in its shadow root.
  const row = control.matches('.heading') ? control.closest('item-row, item-card') : null;
  const { host = control } = control.getRootNode() as Partial<ShadowRoot>;
  const box = (row ?? host).getBoundingClientRect();
  const gaps = [box.top, innerWidth - box.right, innerHeight - box.bottom, box.left];
  const ring = document.body.appendChild(document.createElement('div'));
  ring.style.cssText = `position: fixed; inset: ${gaps.map(gap => `${Math.max(gap - 4, 3)}px`).join(' ')};
    z-index: 99999; border: 3px solid #1a73e8; border-radius: 14px; box-shadow: 0 0 0 2px #fff8`;
  return ring;
}
