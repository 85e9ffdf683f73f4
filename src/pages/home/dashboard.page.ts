/*
 * Builds the home screen from the current viewer: signals derive the tile sections, the ones to
 * draw and the unread notifications of each tile. A tapped tile runs its action or opens its page,
 * taking its unread notifications along. A tapped notification first switches the condominium
 * where needed, then goes to its chat room or takes the tile's path with only itself. On that
 * path, a page that needs a unit the user lacks gives way to an offer of one.
 */
import { NgTemplateOutlet } from '@angular/common';
import { afterNextRender, Component, computed, effect, inject, signal } from '@angular/core';
import { IonBadge } from '@ionic/angular/ion-badge';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { chevronDown } from 'ionicons/icons';
import { PageBar } from '../../components/frames/page-bar';
import { PersonPicture } from '../../components/people/person-picture';
import { LongPressDirective } from '../../components/ui/long-press.directive';
import { UnitOffer } from '../../components/units/unit-offer';
import type { Notification } from '../../models/notification';
import { idOf, sameId } from '../../models/read';
import { Actions } from '../../navigation/actions';
import { DefaultCondoService } from '../../navigation/default-condo.service';
import { Dialogs } from '../../navigation/dialogs';
import { PageNavigator } from '../../navigation/page-navigator';
import type { PageName } from '../../navigation/page-table';
import { SessionFlow } from '../../navigation/session-flow';
import { screen } from '../../platform/screen';
import { share } from '../../platform/share';
import { showWebPage } from '../../platform/web-page';
import { PushNotificationService } from '../../services/push-notification.service';
import { SessionService } from '../../services/session.service';
import { GlobalSearchComponent } from './global-search';
import { HardwareEventService } from './hardware-event.service';
import { NotificationsListComponent } from './notifications-list';
import { destinationOf, notificationsWithoutTile, unreadByTile } from './tile-notifications';
import { type DashboardTile, sectionsOf, type TileAction } from './tiles';
import { UNIT_PAGES } from './unit-pages';
import { UseTermsCheck } from './use-terms-check';
import { currentViewer } from './viewer';

/** The home screen. Its tiles, its search and its list of notifications lead to every feature. */
@Component({
  selector: 'page-dashboard',
  templateUrl: './dashboard.page.html',
  styleUrl: './dashboard.page.css',
  imports: [
    IonContent,
    IonIcon,
    PageBar,
    NgTemplateOutlet,
    IonBadge,
    PersonPicture,
    GlobalSearchComponent,
    NotificationsListComponent,
    LongPressDirective,
  ],
  providers: [UseTermsCheck],
})
export class DashboardPage {
  private readonly session = inject(SessionService);
  private readonly push = inject(PushNotificationService);
  private readonly hardwareEvents = inject(HardwareEventService);
  private readonly pages = inject(PageNavigator);
  private readonly dialogs = inject(Dialogs);
  private readonly actions = inject(Actions);
  private readonly sessionFlow = inject(SessionFlow);
  private readonly condos = inject(DefaultCondoService);
  private readonly unitOffer = new UnitOffer();

  protected readonly viewer = currentViewer();
  /**
   * Falsy while there is no viewer. The signals that build on it pass this on or fall back to an
   * empty value, so the template can be drawn before there is one.
   */
  private readonly sections = computed(() => {
    const viewer = this.viewer();
    return viewer && sectionsOf(viewer);
  });
  /** The first section is drawn alone, so that the screen appears sooner. The others follow right after it. */
  private readonly drawnSections = signal(1);
  /**
   * Hidden sections are dropped before the cut. If the first two are hidden and `drawnSections` is
   * 1, the third one is drawn; cutting first would leave the screen empty.
   */
  protected readonly visibleSections = computed(() =>
    Object.values(this.sections() ?? {})
      .filter(({ isVisible }) => isVisible)
      .slice(0, this.drawnSections()),
  );
  /** What the badges count. */
  protected readonly unread = computed(() => {
    const sections = this.sections();
    const viewer = this.viewer();
    return sections && viewer && unreadByTile(sections, this.push, viewer.user);
  });
  protected readonly hasGlobalSearchPermission = computed(() => {
    const user = this.viewer()?.user;
    return !!user && (user.isManager() || user.isUser());
  });
  protected readonly icons = { chevronDown };

  /**
   * What a tile does when it opens no page. The Record type makes the compiler demand an entry for
   * each `TileAction`. The functions read the viewer when they are called, so they use the
   * condominium shown at that moment.
   */
  private readonly tileActions: Record<TileAction, () => unknown> = {
    // A tap only explains the gesture. `registerPanic` does the real work, so a tap by mistake
    // calls nobody.
    panic: () => this.dialogs.toast('Pressione e segure para registrar o pânico', { duration: 3000 }),
    offers: () => showWebPage(this.viewer()!.settings.partnerOffersUrl),
    profile: () => this.openPerfilModal(),
    share: () => this.share(),
    leave: () => this.logout(),
  };

