/*
 * Checks which badges count a notification, given its type, its occurrence and the user's units,
 * and when a public occurrence is ignored for a condominium.
 */
import { expect, test } from 'vitest';
import { Condo } from './condo';
import { Notification, type NotificationCategory } from './notification';
import { Residence } from './residence';

/**
 * The user's only unit. In the rows below, r1 and "12A" are therefore the user's own, while r9 and
 * "9Z" belong to others.
 */
const units = [new Residence({ _id: 'r1', identification: '12A' })];
/**
 * This order is also the order of the names in the expected strings, such as "feed gate".
 */
const categories: NotificationCategory[] = [
  ...([
    'feed',
    'gate',
    'condoResidents',
    'condoResidences',
    'reservation',
    'residence',
    'advertise',
  ] as const),
  ...(['maintenance', 'chat'] as const),
];

// A gate occurrence of another unit counts for the gate alone, and one without a unit counts for
// the feed too. A like never reaches the gate's badge. Unit names must match in case, and a
// residence that was sent outweighs the name in the message.
test.each([
  [{}, ''],
  [{ type: 'COMMENT-LIKE' }, ''],
  [{ type: 'OCCURRENCE-NEW', occurrence: 'o1' }, 'feed'],
  [{ type: 'OCCURRENCE-NEW', occurrence: { type: 'ADVICE', residence: 'r9' } }, 'feed'],
  [{ type: 'OCCURRENCE-NEW', occurrence: { type: 'GATE', residence: 'r9' } }, 'gate'],
  [{ type: 'OCCURRENCE-NEW', occurrence: { type: 'GATE', residence: 'r1' } }, 'feed gate'],
  [{ type: 'COMMENT-NEW', occurrence: { type: 'GATE' } }, 'feed gate'],
  [{ type: 'OCCURRENCE-LIKE', occurrence: { type: 'GATE' } }, 'feed'],
  [{ type: 'USER-REMOVED' }, 'condoResidents'],
  [{ type: 'USER-NEW-RESIDENCE-USER', message: 'Ana entrou em "12A"' }, 'condoResidences residence'],
  [{ type: 'USER-NEW-RESIDENCE-USER', message: 'Ana entrou em "12a"' }, 'condoResidences'],
  [
    { type: 'USER-NEW-RESIDENCE-USER', residence: { _id: 'r1' }, message: '"9Z"' },
    'condoResidences residence',
  ],
  [{ type: 'RESERVATION-REJECTED' }, 'reservation'],
  [{ type: 'ADVERTISE-NEW' }, 'advertise'],
  [{ type: 'MAINTENANCE-TICKET-NEW' }, 'maintenance'],
  [{ type: 'CHAT-NEW-MESSAGE' }, 'chat'],
])('%j counts for "%s"', (sent, expected) => {
  const notification = new Notification(sent);
  expect(categories.filter(category => notification.isFor(category, units)).join(' ')).toBe(expected);
});

test('a public occurrence is ignored where only the administration writes them', () => {
  const notification = new Notification({
    type: 'OCCURRENCE-NEW',
    occurrence: { type: 'PUBLIC' },
    condo: 'c1',
  });
  const open = new Condo({ params: { publicOccurrencesCreation: 'ANYONE' } });
  // A condominium without parameters doesn't let residents write public occurrences. With no
  // condominium at all, nothing is ignored.
  expect([new Condo({}), open, null].map(condo => notification.shouldIgnoreThisNotificaion(condo))).toEqual([
    true,
    false,
    false,
  ]);
  // The condominium can be given as a bare id or as an object.
  expect([notification.isFromCondo('c1'), notification.isFromCondo(new Condo('c2'))]).toEqual([true, false]);
});
