import { EnvironmentInjector, inject, Injectable, Injector, reflectComponentType } from '@angular/core';
import type { Condo } from '../models/condo';
import { idOf } from '../models/read';
import { Actions } from './actions';
import { Here } from './here';
import { openOverlays } from './open-overlays';
import { OverlayControllers } from './overlay-controllers';
import { mayOpenPage } from './page-access';
import { PageStack, Params, PreparedPage } from './page-stack';
import { PAGE_TABLE, PageName, ParamsOf, ResultOf } from './page-table';
import { TapGuard } from './tap-guard';

/** Opens and closes pages by name. Each page has its own instance; the pages it opens belong to the same condominium. */
@Injectable({ providedIn: 'root' })
export class PageNavigator {
  private readonly table = inject(PAGE_TABLE);
  private readonly stack = inject(PageStack);
  private readonly overlays = inject(OverlayControllers);
  private readonly guard = inject(TapGuard);
  private readonly here = inject(Here);
  private readonly root = inject(EnvironmentInjector);
  private readonly inSession = this.root.get(Here);

  /** For pages of another condominium: `pages.in(condo).push('CondoAdminPage')`. */
  in(condo: Condo): PageNavigator {
    return this.injectorFor(this.here.forNewPage(condo)).get(PageNavigator);
  }

  /** Loads the code of a page that is likely to be opened next. */
  preload(name: PageName) {
    this.table[name].load().catch(() => undefined);
  }

  /** Puts a page on the stack. While a modal is open, the page opens as a modal too, or it would be hidden behind it. */
  async push<Name extends PageName>(name: Name, params?: ParamsOf<Name>): Promise<void> {
    await this.stack.once(keyOf(name, params), async () => {
      const page = await this.prepare(name, params);
      if (openOverlays('ion-modal').length) await this.present(page);
      else await this.stack.push(page);
    });
  }

  /** Replaces all open pages by this one, in the session's condominium. */
  async setRoot<Name extends PageName>(name: Name, params?: ParamsOf<Name>): Promise<void> {
    await this.guard.during(async () => this.stack.setRoot(await this.prepare(name, params, this.inSession)));
  }

  /** Opens a page as a modal, and resolves with its result once it closes; undefined if it has none. */
  async openModal<Name extends PageName>(
    name: Name,
    params?: ParamsOf<Name>,
  ): Promise<ResultOf<Name> | undefined> {
    const modal = await this.stack.once(keyOf(name, params), async () =>
      this.present(await this.prepare(name, params)),
    );
    return (await modal?.onDidDismiss())?.data;
  }

  /** Opens a page as a popover beside the tapped control, and resolves with its result. */
  async openPopover<Name extends PageName>(
    name: Name,
    event: Event,
    params?: ParamsOf<Name>,
  ): Promise<ResultOf<Name> | undefined> {
    const popover = await this.stack.once(keyOf(name, params), async () => {
      const { component, componentProps, injector } = await this.prepare(name, params);
      const { popovers } = await this.overlays.load();
      const opened = await popovers.create({
        component,
        componentProps,
        injector,
        event,
        cssClass: 'page-popover',
      });
      await opened.present();
      return opened;
    });
    return (await popover?.onDidDismiss())?.data;
  }

  /**
   * Opens the page of an address, with the dashboard and the page's `history` beneath it, since an iPhone has no other
   * way back. False if there is no such page, or the user may not open it.
   */
  async openAddress(segment: string): Promise<boolean> {
    const addressed = this.find(segment);
    if (!addressed) return false;
    const name = this.table[addressed].listedBy ?? addressed;
    const names = [...new Set(['DashboardPage', ...(this.table[name].history ?? []), name])] as PageName[];
    const visit = { user: this.here.user(), condo: this.here.condo() };
    if (!names.every(page => mayOpenPage(page, visit))) return false;
    await this.guard.during(async () =>
      this.stack.setPages(await Promise.all(names.map(page => this.prepare(page)))),
    );
    return true;
  }

  /** Closes the page that contains the element. A page closes itself by `thisPage`. */
  close(part: HTMLElement, result?: unknown): Promise<void> {
    return this.stack.close(part, result);
  }

  private find(segment: string) {
    return Object.keys(this.table).find(name => segment && this.table[name].segment === segment);
  }

  /**
   * Parameters without an input of that name are left out: every tile of the dashboard passes its notifications, but
   * not every page takes them.
   */
  private async prepare(name: string, params: Params = {}, from = this.here): Promise<PreparedPage> {
    const { load, followsSession } = this.table[name];
    const injector = this.injectorFor(followsSession ? this.inSession : from.forNewPage());
    const component = await load();
    const inputs = reflectComponentType(component)?.inputs ?? [];
    const known = inputs.flatMap(({ templateName }) =>
      templateName in params ? [[templateName, params[templateName]]] : [],
    );
    return this.stack.register({ name, component, componentProps: Object.fromEntries(known), injector });
  }

  private injectorFor(here: Here) {
    const providers = [{ provide: Here, useValue: here }, PageNavigator, Actions];
    return Injector.create({ providers, parent: this.root });
  }

  private async present({ component, componentProps, injector }: PreparedPage) {
    const { modals } = await this.overlays.load();
    const canDismiss = async () => injector.get(Actions).mayLeave();
    const modal = await modals.create({ component, componentProps, injector, canDismiss });
    await modal.present();
    return modal;
  }
}

/** The same page with another record is another page: a tapped push may open a second chat while the first is opening. */
const keyOf = (name: string, params: Params = {}) => [name, ...Object.values(params).map(idOf)].join(' ');
