import { computed, inject, Injectable, linkedSignal } from '@angular/core';
import { Subject } from 'rxjs';
import { Notification, NotificationCategory } from '../models/notification';
import { idOf, isReply, pick, sameId, without } from '../models/read';
import { User } from '../models/user';
import { push } from '../platform/push';
import { vibrate } from '../platform/vibration';
import { Query } from './http/query';
import { NotificationService } from './notification.service';
import { SessionService } from './session.service';
import { UserService } from './user.service';

const TAGS = ['_id', 'firstName', 'lastName', 'phones', 'email'] as const;

/** Gives the unread notifications as they are after one was pushed or some were read. */
type Change = (unread: readonly Notification[]) => readonly Notification[];

/**
 * The unread notifications that all badges count. The lists hold those of the session's condominium, and update when
 * the user or the condominium changes.
 *
 * While they are loaded, some are read and others are pushed. The reply may be older than that, so these changes are made to
 * it again.
 */
@Injectable({ providedIn: 'root' })
export class PushNotificationService {
  private readonly session = inject(SessionService);
  private readonly users = inject(UserService);
  private readonly notifications = inject(NotificationService);

  private readonly userId = computed(() => this.session.user()?._id);
  /** Emptied when another user logs in. */
  private readonly unread = linkedSignal<string | undefined, readonly Notification[]>({
    source: this.userId,
    computation: () => [],
  });
  /** All changes since the log-in, in order. */
  private readonly changes = linkedSignal<string | undefined, readonly Change[]>({
    source: this.userId,
    computation: () => [],
  });
  /** Those that the service hasn't confirmed yet: even a reply that is requested now may lack them. */
  private readonly unconfirmed = new Set<Change>();
  private readonly units = computed(() => this.session.user()?.getResidences() ?? []);
  private readonly ofCondo = computed(() =>
    this.unread().filter(each => each.isFromCondo(this.session.condo()) && !isOrphan(each)),
  );

  /** Those of all condominiums, in order of arrival. */
  readonly allNotifications = this.unread.asReadonly();
  readonly feedNotifications = this.listOf('feed');
  readonly gateNotifications = this.listOf('gate');
  readonly condoResidentsNotifications = this.listOf('condoResidents');
  readonly condoResidencesNotifications = this.listOf('condoResidences');
  readonly reservationNotifications = this.listOf('reservation');
  /** About the user's own units. */
  readonly residenceNotifications = this.listOf('residence');
  readonly advertisesNotifications = this.listOf('advertise');

  /** Emits when a condominium has approved the user. */
  readonly approvals = new Subject<Notification>();

  /** Loads all unread notifications, for `setUserNotifications`. */
  readonly loadUserNotifications = () => this.upToDate(this.notifications.getMyNotifications());

  setUserNotifications(loaded: () => readonly Notification[]) {
    const unread = loaded();
    this.unread.set(unread);
    this.readOrphans(unread);
  }

  /** Marks all as read, also those that are not loaded yet. If that fails, the badges stay as they are. */
  async readAllNotifications() {
    const markAll = async () => {
      await this.notifications.markAllUserNotificationsAsRead('me');
      return [];
    };
    const pushedSince = (await this.upToDate(markAll()))();
    this.change(() => pushedSince);
  }

  /** Empties every badge. No page uses it yet: a log-out empties them by itself. */
  clearNotifications() {
    this.change(() => []);
  }

  /** Removes them from every badge at once, without waiting for the service. */
  readNotifications(ids: readonly string[]) {
    const read = new Set(ids);
    void this.read(({ _id }) => read.has(_id), ids);
  }

  /** Does the same with those about the messages of a chat room. */
  readAllChatRoomUserNotifications(chatRoom: string) {
    void this.read(isAbout(chatRoom), { type: 'CHAT-NEW-MESSAGE', chatRoom, read: false });
  }

  /** Removes them from every badge only: the service marks them as read when the room is opened again. */
  hideChatRoomNotifications(chatRoom: string) {
    this.change(all => all.filter(each => !isAbout(chatRoom)(each)));
  }

  /** Adds a notification that was pushed while the app is open. */
  onPushNotificationReceived(data: unknown) {
    const condo = this.session.condo();
    if (!this.session.user() || !isReply(data)) return;
    const pushed = new Notification({ ...data, isPush: true });
    const add: Change = all => [...without(all, pushed), pushed];
    if (pushed.isFromCondo(condo) && pushed.shouldIgnoreThisNotificaion(condo)) {
      void this.markRead([pushed._id]);
    } else if (pushed.isUserApprovedOnCondo()) {
      void vibrate(200);
      this.approvals.next(pushed);
    } else if (!pushed.isFromCondo(condo)) {
      // Not counted now, but a reply that is on its way is about all condominiums.
      this.changes.update(all => [...all, add]);
    } else {
      this.change(add);
      this.readOrphans([pushed]);
      if (pushed.shouldUpdateUser()) this.users.refreshUser().catch(() => undefined);
      void vibrate(400, 100, 400);
    }
  }

  readonly sendPushTags = (user: User) => push.setTags(pick(user, TAGS));
  readonly deletePushTags = () => push.deleteTags(TAGS);

  private listOf(category: NotificationCategory) {
    return computed(() => this.ofCondo().filter(each => each.isFor(category, this.units())));
  }

  /** The reply to a request that was just sent, with all changes that it may lack when it is shown. */
  private async upToDate(reply: Promise<readonly Notification[]>) {
    const unconfirmed = [...this.unconfirmed];
    const { length } = this.changes();
    const loaded = await reply;
    return () =>
      [...unconfirmed, ...this.changes().slice(length)].reduce((all, change) => change(all), loaded);
  }

  private change(change: Change) {
    this.unread.update(change);
    this.changes.update(all => [...all, change]);
  }

  private async read(isRead: (notification: Notification) => boolean, which: readonly string[] | Query) {
    const change: Change = all => all.filter(each => !isRead(each));
    this.change(change);
    this.unconfirmed.add(change);
    await this.markRead(which);
    this.unconfirmed.delete(change);
  }

  private readOrphans(arrived: readonly Notification[]) {
    const condo = this.session.condo();
    void this.markRead(arrived.filter(each => each.isFromCondo(condo) && isOrphan(each)).map(idOf));
  }

  private async markRead(which: readonly string[] | Query) {
    const user = this.session.user();
    if (user) await this.notifications.readNotifications(user._id, which);
  }
}

const isAbout = (chatRoom: string) => (notification: Notification) =>
  notification.isFor('chat') && sameId(notification.chatRoom, chatRoom);

/** Its record has been deleted, so no page would ever mark it as read. */
function isOrphan(notification: Notification) {
  return notification.isFor('feed') && !notification.occurrence;
}
