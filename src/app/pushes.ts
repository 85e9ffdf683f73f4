import { inject, Injectable } from '@angular/core';
import { buildChatRoom } from '../models/chat-room';
import { Reply, reply, sameId, text, withChanges } from '../models/read';
import { User } from '../models/user';
import { DefaultCondoService } from '../navigation/default-condo.service';
import { PageNavigator } from '../navigation/page-navigator';
import { PageStack } from '../navigation/page-stack';
import { push } from '../platform/push';
import { showWebPage } from '../platform/web-page';
import { BUILD_SETTINGS, isProductBuild } from '../services/build-settings';
import { OpenChatRooms } from '../services/open-chat-rooms';
import { PushNotificationService } from '../services/push-notification.service';
import { SessionService } from '../services/session.service';
import { UserService } from '../services/user.service';

/** Handles push notifications. A tap opens the page it is about, in the condominium that sent it. */
@Injectable({ providedIn: 'root' })
export class Pushes {
  private readonly settings = inject(BUILD_SETTINGS);
  private readonly session = inject(SessionService);
  private readonly users = inject(UserService);
  private readonly notifications = inject(PushNotificationService);
  private readonly condos = inject(DefaultCondoService);
  private readonly pages = inject(PageNavigator);
  private readonly stack = inject(PageStack);
  private readonly chatRooms = inject(OpenChatRooms);

  /** A push that was tapped before the user was logged in, usually to start the app. */
  private pending?: Reply;
  /** Resolves when the page of the last tapped push has opened. */
  private opened: Promise<unknown> = Promise.resolve();

  listen() {
    push.start(this.settings.pushAppId, {
      received: data => this.notifications.onPushNotificationReceived(data),
      tapped: data => void this.open(reply(data)),
    });
  }

  /** Starts the session in the pending push's condominium. The push is dropped if the user isn't a member there. */
  async chooseCondo(user: User): Promise<User> {
    if (!this.pending || sameId(this.pending.condo, user.defaultCondo)) return user;
    const defaultCondo = user.approvedCondos.find(condo => sameId(condo, this.pending?.condo));
    if (!defaultCondo) {
      this.pending = undefined;
      return user;
    }
    await this.users.changeUserDefaultCondo(user._id, defaultCondo._id);
    return withChanges(user, { defaultCondo });
  }

  /** Called at the end of start-up. */
  async openPending() {
    if (this.pending) await this.open(this.pending);
  }

  private async open(tapped: Reply) {
    if (tapped.type === 'OPEN_URL' && isProductBuild(this.settings)) return showWebPage(text(tapped.openUrl));
    if (!this.session.condo()) this.pending = tapped;
    else if (await this.condos.showCondoOf(tapped)) await this.showInTurn(tapped);
  }

  /** One after the other, so that the page of the push that was tapped last is on top. */
  private showInTurn(tapped: Reply) {
    const opened = this.opened.then(() => this.show(tapped));
    this.opened = opened.catch(() => undefined);
    return opened;
  }

  /** Only a chat message opens a page, unless its room is on show. Other pushes just bring the app to the front. */
  private async show({ type, chatRoom }: Reply) {
    if (type !== 'CHAT-NEW-MESSAGE') return;
    if (this.chatRooms.isTopmost(chatRoom) && (await this.stack.isVisible('GateChatRoomPage'))) return;
    await this.pages.push('GateChatRoomPage', { chatRoom: buildChatRoom(chatRoom) });
  }
}
