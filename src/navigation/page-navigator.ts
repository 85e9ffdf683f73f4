import { EnvironmentInjector, inject, Injectable, Injector, reflectComponentType } from '@angular/core';
import type { Condo } from '../models/condo';
import { Actions } from './actions';
import { Here } from './here';
import { openOverlays } from './open-overlays';
import { OverlayControllers } from './overlay-controllers';
import { mayOpenPage } from './page-access';
import { Params, Prepared, PageStack } from './page-stack';
import { PAGE_TABLE, PageName, ParamsOf, ResultOf } from './page-table';

/** Opens and closes pages by name. Each page has its own, and what that opens belongs to the page's condominium. */
@Injectable({ providedIn: 'root' })
export class PageNavigator {
  private readonly table = inject(PAGE_TABLE);
  private readonly stack = inject(PageStack);
  private readonly overlays = inject(OverlayControllers);
  private readonly here = inject(Here);
  private readonly root = inject(EnvironmentInjector);
  private readonly inSession = this.root.get(Here);

  /** For pages of another condominium: `pages.in(condo).push('CondoAdminPage')`. */
  in(condo: Condo): PageNavigator {
    return this.injectorFor(this.here.fixed(condo)).get(PageNavigator);
  }

  /** Fetches the code of a page that is likely to be shown next. */
  preload(name: PageName) {
    this.table[name].load().catch(() => undefined);
  }

  /** Puts a page on top. Over an open modal it opens as a modal itself, or nobody would see it. */
  async push<Name extends PageName>(name: Name, params?: ParamsOf<Name>): Promise<void> {
    await this.stack.once(name, async () => {
      const page = await this.prepare(name, params);
      if (openOverlays('ion-modal').length) await this.present(page);
      else await this.stack.push(page);
    });
  }

  /** Starts anew with one page, in the session's condominium. */
  async setRoot<Name extends PageName>(name: Name, params?: ParamsOf<Name>): Promise<void> {
    await this.stack.setRoot(await this.prepare(name, params, this.inSession));
  }

  /** Opens a page over the others and waits for what it hands back: nothing when it is merely closed. */
  async openModal<Name extends PageName>(
    name: Name,
    params?: ParamsOf<Name>,
  ): Promise<ResultOf<Name> | undefined> {
    const modal = await this.stack.once(name, async () => this.present(await this.prepare(name, params)));
    return (await modal?.onDidDismiss())?.data;
  }

  /** Opens a page beside the control that was tapped. */
  async openPopover<Name extends PageName>(
    name: Name,
    event: Event,
    params?: ParamsOf<Name>,
  ): Promise<ResultOf<Name> | undefined> {
    const popover = await this.stack.once(name, async () => {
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
   * What the app shows when it is opened at an address: the page over its history, unless it is not for this person. The
   * dashboard lies beneath them all, as an iPhone has no other way back.
   */
  async openAddress(segment: string): Promise<boolean> {
    const addressed = this.find(segment);
    if (!addressed) return false;
    const name = this.table[addressed].listedBy ?? addressed;
    const names = [...new Set(['DashboardPage', ...(this.table[name].history ?? []), name])] as PageName[];
    const visit = { user: this.here.user(), condo: this.here.condo() };
    if (!names.every(page => mayOpenPage(page, visit))) return false;
    await this.stack.setPages(await Promise.all(names.map(page => this.prepare(page))));
    return true;
  }

  /** Closes the page that the element is part of. A page itself uses `thisPage`. */
  close(part: HTMLElement, result?: unknown): Promise<void> {
    return this.stack.close(part, result);
  }

  private find(segment: string) {
    return Object.keys(this.table).find(name => segment && this.table[name].segment === segment);
  }

  /** Leaves out what the page has no input for: every dashboard tile hands over its notifications, not every page takes them. */
  private async prepare(name: string, params: Params = {}, from = this.here): Promise<Prepared> {
    const { load, followsSession } = this.table[name];
    const injector = this.injectorFor(followsSession ? this.inSession : from.fixed());
    const component = await load();
    const inputs = reflectComponentType(component)?.inputs ?? [];
    const known = inputs.flatMap(({ templateName }) =>
      templateName in params ? [[templateName, params[templateName]]] : [],
    );
    return this.stack.enlist({ name, component, componentProps: Object.fromEntries(known), injector });
  }

  private injectorFor(here: Here) {
    const providers = [{ provide: Here, useValue: here }, PageNavigator, Actions];
    return Injector.create({ providers, parent: this.root });
  }

  private async present({ component, componentProps, injector }: Prepared) {
    const { modals } = await this.overlays.load();
    const canDismiss = async () => injector.get(Actions).mayLeave();
    const modal = await modals.create({ component, componentProps, injector, canDismiss });
    await modal.present();
    return modal;
  }
}
