/*
 * Opens the profile and the notification settings as modals, and waits for a result only from the
 * profile, to confirm a change.
 */
import { Component, inject } from '@angular/core';
import { personOutline, phonePortraitOutline } from 'ionicons/icons';
import { plainPage } from '../../components/page-imports';
import { Dialogs } from '../../navigation/dialogs';
import { PageNavigator } from '../../navigation/page-navigator';
import { SessionService } from '../../services/session.service';
import { Channel } from './notification-preferences';

/** Leads to the user's own data and to the notification settings. */
@Component({
  selector: 'settings-page',
  templateUrl: './settings.page.html',
  imports: [plainPage],
})
export class SettingsPage {
  private readonly pages = inject(PageNavigator);
  private readonly dialogs = inject(Dialogs);
  /**
   * The signal itself and not its value, so the template reads whichever user the session holds at
   * the time.
   */
  protected readonly user = inject(SessionService).user;
  protected readonly icons = { personOutline, phonePortraitOutline };

  protected async editUserInfo() {
    // `UserPage` closes with a result only after a save, so leaving it without one shows no
    // message.
    if (await this.pages.openModal('UserPage'))
      await this.dialogs.toast('Dados atualizados', { color: 'success' });
  }

  protected editNotification(notificationType: Channel) {
    void this.pages.openModal('NotificationConfigModal', { notificationType });
  }
}
