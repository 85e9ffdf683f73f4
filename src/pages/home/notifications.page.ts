import { Component, computed, inject, input } from '@angular/core';
import { IonItem } from '@ionic/angular/ion-item';
import { arrowBack, checkboxOutline, notificationsOutline, settingsOutline } from 'ionicons/icons';
import { ListRows } from '../../components/lists/list-rows';
import { PagedList } from '../../components/lists/paged-list';
import { Row } from '../../components/lists/row.directive';
import { pageFrame } from '../../components/page-frame';
import { PersonPicture } from '../../components/people/person-picture';
import { Notification } from '../../models/notification';
import { Dialogs } from '../../navigation/dialogs';
import { Navigator } from '../../navigation/navigator';
import { thisPage } from '../../navigation/this-page';
import { PushNotificationService } from '../../services/push-notification.service';
import { formatDate } from '../../text/dates';

/** What the service has told the person. Hands back the notification that was tapped, or that all are to be read. */
@Component({
  selector: 'notifications-popover',
  templateUrl: './notifications.page.html',
  styleUrl: './notifications.page.css',
  imports: [pageFrame, IonItem, ListRows, Row, PersonPicture],
})
export class NotificationsPopover {
  /** The bell's own list: what loads here is there the next time. */
  readonly notifications = input.required<PagedList<Notification>>();
  readonly page = thisPage<Notification | 'ALL'>();

  private readonly pages = inject(Navigator);
  private readonly dialogs = inject(Dialogs);

  protected readonly totalOfNonReadNotifications = inject(PushNotificationService).allNotifications().length;
  protected readonly showGetMore = computed(
    () => this.notifications().hasMore() && this.notifications().status.isSuccess(),
  );
  protected readonly formatDate = formatDate;
  protected readonly icons = { arrowBack, checkboxOutline, notificationsOutline, settingsOutline };

  protected async askToReadAllNotifications() {
    const sure = await this.dialogs.ask({
      title: 'Ler todas notificações',
      message: 'Você deseja realmente marcar todas notificações como lidas?',
    });
    if (sure) await this.page.close('ALL');
  }

  protected openNotificationSettings() {
    void this.pages.openModal('NotificationConfigModal', { notificationType: 'push' });
  }
}
