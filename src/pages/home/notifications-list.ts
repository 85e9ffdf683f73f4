/*
 * Keeps two views of the notifications in step: the push service's unread ones, which give the
 * badge its number, and a paged list that is handed to the popover. One effect adds pushed
 * notifications to the paged list, another marks as read those that leave the unread ones. What
 * the popover closes with decides whether one notification is opened, all are marked as read, or
 * nothing happens.
 */
import { afterNextRender, Component, effect, inject, output, untracked } from '@angular/core';
import { IonBadge } from '@ionic/angular/ion-badge';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { notifications } from 'ionicons/icons';
import { PagedList } from '../../components/lists/paged-list';
import { Notification } from '../../models/notification';
import { idOf, withChanges } from '../../models/read';
import { Actions } from '../../navigation/actions';
import { PageNavigator } from '../../navigation/page-navigator';
import { NotificationService, WITH_SUBJECT } from '../../services/notification.service';
import { PushNotificationService } from '../../services/push-notification.service';

/** The bell in the dashboard's bar, with the number of unread notifications. A tap opens their list. */
@Component({
  selector: 'notifications-list',
  imports: [IonBadge, IonButton, IonIcon],
  template: `
    @let count = unread().length;
    <ion-button
      fill="clear"
      [attr.aria-label]="count ? 'Notificações, ' + count + ' não lidas' : 'Notificações'"
      (click)="listNotifications()"
    >
      <ion-icon slot="icon-only" [icon]="icons.notifications" aria-hidden="true" />
    </ion-button>
    @if (count) {
      <ion-badge color="danger" aria-hidden="true">{{ count }}</ion-badge>
    }
  `,
  styleUrl: './notifications-list.css',
})
export class NotificationsListComponent {
  // eslint-disable-next-line @angular-eslint/no-output-on-prefix
  readonly onNotificationClick = output<Notification>();

  private readonly service = inject(NotificationService);
  private readonly push = inject(PushNotificationService);
  private readonly pages = inject(PageNavigator);
  private readonly actions = inject(Actions);

  /**
   * The service's own signal, not a copy, so the badge follows changes made elsewhere.
   */
  protected readonly unread = this.push.allNotifications;
  protected readonly icons = { notifications };
  private readonly notifications = new PagedList<Notification>({
    size: 20,
    timeoutMs: Infinity,
    load: ({ $limit, $page }) =>
      this.service.getUserNotifications('me', { ...WITH_SUBJECT, $limit, $sort: '-createdAt', $page }),
  });

  constructor() {
    afterNextRender(() => this.notifications.start());
    // Each run goes through all pushed notifications again, and addToList skips those already
    // listed. One without an _id is left out, since it couldn't be recognised the next time.
    effect(() =>
      this.unread()
        .filter(({ isPush, _id }) => isPush && _id)
        .forEach(pushed => this.addToList(pushed)),
    );
    // The unread ones of the previous run. It is a plain variable, so writing it doesn't trigger
    // the effect.
    let before: readonly Notification[] = [];
    // Compares two runs: if A and B were unread and now only B is, A gets marked as read. The
    // first run compares with an empty list and marks nothing.
    effect(() => {
      const unreadIds = new Set(this.unread().map(idOf));
      const read = before.filter(({ _id }) => !unreadIds.has(_id));
      before = this.unread();
      // Read on another page: the list shows it too.
      untracked(() => read.forEach(each => this.notifications.change(each, { read: true })));
    });
  }

  protected async listNotifications() {
    // Closing without a choice gives no value, and then neither branch runs.
    const chosen = await this.pages.openModal('NotificationsPopover', { notifications: this.notifications });
    if (chosen === 'ALL') await this.readAllNotifications();
    else if (chosen) this.open(chosen);
  }

  /**
   * The push service, the list and the listener are all told here; the latter two get the same
   * notification, already marked as read.
   */
  private open(notification: Notification) {
    this.push.readNotifications([notification._id]);
    const read = withChanges(notification, { read: true });
    this.notifications.replace(read);
    this.onNotificationClick.emit(read);
  }

  private async readAllNotifications() {
    // Asked for before the request is sent, not after it.
    const listed = this.notifications.items();
    const done = await this.actions.run({
      concurrent: true,
      timeoutMs: Infinity,
      send: () => this.push.readAllNotifications(),
      failure: { toast: 'Não foi possível ler as notificações', duration: 3000 },
    });
    // Without success the list keeps its unread marks.
    if (!done) return;
    for (const notification of listed) this.notifications.change(notification, { read: true });
  }

  /** The bell counts a pushed notification at once, so its list must hold it too. */
  private addToList(pushed: Notification) {
    if (!this.notifications.items().some(({ _id }) => _id === pushed._id)) this.notifications.add(pushed);
  }
}
