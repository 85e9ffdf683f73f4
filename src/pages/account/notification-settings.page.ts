import { Component, inject, input, signal } from '@angular/core';
import { form } from '@angular/forms/signals';
import { formPage } from '../../components/page-imports';
import { changed } from '../../models/read';
import { User } from '../../models/user';
import { Actions } from '../../navigation/actions';
import { thisPage } from '../../navigation/this-page';
import { SessionService } from '../../services/session.service';
import { UserService } from '../../services/user.service';
import { Channel, kindsFor, Preferences, preferencesOf } from './notification-preferences';

/** What the person wants to be told of on the phone, or by e-mail. */
@Component({
  selector: 'notification-config-page',
  templateUrl: './notification-settings.page.html',
  imports: [formPage],
})
export class NotificationConfigModal {
  readonly notificationType = input<Channel>();

  readonly page = thisPage();
  private readonly session = inject(SessionService);
  private readonly users = inject(UserService);
  private readonly actions = inject(Actions);

  private readonly user = this.session.user() ?? new User();
  protected readonly kinds = kindsFor(this.user);
  protected readonly preferences = form(signal(preferencesOf(this.user)));

  ionViewDidEnter() {
    if (!this.notificationType()) void this.page.close();
  }

  protected async updateUserNotifications() {
    const saved = await this.actions.run({
      loading: 'Salvando...',
      ignoreServiceMessage: true,
      send: () => this.send(this.notificationType()!),
      successToast: 'Configurações atualizadas',
      failure: {
        title: 'Ops...',
        message: 'Não foi possível atualizar suas definições de notificações, tente novamente.',
      },
    });
    if (!saved) return;
    const user = this.session.user();
    if (user) this.session.setUser(changed<User>(user, { params: { notifications: saved.result } }));
    await this.page.close();
  }

  /** All choices are saved together. What isn't on show here may have been changed on another phone. */
  private async send(channel: Channel) {
    const chosen = this.preferences().value();
    const stored = preferencesOf(await this.users.getMe());
    const shown = this.kinds.map(({ key }) => [key, { ...stored[key], [channel]: chosen[key][channel] }]);
    const notifications: Preferences = { ...stored, ...Object.fromEntries(shown) };
    await this.users.updateUser(this.user._id, { params: { notifications } });
    return notifications;
  }
}
