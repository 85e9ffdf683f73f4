import { computed, inject, linkedSignal, Signal } from '@angular/core';
import { Notification } from '../../models/notification';
import { idOf, sameId } from '../../models/read';
import { PushNotificationService } from '../../services/push-notification.service';

/** What the card of a record shows of the unread notifications about it. */
export interface NotificationBadge {
  readonly newComments: number;
  readonly isNew: boolean;
  readonly hasNewLike: boolean;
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

  of(occurrence: { readonly _id: string }): NotificationBadge | undefined {
    return this.badges().get(occurrence._id);
  }

  /** The person has touched the card. */
  read(occurrence: { readonly _id: string }) {
    this.drop(each => sameId(each.occurrence, occurrence));
  }

  /** Nothing more is listed: what isn't there has gone, and nobody could ever touch its card. */
  readMissing(listed: readonly { readonly _id: string }[]) {
    const shown = new Set(listed.map(idOf));
    this.drop(({ occurrence }) => !shown.has(idOf(occurrence)));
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

/** By the occurrence's identifier. One that shows nothing is there too: its card can still be read. */
function badgesOf(unread: readonly Notification[]): ReadonlyMap<string, NotificationBadge> {
  const badges = new Map<string, NotificationBadge>();
  for (const notification of unread) {
    const id = idOf(notification.occurrence);
    const { newComments = 0, isNew = false, hasNewLike = false } = badges.get(id) ?? {};
    badges.set(id, {
      newComments: newComments + Number(notification.isNewCommentNotification()),
      isNew: isNew || notification.isNewOccurrenceNotification(),
      hasNewLike: hasNewLike || notification.isNewLikeNotification(),
    });
  }
  return badges;
}
