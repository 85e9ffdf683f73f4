import { inject, Injectable, reflectComponentType, Type } from '@angular/core';
import type { IonNav } from '@ionic/angular/ion-nav';
import { admits, Visit } from './admission';
import { Overlays } from './overlay.service';
import { PAGE_TABLE, PageName, ParamsOf, ResultOf } from './page-table';
import { openOverlays } from './overlays';

type Params = Record<string, unknown>;

/** Opens and closes pages by name. */
@Injectable({ providedIn: 'root' })
export class Navigator {
  private readonly table = inject(PAGE_TABLE);
  private readonly overlays = inject(Overlays);
  /** The name of each page that was opened, by what it was handed. */
  private readonly names = new WeakMap<Params, string>();
  private nav!: IonNav;
  /** The page on its way: a second tap on the same control opens nothing. */
  private opening?: string;

  /** The root component hands over the page stack. */
  attach(nav: IonNav) {
    this.nav = nav;
  }

  /** Fetches the code of a page that is likely to be shown next. */
  preload(name: PageName) {
    this.table[name].load().catch(() => undefined);
  }

  /** Puts a page on top. Over an open modal it opens as a modal itself, or nobody would see it. */
  async push<Name extends PageName>(name: Name, params?: ParamsOf<Name>): Promise<void> {
    await this.once(name, async () => {
      const page = await this.prepare(name, params);
      if (openOverlays('ion-modal').length) await this.present(page);
      else await this.nav.push(page.component, page.componentProps);
    });
  }

  /** Starts anew with one page: all others go, also those that lie over the stack. */
  async setRoot<Name extends PageName>(name: Name, params?: ParamsOf<Name>): Promise<void> {
    const { component, componentProps } = await this.prepare(name, params);
    const above = openOverlays('ion-modal, ion-popover');
    await this.nav.setRoot(component, componentProps, { animated: true, direction: 'forward' });
    await Promise.all(above.map(overlay => overlay.dismiss()));
  }

  /** Opens a page over the others and waits for what it hands back: nothing when it is merely closed. */
  async openModal<Name extends PageName>(
    name: Name,
    params?: ParamsOf<Name>,
  ): Promise<ResultOf<Name> | undefined> {
    const modal = await this.once(name, async () => this.present(await this.prepare(name, params)));
    return (await modal?.onDidDismiss())?.data;
  }

  /** Opens a page beside the control that was tapped. */
  async openPopover<Name extends PageName>(
    name: Name,
    event: Event,
    params?: ParamsOf<Name>,
  ): Promise<ResultOf<Name> | undefined> {
    const popover = await this.once(name, async () => {
      const page = await this.prepare(name, params);
      const { popovers } = await this.overlays.load();
      const opened = await popovers.create({ ...page, event, cssClass: 'page-popover' });
      await opened.present();
      return opened;
    });
    return (await popover?.onDidDismiss())?.data;
  }

  /** What the app shows when it is opened at an address: the page with its history beneath it, unless it is not for this person. */
  async openAddress(segment: string, visit: Visit): Promise<boolean> {
    const addressed = this.find(segment);
    if (!addressed) return false;
    const name = this.table[addressed].listedBy ?? addressed;
    const names = [...(this.table[name].history ?? []), name] as PageName[];
    if (!names.every(page => admits(page, visit))) return false;
    await this.nav.setPages(await Promise.all(names.map(page => this.prepare(page))));
    return true;
  }

  /** The address segment of the page on top of the stack. */
  async segment(): Promise<string | undefined> {
    const active = await this.nav.getActive();
    return this.table[this.names.get(active?.params ?? {}) ?? '']?.segment;
  }

  /** Whether the person is looking at this page: in the topmost modal, else on top of the stack. */
  async isOnShow(name: PageName): Promise<boolean> {
    const modal = openOverlays('ion-modal').at(-1) as HTMLIonModalElement | undefined;
    const params = modal ? modal.componentProps : (await this.nav.getActive())?.params;
    return this.names.get(params ?? {}) === name;
  }

  /** Goes back one page; false where there is none. */
  async back(): Promise<boolean> {
    return (await this.nav.canGoBack()) && (await this.nav.pop());
  }

  async close(page: HTMLElement, result?: unknown): Promise<void> {
    const overlay = page.closest<HTMLIonModalElement | HTMLIonPopoverElement>('ion-modal, ion-popover');
    if (overlay) {
      await overlay.dismiss(result);
      return;
    }
    const views = await this.views();
    const place = views.findIndex(view => view.element?.contains(page));
    if (place > 0 && place === views.length - 1) await this.back();
    else if (place > 0) await this.nav.removeIndex(place);
  }

  /** The pages of the stack, from the lowest to the one on show. */
  private async views() {
    const views = [];
    for (let view; (view = await this.nav.getByIndex(views.length));) views.push(view);
    return views;
  }

  private find(segment: string) {
    return Object.keys(this.table).find(name => segment && this.table[name].segment === segment);
  }

  /** Leaves out what the page has no input for: every dashboard tile hands over its notifications, not every page takes them. */
  private async prepare(name: string, params: Params = {}) {
    const component = await this.table[name].load();
    const inputs = reflectComponentType(component)?.inputs ?? [];
    const known = inputs.flatMap(({ templateName }) =>
      templateName in params ? [[templateName, params[templateName]]] : [],
    );
    const componentProps: Params = Object.fromEntries(known);
    this.names.set(componentProps, name);
    return { component, componentProps };
  }

  private async present(page: { component: Type<unknown>; componentProps: Params }) {
    const { modals } = await this.overlays.load();
    const modal = await modals.create(page);
    await modal.present();
    return modal;
  }

  private async once<T>(name: string, open: () => Promise<T>): Promise<T | undefined> {
    if (this.opening === name) return undefined;
    this.opening = name;
    try {
      return await open();
    } finally {
      this.opening = undefined;
    }
  }
}
