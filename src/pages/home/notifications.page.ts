/*
 * Shows the list that its opener passes in and reports the user's choice by closing with a value.
 * It marks nothing as read itself: that is left to whoever opened it.
 */
import { Component, inject, input } from '@angular/core';
import { checkboxOutline, notificationsOutline, settingsOutline } from 'ionicons/icons';
import { PagedList } from '../../components/lists/paged-list';
import { listPage } from '../../components/page-imports';
import { Notification } from '../../models/notification';
import { Dialogs } from '../../navigation/dialogs';
import { PageNavigator } from '../../navigation/page-navigator';
import { thisPage } from '../../navigation/this-page';
import { PushNotificationService } from '../../services/push-notification.service';
import { formatDate } from '../../util/dates';

/** The user's notifications. Closes with the one that was tapped, or with 'ALL' to mark all as read. */
@Component({
  selector: 'notifications-popover',
  templateUrl: './notifications.page.html',
  imports: [listPage],
})
export class NotificationsPopover {
  /** The list belongs to the bell, so that the pages loaded here are still there the next time. */
  readonly notifications = input.required<PagedList<Notification>>();
  /**
   * The type names the possible results; closing without a value means that nothing was chosen.
   */
  readonly page = thisPage<Notification | 'ALL'>();

  private readonly pages = inject(PageNavigator);
  private readonly dialogs = inject(Dialogs);

  /**
   * Read once when the popover is created, so the number stays the same while it is open, even if
   * the unread ones change.
   */
  protected readonly totalOfNonReadNotifications = inject(PushNotificationService).allNotifications().length;
  protected readonly formatDate = formatDate;
  protected readonly icons = { checkboxOutline, notificationsOutline, settingsOutline };

  protected async askToReadAllNotifications() {
    const confirmed = await this.dialogs.confirm({
      title: 'Ler todas notificações',
      message: 'Você deseja realmente marcar todas notificações como lidas?',
    });
    // Declining leaves the popover open and the notifications untouched.
    if (confirmed) await this.page.close('ALL');
  }

  /**
   * Closes only if the list is empty and the tap fell on a `state-row` or something inside it; a
   * tap elsewhere does nothing.
   */
  protected closeIfEmpty({ target }: Event) {
    if (this.notifications().isEmpty() && (target as Element).closest('state-row')) void this.page.close();
  }

  /**
   * Opens the settings without closing this popover or waiting for them.
   */
  protected openNotificationSettings() {
    void this.pages.openModal('NotificationConfigModal', { notificationType: 'push' });
  }
}
