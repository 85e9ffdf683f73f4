import { EnvironmentInjector, inject, Injectable, Injector, Type } from '@angular/core';
import { AngularDelegate } from '@ionic/angular/common';
import type { FrameworkDelegate } from '@ionic/core/components';
import { Actions } from './actions';
import { openOverlays } from './open-overlays';
import { moveFocusBetweenPages } from './page-focus';
import { PAGE_TABLE, PageName } from './page-table';
import { TapGuard } from './tap-guard';

export type Params = Record<string, unknown>;

/** A page whose code is loaded, ready to be shown. */
export interface PreparedPage {
  readonly name: string;
  readonly component: Type<unknown>;
  readonly componentProps: Params;
  /** Provides the page's own `Here`, `PageNavigator` and `Actions`. */
  readonly injector: Injector;
}

/** The open pages: Ionic's navigation stack and the modals over it. Pages use it through their `PageNavigator`. */
@Injectable({ providedIn: 'root' })
export class PageStack {
  private readonly table = inject(PAGE_TABLE);
  private readonly delegates = inject(AngularDelegate);
  private readonly environment = inject(EnvironmentInjector);
  private readonly guard = inject(TapGuard);
  /** Ionic identifies a page by its parameters object. */
  private readonly pages = new WeakMap<Params, PreparedPage>();
  private nav!: HTMLIonNavElement;
  /** The pages that are being opened. */
  private readonly opening = new Set<string>();
  private leaving: Promise<unknown> = Promise.resolve();

  /** Called by the root component. Ionic alone would give all pages the same injector. */
  attach(nav: HTMLIonNavElement) {
    const makers = new WeakMap<HTMLElement, FrameworkDelegate>();
    this.nav = nav;
    moveFocusBetweenPages(nav);
    this.guard.attach(nav.parentElement!);
    nav.delegate = {
      attachViewToDom: async (container, component, params, classes) => {
        const maker = this.delegates.create(this.environment, this.pages.get(params)!.injector);
        const element = await maker.attachViewToDom(container, component, params, classes);
        makers.set(element, maker);
        return element;
      },
      removeViewFromDom: async (container, element) =>
        makers.get(element)?.removeViewFromDom(container, element),
    };
  }

  register(page: PreparedPage): PreparedPage {
    this.pages.set(page.componentProps, page);
    return page;
  }

  /** Ignores a second call while the page is opening. */
  async once<T>(page: string, open: () => Promise<T>): Promise<T | undefined> {
    if (this.opening.has(page)) return undefined;
    this.opening.add(page);
    try {
      return await this.guard.during(open);
    } finally {
      this.opening.delete(page);
    }
  }

  /** A page is opening, and perhaps not visible yet: its code may still be loading. */
  isOpening(): boolean {
    return this.opening.size > 0;
  }

  async push({ component, componentProps }: PreparedPage) {
    await this.nav.push(component, componentProps);
  }

  /** All other pages close, modals and popovers too, even during a write. */
  async setRoot({ component, componentProps }: PreparedPage) {
    const above = openOverlays('ion-modal, ion-popover');
    await this.nav.setRoot(component, componentProps, { animated: true, direction: 'forward' });
    await Promise.all(above.map(overlay => Object.assign(overlay, { canDismiss: true }).dismiss()));
  }

  async setPages(pages: readonly PreparedPage[]) {
    await this.nav.setPages(pages.map(({ component, componentProps }) => ({ component, componentProps })));
  }

  /** The address segment of the page on top of the stack. */
  async segment(): Promise<string | undefined> {
    const name = this.nameOf((await this.nav.getActive())?.params);
    return name && this.table[name].segment;
  }

  /** Whether the page is visible: in the topmost modal, else on top of the stack. */
  async isVisible(name: PageName): Promise<boolean> {
    const modal = openOverlays('ion-modal').at(-1) as HTMLIonModalElement | undefined;
    return this.nameOf(modal ? modal.componentProps : (await this.nav.getActive())?.params) === name;
  }

  /** Goes back one page; false if there is none. Does nothing while the page is writing or already closing. */
  async back(): Promise<boolean> {
    if ((await this.nav.getActive())?.element?.inert) return true;
    return this.inTurn(async () => {
      if (!(await this.nav.canGoBack())) return false;
      await this.remove((await this.nav.getActive())!.element!);
      return true;
    });
  }

  /** Closes the page that contains the element. The page takes no more input from now on, unless it may not close yet. */
  async close(part: HTMLElement, result?: unknown): Promise<void> {
    const overlay = part.closest<HTMLIonModalElement | HTMLIonPopoverElement>('ion-modal, ion-popover');
    const page = overlay ?? part.closest<HTMLElement>('ion-nav > *');
    if (!page) return;
    if (page.inert) return new Promise(() => undefined);
    page.inert = true;
    page.inert = await (overlay ? overlay.dismiss(result) : this.inTurn(() => this.remove(page)));
  }

  private async remove(page: HTMLElement): Promise<boolean> {
    const views = [];
    for (let view; (view = await this.nav.getByIndex(views.length));) views.push(view);
    const place = views.findIndex(({ element }) => element === page);
    if (place < 1 || !this.pages.get(views[place].params!)!.injector.get(Actions).mayLeave()) return false;
    return this.guard.during(() =>
      place === views.length - 1 ? this.nav.pop() : this.nav.removeIndex(place),
    );
  }

  /** Closes one page at a time: Ionic counts a page until its animation has ended. */
  private inTurn<T>(leave: () => Promise<T>): Promise<T> {
    const left = this.leaving.then(leave);
    this.leaving = left.catch(() => undefined);
    return left;
  }

  private nameOf(params?: Params) {
    return params && this.pages.get(params)?.name;
  }
}
