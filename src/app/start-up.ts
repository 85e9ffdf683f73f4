import { inject, Injectable } from '@angular/core';
import { AlertOptions, Dialogs } from '../navigation/dialogs';
import { PageNavigator } from '../navigation/page-navigator';
import { SessionFlow, USER_NOT_FETCHED } from '../navigation/session-flow';
import { screen } from '../platform/screen';
import { withTimeout } from '../services/http/timeout';
import { SessionService } from '../services/session.service';
import { UserService } from '../services/user.service';
import { Pushes } from './pushes';

const UNREADABLE: AlertOptions = {
  title: 'Falha na leitura de seus dados no dispositivo',
  message:
    'Verifique se as permissões de acesso ao armazenamento do dispositivo não estão bloqueadas para o Lotmira.',
};

/** Opens the first page while the splash screen is shown. */
@Injectable({ providedIn: 'root' })
export class StartUp {
  private readonly session = inject(SessionService);
  private readonly users = inject(UserService);
  private readonly sessionFlow = inject(SessionFlow);
  private readonly pushes = inject(Pushes);
  private readonly pages = inject(PageNavigator);
  private readonly dialogs = inject(Dialogs);
  private readonly cancelled = new AbortController();
  /** Read at once, while the app renders its first frame. */
  private readonly deviceState = this.readDevice();
  private running = Promise.resolve();

  run(address: string): Promise<void> {
    return (this.running = this.choosePage(address));
  }

  /** Called when a link opens another page. Once it resolves, start-up opens no page any more. */
  cancel(): Promise<void> {
    this.cancelled.abort();
    return this.running;
  }

  private async choosePage(address: string) {
    const { signal } = this.cancelled;
    const deviceState = await this.deviceState;
    try {
      signal.throwIfAborted();
      if (deviceState === 'logged in') await this.restore(address, signal);
      else await this.pages.setRoot(deviceState === 'new' ? 'WelcomePage' : 'LoginPage');
      if (deviceState === 'unreadable') void this.dialogs.alert(UNREADABLE);
    } catch {
      if (signal.aborted) return;
      await this.pages.setRoot('LoginPage');
      void this.dialogs.alert(USER_NOT_FETCHED);
    } finally {
      if (!signal.aborted) await screen.hideSplash();
    }
    if (this.session.user()?.hasApprovedCondo()) await this.pushes.openPending();
  }

  /** What is stored on the device: 'new' after the installation. */
  private async readDevice(): Promise<'new' | 'logged in' | 'logged out' | 'unreadable'> {
    try {
      if (await this.session.loadNotFirstAccess())
        return (await this.session.loadSessionFromLocalData()) ? 'logged in' : 'logged out';
      // An iPhone keeps its keychain when an app is deleted, so what is in it now is from an earlier installation.
      await this.session.forgetOnDevice();
      return 'new';
    } catch {
      return 'unreadable';
    }
  }

  /** Opens the app with the stored credentials. They stay stored if this fails, so the next start tries again. */
  private async restore(address: string, signal: AbortSignal) {
    this.pages.preload('DashboardPage');
    const me = await withTimeout(() => this.users.getMe(), { signal });
    this.session.setToken(me.token);
    const user = await withTimeout(() => this.pushes.chooseCondo(me), { signal, timeoutMs: 30_000 });
    // From an unfinished sign-up, the user can go back to the log-in page.
    if (!user.isFullyRegistered()) await this.pages.setRoot('LoginPage');
    await this.sessionFlow.openApp(user, { address, notificationTimeout: { timeoutMs: 15_000, retries: 3 } });
  }
}
