import { computed, effect, inject, linkedSignal, Signal, untracked } from '@angular/core';
import { Notification, NotificationType } from '../../models/notification';
import { idOf, sameId } from '../../models/read';
import { PushNotificationService } from '../../services/push-notification.service';
import { FramedList } from './row.directive';

/** What the card of a record shows of the unread notifications about it. */
export interface NotificationBadge {
  readonly newComments: number;
  readonly isNew: boolean;
  readonly hasNewLike: boolean;
  /** A booking was approved, refused or cancelled. */
  readonly statusChange: boolean;
}

/**
 * The unread notifications that a page was opened with: the marks on its cards, and what has been read. Create it as a
 * field of the page: `readonly marks = new UnreadMarks(this.notifications)`.
 */
export class UnreadMarks {
  private readonly push = inject(PushNotificationService);
  private readonly unread;
  private readonly badges;

  constructor(given: Signal<readonly Notification[]>) {
    this.unread = linkedSignal(given);
    this.badges = computed(() => badgesOf(this.unread()));
  }

  of(record: { readonly _id: string }): NotificationBadge | undefined {
    return this.badges().get(record._id);
  }

  /** The person has touched the card, or the part of it that shows one type of them. */
  read(record: { readonly _id: string }, type?: NotificationType) {
    this.drop(each => sameId(subjectOf(each), record) && (!type || each.type === type));
  }

  /** Reads what is missing whenever the list has come to its end; `among` narrows what may be read so. */
  follow(list: FramedList<{ readonly _id: string }>, among?: () => readonly Notification[] | undefined) {
    effect(() => {
      if (!list.status.isSuccess() || list.hasMore()) return;
      const listed = list.items();
      untracked(() => this.readMissing(listed, among?.()));
    });
  }

  /** Nothing more is listed: what isn't there has gone, and nobody could ever touch its card. */
  readMissing(listed: readonly { readonly _id: string }[], among = this.unread()) {
    const shown = new Set(listed.map(idOf));
    const meant = new Set(among);
    this.drop(each => meant.has(each) && !shown.has(idOf(subjectOf(each))));
  }

  /** On every badge but those of this page's cards, which stay until they are touched. */
  readAll() {
    const all = this.unread();
    if (all.length) this.push.readNotifications(all.map(idOf));
  }

  private drop(isRead: (notification: Notification) => boolean) {
    const read = this.unread().filter(isRead);
    if (!read.length) return;
    this.unread.update(all => all.filter(each => !read.includes(each)));
    this.push.readNotifications(read.map(idOf));
  }
}

const subjectOf = ({ occurrence, reservation }: Notification) => occurrence ?? reservation;

/** By the record's identifier. One that shows nothing is there too: its card can still be read. */
function badgesOf(unread: readonly Notification[]): ReadonlyMap<string, NotificationBadge> {
  const badges = new Map<string, NotificationBadge>();
  for (const notification of unread) {
    const id = idOf(subjectOf(notification));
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