  /**
   * `inject`, `afterNextRender` and `effect` need an injection context, which the constructor has.
   * Moved as they are to a later hook, they would throw.
   */
  constructor() {
    void inject(UseTermsCheck).run();
    const user = this.viewer()?.user;
    // Checked once, for the viewer at creation. A user who loses or gains a unit later isn't sent
    // to the units page from here.
    if (user?.isUser() && !user.hasResidence()) void this.pages.push('ResidencePage');
    // The render callback still runs before the browser has painted. The animation frame and the
    // timeout put the change behind that paint; set directly, the other sections could delay the
    // first one again.
    afterNextRender(() => requestAnimationFrame(() => setTimeout(() => this.drawnSections.set(Infinity))));
    // Marks as read the notifications that belong to no tile, as no badge would lead the user to
    // them. It runs again when the sections or the feed change, and the check of the length keeps
    // it from sending an empty list.
    effect(() => {
      const sections = this.sections();
      const unreadable = sections ? notificationsWithoutTile(sections, this.push.feedNotifications()) : [];
      if (unreadable.length) this.push.readNotifications(unreadable.map(idOf));
    });
  }

  /**
   * Ionic calls this on each entry, also on the return from another page, so a colour set by that
   * page is replaced.
   */
  ionViewDidEnter() {
    void screen.setStatusBarColor('#4c4c4c');
  }

  /**
   * Without a second argument the tile's unread notifications go along.
   * `handleNotificationClicked` passes just the one that was tapped. A tile with an action ignores
   * them.
   */
  protected open(tile: DashboardTile, notifications = this.unread()?.get(tile)) {
    if (tile.action) void this.tileActions[tile.action]();
    else void this.openPage(tile.page, notifications);
  }

  protected async openPage(page: PageName, notifications: readonly Notification[] = []) {
    const { user, condo } = this.viewer()!;
    // `UNIT_PAGES` is asked only for a user without a unit. A page that isn't in it, or whose
    // function returns nothing for this condominium, opens as usual.
    const missingUnit = user.hasResidence() ? undefined : UNIT_PAGES[page]?.(condo);
    if (missingUnit) return this.unitOffer.offerUnit(missingUnit);
    return this.pages.push(page, { notifications });
  }

  protected openPerfilModal() {
    void this.pages.openModal('UserPage');
  }

  protected async registerPanic() {
    const { condo } = this.viewer()!;
    await this.actions.run({
      concurrent: true,
      loading: 'Registrando pânico, aguarde um momento...',
      send: () => this.hardwareEvents.createPanic(condo._id),
      successToast: { message: 'Pânico registrado com sucesso', duration: 3000 },
      ignoreServiceMessage: true,
      // An alert, not a toast that could be missed: the user must know that nobody was called.
      failure: { title: 'Erro ao registrar pânico, tente novamente!', alarming: true },
    });
  }

  protected async handleNotificationClicked(notification: Notification) {
    // The switch comes first, because the viewer and the sections read below must be those of the
    // notification's condominium. If it isn't possible, nothing is opened.
    if (!(await this.showCondoOf(notification))) return;
    const { user } = this.viewer()!;
    if (notification.isFor('chat')) {
      return this.pages.push('GateChatRoomPage', { chatRoom: notification.chatRoom });
    }
    // There are three outcomes: a text to show the user, a tile to open, or nothing, in which case
    // the tap has no further effect.
    const destination = destinationOf(notification, this.sections()!, user);
    if (typeof destination === 'string') await this.dialogs.toast(destination, { duration: 3000 });
    else if (destination) this.open(destination, [notification]);
  }

  /**
   * Switches to the notification's condominium, and resolves with whether that was possible. The service isn't told: there, the
   * condominium that the user has chosen stays the default.
   */
  private async showCondoOf(notification: Notification): Promise<boolean> {
    // A notification that names no condominium can be opened in the one that is shown.
    if (!idOf(notification.condo)) return true;
    const user = this.session.user()!;
    const condo = user.approvedCondos.find(approved => sameId(approved, notification.condo));
    // Not among the approved ones that the session holds: `DefaultCondoService` takes over, and
    // its answer decides whether the notification is opened.
    if (!condo) return this.condos.showCondoOf(notification);
    this.session.setUser(user, condo);
    return true;
  }

  private async logout() {
    if (await this.dialogs.confirm({ title: 'Confirmação', message: 'Tem certeza que deseja sair?' })) {
      await this.sessionFlow.logOut();
    }
  }

  /** A failure isn't told. */
  private async share() {
    const { condo, settings } = this.viewer()!;
    const text = `Entre agora mesmo no Lotmira e tenha as informações do seu ${condo.label('condo')} na palma de sua mão!`;
    await share({ title: 'Lotmira', text, url: settings.appDownloadUrl }).catch(() => undefined);
  }
}
