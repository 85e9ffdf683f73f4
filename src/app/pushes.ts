import { inject, Injectable } from '@angular/core';
import { buildChatRoom } from '../models/chat-room';
import { changed, Reply, reply, sameId, text } from '../models/read';
import { User } from '../models/user';
import { DefaultCondoService } from '../navigation/default-condo.service';
import { Dialogs } from '../navigation/dialogs';
import { PageNavigator } from '../navigation/page-navigator';
import { PageStack } from '../navigation/page-stack';
import { push } from '../platform/push';
import { showWebPage } from '../platform/web-page';
import { BUILD_SETTINGS, isProductBuild } from '../services/build-settings';
import { PushNotificationService } from '../services/push-notification.service';
import { SessionService } from '../services/session.service';
import { UserService } from '../services/user.service';

/** Leads whoever taps a push to what it is about, in the condominium that it is from. */
@Injectable({ providedIn: 'root' })
export class Pushes {
  private readonly settings = inject(BUILD_SETTINGS);
  private readonly session = inject(SessionService);
  private readonly users = inject(UserService);
  private readonly hub = inject(PushNotificationService);
  private readonly condos = inject(DefaultCondoService);
  private readonly pages = inject(PageNavigator);
  private readonly stack = inject(PageStack);
  private readonly dialogs = inject(Dialogs);

  /** Tapped before anybody was in session: usually the tap that started the app. */
  private early?: Reply;

  listen() {
    push.start(this.settings.pushAppId, {
      received: data => this.hub.onPushNotificationReceived(data),
      tapped: data => void this.open(reply(data)),
    });
  }

  /** Makes the condominium of an early tap the one to start in. Where the user has no place there, the tap is forgotten. */
  async chooseCondo(user: User): Promise<User> {
    if (!this.early || sameId(this.early.condo, user.defaultCondo)) return user;
    const defaultCondo = user.approvedCondos.find(condo => sameId(condo, this.early?.condo));
    if (!defaultCondo) {
      this.early = undefined;
      return user;
    }
    await this.users.changeUserDefaultCondo(user._id, defaultCondo._id);
    return changed(user, { defaultCondo });
  }

  /** For the end of start-up. */
  async openEarly() {
    if (this.early) await this.open(this.early);
  }

  private async open(tapped: Reply) {
    if (tapped.type === 'OPEN_URL' && isProductBuild(this.settings)) return showWebPage(text(tapped.openUrl));
    const here = this.session.condo();
    if (!here) {
      this.early = tapped;
    } else if (sameId(tapped.condo, here)) {
      await this.show(tapped);
    } else if (!this.session.user()?.isApprovedOnCondo(tapped.condo)) {
      await this.dialogs.alert({
        title: 'Ops...',
        message: 'Você não pertence ao condomínio desta notificação.',
      });
    } else if (await this.condos.changeDefaultCondo(tapped.condo)) {
      await this.show(tapped);
    }
  }

  /** Only a chat message has a page of its own; the others just bring the app to the front. */
  private async show({ type, chatRoom }: Reply) {
    if (type !== 'CHAT-NEW-MESSAGE' || (await this.stack.isOnShow('GateChatRoomPage'))) return;
    await this.pages.push('GateChatRoomPage', { chatRoom: buildChatRoom(chatRoom) });
  }
}
