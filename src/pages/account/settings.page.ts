import { Component, inject } from '@angular/core';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonListHeader } from '@ionic/angular/ion-list-header';
import { pageFrame } from '../../components/page-frame';
import { PersonPicture } from '../../components/people/person-picture';
import { Dialogs } from '../../navigation/dialogs';
import { Navigator } from '../../navigation/navigator';
import { SessionService } from '../../services/session.service';
import { Channel } from './notification-preferences';

/** The way to the person's own data and to what the phone is notified of. */
@Component({
  selector: 'settings-page',
  templateUrl: './settings.page.html',
  styleUrl: './settings.page.css',
  imports: [pageFrame, IonItem, IonLabel, IonList, IonListHeader, PersonPicture],
})
export class SettingsPage {
  private readonly pages = inject(Navigator);
  private readonly dialogs = inject(Dialogs);
  protected readonly user = inject(SessionService).user;

  protected async editUserInfo() {
    if (await this.pages.openModal('UserPage')) await this.dialogs.toast('Dados atualizados');
  }

  protected editNotification(notificationType: Channel) {
    void this.pages.openModal('NotificationConfigModal', { notificationType });
  }
}
