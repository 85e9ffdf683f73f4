/*
 * Checks which badges `UnreadMarks` gives to cards, and which identifiers it sends when
 * notifications are read. A mocked service records the requests. The tests share that mock and
 * `marks`, and both are set up afresh before each one. The five notifications concern three
 * records: works, pool and party.
 */
import { Injector, runInInjectionContext, signal } from '@angular/core';
import { beforeEach, expect, it, vi } from 'vitest';
import { Notification } from '../../models/notification';
import { PushNotificationService } from '../../services/push-notification.service';
import { UnreadMarks } from './unread-marks';

const readNotifications = vi.fn();
let marks: UnreadMarks;

/** The identifiers in each request that marks notifications as read. */
const requests = () => readNotifications.mock.calls.map(([ids]) => ids);

beforeEach(() => {
  // The mock outlives a test, so without this the calls of earlier tests would show up in
  // `requests`.
  readNotifications.mockClear();
  const unread = [
    { _id: 'n1', type: 'OCCURRENCE-NEW', occurrence: { _id: 'works', type: 'ADVICE' } },
    { _id: 'n2', type: 'COMMENT-NEW', occurrence: { _id: 'works', type: 'ADVICE' } },
    { _id: 'n3', type: 'COMMENT-NEW', occurrence: { _id: 'works', type: 'ADVICE' } },
    { _id: 'n4', type: 'SOMETHING-OF-TOMORROW', occurrence: { _id: 'pool', type: 'ADVICE' } },
    { _id: 'n5', type: 'OCCURRENCE-LIKE', occurrence: { _id: 'party', type: 'ADVICE' } },
  ].map(each => new Notification(each));
  const services = Injector.create({
    providers: [{ provide: PushNotificationService, useValue: { readNotifications } }],
  });
  // `UnreadMarks` calls `inject` in a field, so it can only be created inside an injection
  // context.
  marks = runInInjectionContext(services, () => new UnreadMarks(signal(unread)));
});

it('gives each card a badge for what is new about it', () => {
  expect(marks.of({ _id: 'works' })).toMatchObject({ newComments: 2, isNew: true, hasNewLike: false });
  expect(marks.of({ _id: 'party' })).toMatchObject({ newComments: 0, isNew: false, hasNewLike: true });
  expect(marks.of({ _id: 'garden' })).toBeUndefined();
});

it('marks the notifications about a tapped card as read once, also those without a badge', () => {
  for (const _id of ['works', 'works', 'pool', 'garden']) marks.read({ _id });
  // The second tap on "works" finds nothing unread, and "garden" never had anything, so neither
  // sends a request.
  expect(requests()).toEqual([['n1', 'n2', 'n3'], ['n4']]);
  expect(marks.of({ _id: 'works' })).toBeUndefined();
});

it('marks notifications as read whose record is gone, and keeps the badges of the others', () => {
  marks.readMissing([{ _id: 'works' }, { _id: 'party' }]);
  marks.readAll();
  // Only the record of n4 is missing from the list. `readAll` then sends the four that are still
  // unread, but doesn't remove them here, which is why the badge below remains.
  expect(requests()).toEqual([['n4'], ['n1', 'n2', 'n3', 'n5']]);
  expect(marks.of({ _id: 'works' })?.isNew).toBe(true);
});
