import { computed, effect, inject, linkedSignal, Signal, untracked } from '@angular/core';
import { Notification, NotificationType } from '../../models/notification';
import { idOf, sameId } from '../../models/read';
import { PushNotificationService } from '../../services/push-notification.service';
import { FramedList } from './row.directive';

/** What the unread notifications about a record say, for the badge on its card. */
export interface NotificationBadge {
  readonly newComments: number;
  readonly isNew: boolean;
  readonly hasNewLike: boolean;
  /** A booking was approved, refused or cancelled. */
  readonly statusChange: boolean;
}

/**
 * The unread notifications that a page was opened with. It gives each card its badge, and marks the notifications as read at
 * the service. Create it as a field of the page: `readonly marks = new UnreadMarks(this.notifications)`.
 */
export class UnreadMarks {
  private readonly push = inject(PushNotificationService);
  private readonly unread;
  private readonly badges;

  constructor(notifications: Signal<readonly Notification[]>) {
    this.unread = linkedSignal(notifications);
    this.badges = computed(() => badgesOf(this.unread()));
  }

  /** The badge of a record's card; undefined without unread notifications. */
  of(record: { readonly _id: string }): NotificationBadge | undefined {
    return this.badges().get(record._id);
  }

  /** Marks the notifications about a record as read, or only those of one type. Call it when the user taps the card. */
  read(record: { readonly _id: string }, type?: NotificationType) {
    this.markRead(each => sameId(recordOf(each), record) && (!type || each.type === type));
  }

  /** Calls `readMissing` whenever the list is loaded to its end. */
  follow(list: FramedList<{ readonly _id: string }>, among?: () => readonly Notification[] | undefined) {
    effect(() => {
      if (!list.status.isSuccess() || list.hasMore()) return;
      const listed = list.items();
      untracked(() => this.readMissing(listed, among?.()));
    });
  }

  /**
   * Marks the notifications as read whose record is not in the complete list: it no longer exists, so the user could never
   * tap its card. Only those in `among` are considered; all by default.
   */
  readMissing(listed: readonly { readonly _id: string }[], among = this.unread()) {
    const listedIds = new Set(listed.map(idOf));
    const candidates = new Set(among);
    this.markRead(each => candidates.has(each) && !listedIds.has(idOf(recordOf(each))));
  }

  /** Marks all as read at the service. The cards of this page keep their badges until they are tapped. */
  readAll() {
    const all = this.unread();
    if (all.length) this.push.readNotifications(all.map(idOf));
  }

  private markRead(matches: (notification: Notification) => boolean) {
    const read = this.unread().filter(matches);
    if (!read.length) return;
    this.unread.update(all => all.filter(each => !read.includes(each)));
    this.push.readNotifications(read.map(idOf));
  }
}

const recordOf = ({ occurrence, reservation }: Notification) => occurrence ?? reservation;

/** The badges by the identifier of their record. */
function badgesOf(unread: readonly Notification[]): ReadonlyMap<string, NotificationBadge> {
  const badges = new Map<string, NotificationBadge>();
  for (const notification of unread) {
    const id = idOf(recordOf(notification));
    const { type } = notification;
    const { newComments = 0, isNew = false, hasNewLike = false, statusChange = false } = badges.get(id) ?? {};
    badges.set(id, {
      newComments: newComments + Number(notification.isNewCommentNotification()),
      isNew: isNew || notification.isNewOccurrenceNotification() || type === 'RESERVATION-CREATED',
      hasNewLike: hasNewLike || notification.isNewLikeNotification(),
      statusChange: statusChange || /^RESERVATION-(APPROVED|CANCELED|REJECTED)$/.test(type),
    });
  }
  return badges;
}
