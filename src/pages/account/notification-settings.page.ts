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

/** Switches the kinds of notifications on or off, for push notifications or for e-mails. */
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

  /**
   * A save replaces all preferences. Those that this page doesn't show are read again first: another device may have changed
   * them.
   */
  private async send(channel: Channel) {
    const edited = this.preferences().value();
    const notifications: Record<string, Preferences[string]> = { ...preferencesOf(await this.users.getMe()) };
    for (const { key } of this.kinds)
      notifications[key] = { ...notifications[key], [channel]: edited[key][channel] };
    await this.users.updateUser(this.user._id, { params: { notifications } });
    return notifications;
  }
}
