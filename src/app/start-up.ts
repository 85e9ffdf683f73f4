import { inject, Injectable } from '@angular/core';
import { Dialogs, AlertOptions } from '../navigation/dialogs';
import { PageNavigator } from '../navigation/page-navigator';
import { SessionFlow } from '../navigation/session-flow';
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
const UNKNOWN: AlertOptions = {
  title: 'Falha na recuperação de seus dados',
  message: 'Não foi possível atualizar seus dados no dispositivo, verifique sua conexão e tente novamente.',
};

/** Chooses the first page, under the splash screen. */
@Injectable({ providedIn: 'root' })
export class StartUp {
  private readonly session = inject(SessionService);
  private readonly users = inject(UserService);
  private readonly sessionFlow = inject(SessionFlow);
  private readonly pushes = inject(Pushes);
  private readonly pages = inject(PageNavigator);
  private readonly dialogs = inject(Dialogs);
  private readonly cancelled = new AbortController();
  /** Asked at once: the device answers while the app draws its frame. */
  private readonly visitor = this.recall();
  private running = Promise.resolve();

  run(address: string): Promise<void> {
    return (this.running = this.choosePage(address));
  }

  /** For a link that leads elsewhere. Once this resolves, start-up shows no page any more. */
  cancel(): Promise<void> {
    this.cancelled.abort();
    return this.running;
  }

  private async choosePage(address: string) {
    const { signal } = this.cancelled;
    const visitor = await this.visitor;
    try {
      signal.throwIfAborted();
      if (visitor === 'known') await this.restore(address, signal);
      else await this.pages.setRoot(visitor === 'new' ? 'WelcomePage' : 'LoginPage');
      if (visitor === 'unreadable') void this.dialogs.alert(UNREADABLE);
    } catch {
      if (signal.aborted) return;
      await this.pages.setRoot('LoginPage');
      void this.dialogs.alert(UNKNOWN);
    } finally {
      if (!signal.aborted) await screen.hideSplash();
    }
    if (this.session.user()?.hasApprovedCondo()) await this.pushes.openEarly();
  }

  /** What the device knows of whoever holds it. */
  private async recall(): Promise<'new' | 'known' | 'signed out' | 'unreadable'> {
    try {
      if (await this.session.loadNotFirstAccess())
        return (await this.session.loadSessionFromLocalData()) ? 'known' : 'signed out';
      // An iPhone's keychain outlives the app: what stands in it now is from an earlier installation.
      await this.session.forgetOnDevice();
      return 'new';
    } catch {
      return 'unreadable';
    }
  }

  /** The credentials stay stored when this fails, so the next start tries again. */
  private async restore(address: string, signal: AbortSignal) {
    const limit = { signal };
    this.pages.preload('DashboardPage');
    const known = await withTimeout(() => this.users.getMe(), limit);
    this.session.setToken(known.token);
    const user = await withTimeout(() => this.pushes.chooseCondo(known), limit);
    // Whoever has not finished the sign-up can go back from it to the login page.
    if (!user.isFullyRegistered()) await this.pages.setRoot('LoginPage');
    await this.sessionFlow.openApp(user, { address, notificationLimit: { timeoutMs: 15_000, retries: 3 } });
  }
}
