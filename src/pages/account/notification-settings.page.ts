import { Component, inject, input, signal } from '@angular/core';
import { form } from '@angular/forms/signals';
import { formPage } from '../../components/page-imports';
import { withChanges } from '../../models/read';
import { User } from '../../models/user';
import { Actions } from '../../navigation/actions';
import { thisPage } from '../../navigation/this-page';
import type { Step } from '../../services/http/timeout';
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
      send: step => this.send(step, this.notificationType()!),
      successToast: 'Configurações atualizadas',
      failure: {
        title: 'Ops...',
        message: 'Não foi possível atualizar suas definições de notificações, tente novamente.',
      },
    });
    if (!saved) return;
    const user = this.session.user();
    if (user) this.session.setUser(withChanges<User>(user, { params: { notifications: saved.result } }));
    await this.page.close();
  }

  /**
   * A save replaces all preferences, so they are read again first. Only what the user has edited is changed in them: another
   * device may have changed the rest.
   */
  private async send(step: Step, channel: Channel) {
    const edited = this.kinds.filter(({ key }) => this.preferences[key][channel]().dirty());
    const notifications: Record<string, Preferences[string]> = { ...preferencesOf(await this.users.getMe()) };
    for (const { key } of edited) {
      notifications[key] = { ...notifications[key], [channel]: this.preferences[key][channel]().value() };
    }
    await step(() => this.users.updateUser(this.user._id, { params: { notifications } }));
    return notifications;
  }
}
