import { inject, Injectable } from '@angular/core';
import { Dialogs } from '../navigation/dialogs';
import { Entrance } from '../navigation/entrance';
import { Navigator } from '../navigation/navigator';
import { screen } from '../platform/screen';
import { limited } from '../services/http/limit';
import { SessionService } from '../services/session.service';
import { UserService } from '../services/user.service';

/** Chooses the first page: the login page stands already, under the splash screen. */
@Injectable({ providedIn: 'root' })
export class StartUp {
  private readonly session = inject(SessionService);
  private readonly users = inject(UserService);
  private readonly entrance = inject(Entrance);
  private readonly pages = inject(Navigator);
  private readonly dialogs = inject(Dialogs);
  private readonly fetching = new AbortController();

  async run(address: string): Promise<void> {
    try {
      if (!(await this.session.loadNotFirstAccess())) await this.pages.setRoot('WelcomePage');
      else if (await this.session.loadSessionFromLocalData()) await this.restore(address);
    } catch {
      void this.dialogs.alert({
        title: 'Falha na leitura de seus dados no dispositivo',
        message:
          'Verifique se as permissões de acesso ao armazenamento do dispositivo não estão bloqueadas para o Lotmira.',
      });
    } finally {
      await screen.hideSplash();
    }
  }

  /** A link that leads elsewhere ends the search for the last user. */
  cancel() {
    this.fetching.abort();
  }

  /** The credentials stay stored when this fails, so the next start tries again. */
  private async restore(address: string) {
    const { signal } = this.fetching;
    try {
      const user = await limited(() => this.users.getMe(), { limit: 10_000, signal });
      if (signal.aborted) return;
      this.session.setToken(user.token);
      await this.entrance.enter(user, { address, notificationLimit: { limit: 15_000, retries: 3 } });
    } catch {
      if (signal.aborted) return;
      await this.pages.setRoot('LoginPage');
      void this.dialogs.alert({
        title: 'Falha na recuperação de seus dados',
        message:
          'Não foi possível atualizar seus dados no dispositivo, verifique sua conexão e tente novamente.',
      });
    }
  }
}
