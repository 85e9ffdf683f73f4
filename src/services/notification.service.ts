import { inject, Injectable } from '@angular/core';
import { Notification } from '../models/notification';
import { pick } from '../models/read';
import type { User } from '../models/user';
import { webPush } from '../platform/push';
import { HttpService, OUTDATES_NOTHING } from './http/http.service';
import { v1 } from './http/path';
import { Query } from './http/query';
import { itemsOf, many } from './http/replies';
import { resource } from './http/resource';
import { withTimeout } from './http/timeout';

const notification = (raw: unknown) => new Notification(raw);

/** A user's notifications. "me" is the current user. */
@Injectable({ providedIn: 'root' })
export class NotificationService {
  private readonly http = inject(HttpService);
  private readonly notifications = (user: string) =>
    resource(this.http, v1`users/${user}/notifications`, notification);

  readonly getUserNotifications = (user: string, query?: Query) => this.notifications(user).list(query);
  /** All unread notifications, with the fields that the badges need. */
  async getMyNotifications(): Promise<Notification[]> {
    const sent = await this.http.get(v1`users/me/notifications`, UNREAD);
    const raw = many(sent, each => each);
    const unread: Notification[] = [];
    // Builds thousands of records in batches, so that taps are handled in between.
    while (unread.length < raw.length) {
      unread.push(...raw.slice(unread.length, unread.length + 50).map(notification));
      await new Promise(resolve => setTimeout(resolve));
    }
    return unread;
  }

  readonly markAllUserNotificationsAsRead = (user: string) =>
    this.http.put(v1`users/${user}/notifications`, {}, OUTDATES_NOTHING);
  /** Marks notifications as read, by their identifiers or by a filter. It never fails: errors are ignored. */
  async readNotifications(user: string, which: readonly string[] | Query): Promise<void> {
    if (Array.isArray(which) && !which.length) return;
    await withTimeout(() => this.mark(user, which), { retries: 3 }).catch(() => undefined);
  }

  // No page uses these yet.
  readonly getNotificationsForUser = itemsOf(this.getUserNotifications);
  readonly countUserNonReadNotifications = (user: string) =>
    this.http.get(v1`users/${user}/notifications`, { read: false, $count: true });
  readonly getUserNotificationById = (user: string, id: string, query?: Query) =>
    this.notifications(user).get(id, query);
  readonly readNotification = (user: string, id: string) => this.readNotifications(user, [id]);
  /** Unlike `readNotifications`, it can fail. */
  readonly markUserNotificationAsRead = (user: string, id: string) => this.mark(user, [id]);

  readonly registerUserOnWebPush = (user: User) =>
    webPush.setTags(pick(user, ['_id', 'firstName', 'lastName', 'phone', 'email']));
  readonly unregisterUserOnWebPush = () =>
    webPush.deleteTags(['_id', 'firstName', 'lastName', 'phones', 'email', 'phone']);

  private mark(user: string, which: readonly string[] | Query) {
    const filter = Array.isArray(which) ? { _id: { $in: which } } : which;
    return this.http.put(v1`users/${user}/notifications/`, filter, OUTDATES_NOTHING);
  }
}

/** What a list of notifications shows, and what the dashboard needs to open the right page. */
export const WITH_SUBJECT = {
  $populate: [
    { path: 'occurrence', select: 'type subType residence viewers.residences' },
    {
      path: 'createdBy',
      select: 'firstName lastName picture',
      populate: [{ path: 'picture', select: 'url thumbnail' }],
    },
  ],
} satisfies Query;

const UNREAD: Query = { ...WITH_SUBJECT, read: false };
