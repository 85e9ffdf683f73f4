import { effect, inject, Injectable, untracked } from '@angular/core';
import { Condo } from '../models/condo';
import { sameId } from '../models/read';
import { User } from '../models/user';
import { TimeoutOptions, withTimeout } from '../services/http/timeout';
import { NotificationService } from '../services/notification.service';
import { PushNotificationService } from '../services/push-notification.service';
import { SessionService } from '../services/session.service';
import { PageNavigator } from './page-navigator';
import type { PageName } from './page-table';

interface EnterOptions {
  /** The page to show instead of the dashboard, when there is one at this address. */
  readonly address?: string;
  /** What stands in the dashboard's place, for whoever has something to finish first. */
  readonly root?: PageName;
  readonly notificationLimit?: TimeoutOptions;
  /** The condominium whose approval is awaited; the one asked for last unless told. */
  readonly condo?: Condo;
}

/** The way into the app and out of it, whoever opens the door: login, start-up, sign-up, log-out. */
@Injectable({ providedIn: 'root' })
export class SessionFlow {
  private readonly session = inject(SessionService);
  private readonly notifications = inject(NotificationService);
  private readonly push = inject(PushNotificationService);
  private readonly pages = inject(PageNavigator);

  /** The condominium on show, while the person has a place in it or asks for one. */
  private held?: Condo;

  constructor() {
    effect(() => {
      const user = this.session.user();
      const isThere = user?.isApprovedOnCondo(this.held) || user?.isRequesterOnCondo(this.held);
      const wasRemoved = !!user && !!this.held && !isThere;
      this.held = user?.getAllCondos().find(condo => sameId(condo, user.defaultCondo));
      if (wasRemoved) untracked(() => void this.openApp(user));
    });
  }

  /** Leads to where the person's sign-up stands; only a complete one becomes the current user. */
  async openApp(user: User, options: EnterOptions = {}): Promise<void> {
    const {
      address = '',
      root = 'DashboardPage',
      notificationLimit = { timeoutMs: Infinity },
      condo = user.condosRequester.at(-1),
    } = options;
    this.held = undefined;
    if (!user.isFullyRegistered()) {
      // Removed from the last condominium: nothing of it stays beneath the sign-up.
      if (this.session.user()) {
        await this.pages.setRoot('LoginPage');
        this.session.setUser(null);
      }
      const step = user.isOnSignUpStepOne() ? 'SignUpStepOnePage' : 'SignUpStepTwoPage';
      return this.pages.push(step, { user });
    }
    this.session.setUser(user);
    void this.push.sendPushTags(user);
    if (!user.hasApprovedCondo()) await this.pages.setRoot('PendingCondoApprovalPage', { condo, user });
    else if (!(await this.pages.openAddress(address))) await this.pages.setRoot(root);
    // Only now: thousands of them would hold up the page.
    void this.loadNotifications(user, notificationLimit);
  }

  /** Every way out leads here: nothing of this person is left for the next one. */
  async logOut(): Promise<void> {
    void this.push.deletePushTags();
    await this.session.forgetOnDevice();
    await this.pages.setRoot('LoginPage');
    this.session.clearSession();
  }

  /** Nobody waits for the badges; without an answer there are none. */
  private async loadNotifications(user: User, limit: TimeoutOptions) {
    const unread = await withTimeout(() => this.notifications.getMyNotifications(), limit).catch(() => []);
    if (this.session.user()?._id === user._id) this.push.setUserNotifications(unread);
  }
}
