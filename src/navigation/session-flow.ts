import { effect, inject, Injectable, untracked } from '@angular/core';
import { ApiResponseError } from '../models/api-error';
import { Condo } from '../models/condo';
import { sameId } from '../models/read';
import { User } from '../models/user';
import { Credentials } from '../services/http/credentials';
import { TimeoutOptions, withTimeout } from '../services/http/timeout';
import { PushNotificationService } from '../services/push-notification.service';
import { SessionService } from '../services/session.service';
import { UserService } from '../services/user.service';
import { AlertOptions, Dialogs } from './dialogs';
import { PageNavigator } from './page-navigator';
import type { PageName } from './page-table';

/** Shown when the user can't be fetched, or has to log in again. */
export const USER_NOT_FETCHED: AlertOptions = {
  title: 'Falha na recuperação de seus dados',
  message: 'Não foi possível atualizar seus dados no dispositivo, verifique sua conexão e tente novamente.',
};

interface OpenAppOptions {
  /** The address to open instead of the dashboard, if there is such a page. */
  readonly address?: string;
  /** The page to open instead of the dashboard, for users who must finish something first. */
  readonly root?: PageName;
  readonly notificationTimeout?: TimeoutOptions;
  /** The condominium whose approval the user waits for; by default the last one requested. */
  readonly condo?: Condo;
}

/** Opens the app for a user, after start-up, log-in or sign-up, and logs out. */
@Injectable({ providedIn: 'root' })
export class SessionFlow {
  private readonly credentials = inject(Credentials);
  private readonly session = inject(SessionService);
  private readonly push = inject(PushNotificationService);
  private readonly users = inject(UserService);
  private readonly pages = inject(PageNavigator);
  private readonly dialogs = inject(Dialogs);

  /** The session's condominium, while the user is a member of it or has requested to be. */
  private shownCondo?: Condo;
  private isLoggingOut = false;
  private renewal?: Promise<boolean>;

  constructor() {
    // Requests that are refused at the same time wait for the same renewal.
    this.credentials.renew = () =>
      (this.renewal ??= this.renewToken().finally(() => (this.renewal = undefined)));
    effect(() => {
      const user = this.session.user();
      const isThere = user?.isApprovedOnCondo(this.shownCondo) || user?.isRequesterOnCondo(this.shownCondo);
      const wasRemoved = !!user && !!this.shownCondo && !isThere;
      this.shownCondo = user?.getAllCondos().find(condo => sameId(condo, user.defaultCondo));
      if (wasRemoved) untracked(() => void this.openApp(user));
    });
  }

  /**
   * Opens the page that fits the user: the next step of an unfinished sign-up, the page for those who wait for
   * approval, or the dashboard. Only a fully registered user becomes the session's.
   */
  async openApp(user: User, options: OpenAppOptions = {}): Promise<void> {
    // The user may have been fetched for another reason just before the log-out.
    if (this.isLoggingOut) return;
    const {
      address = '',
      root = 'DashboardPage',
      notificationTimeout = { timeoutMs: Infinity },
      condo = user.condosRequester.at(-1),
    } = options;
    this.shownCondo = undefined;
    if (!user.isFullyRegistered()) {
      // The user was removed from the last condominium: close its pages before the sign-up opens.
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
    // Loaded after the page has opened, since thousands of notifications would delay it.
    void this.loadNotifications(user, notificationTimeout);
  }

  /** Every log-out ends here. It removes everything that the app keeps about the user. */
  async logOut(): Promise<void> {
    this.isLoggingOut = true;
    try {
      void this.push.deletePushTags();
      await this.session.forgetOnDevice();
      await this.pages.setRoot('LoginPage');
      this.session.clearSession();
    } finally {
      this.isLoggingOut = false;
    }
  }

  /**
   * Called when the service no longer accepts the token, usually because the password was changed on another phone. If the
   * stored password is refused too, the user is logged out.
   */
  private async renewToken(): Promise<boolean> {
    // A refused log-in just has a wrong password.
    const isLogIn = !this.credentials.token && !this.session.user();
    if (isLogIn || this.isChangingCredentials()) return false;
    try {
      this.session.setToken(await withTimeout(this.users.getNewToken));
      return true;
    } catch (error) {
      const isRefused = error instanceof ApiResponseError && error.isUnauthorized;
      // Without a user the app is just starting, and `StartUp` opens the log-in page.
      if (isRefused && this.session.user() && !this.isChangingCredentials()) {
        await this.logOut();
        void this.dialogs.alert(USER_NOT_FETCHED);
      }
      return false;
    }
  }

  private isChangingCredentials() {
    return this.isLoggingOut || this.users.isChangingPassword;
  }

  /** If this fails, there are no badges. */
  private async loadNotifications(user: User, timeout: TimeoutOptions) {
    const unread = await withTimeout(() => this.push.loadUserNotifications(), timeout).catch(() => undefined);
    if (unread && this.session.user()?._id === user._id) this.push.setUserNotifications(unread);
  }
}
