import { computed, inject, Injectable, linkedSignal } from '@angular/core';
import { Subject } from 'rxjs';
import { Notification, NotificationCategory } from '../models/notification';
import { idOf, isReply, pick, without } from '../models/read';
import { User } from '../models/user';
import { push } from '../platform/push';
import { vibrate } from '../platform/vibration';
import { NotificationService } from './notification.service';
import { SessionService } from './session.service';
import { UserService } from './user.service';

const TAGS = ['_id', 'firstName', 'lastName', 'phones', 'email'] as const;

/**
 * The unread notifications that all badges count. The lists hold those of the session's condominium, and update when
 * the user or the condominium changes.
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

  setUserNotifications(unread: readonly Notification[]) {
    this.unread.set(unread);
    this.readOrphans(unread);
  }

  /** Empties every badge. No page uses it yet: a log-out empties them by itself. */
  clearNotifications() {
    this.unread.set([]);
  }

  /** Removes them from every badge at once, without waiting for the service. */
  readNotifications(ids: readonly string[]) {
    const read = new Set(ids);
    this.unread.update(all => all.filter(({ _id }) => !read.has(_id)));
    this.markRead(ids);
  }

  /** Adds a notification that was pushed while the app is open. */
  onPushNotificationReceived(data: unknown) {
    const condo = this.session.condo();
    if (!this.session.user() || !isReply(data)) return;
    const pushed = new Notification({ ...data, isPush: true });
    if (pushed.shouldIgnoreThisNotificaion(condo)) {
      this.markRead([pushed._id]);
    } else if (pushed.isUserApprovedOnCondo()) {
      void vibrate(200);
      this.approvals.next(pushed);
    } else if (pushed.isFromCondo(condo)) {
      this.unread.update(all => [...without(all, pushed), pushed]);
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

  private readOrphans(arrived: readonly Notification[]) {
    const condo = this.session.condo();
    this.markRead(arrived.filter(each => each.isFromCondo(condo) && isOrphan(each)).map(idOf));
  }

  private markRead(ids: readonly string[]) {
    const user = this.session.user();
    if (user) void this.notifications.readNotifications(user._id, ids);
  }
}

/** Its record has been deleted, so no page would ever mark it as read. */
function isOrphan(notification: Notification) {
  return notification.isFor('feed') && !notification.occurrence;
}
