import { type Body, isReply, sameId } from './read';

/**
 * The members of a request's body that differ from the `edited` record. The service keeps whatever a request leaves out, so
 * this saves only what the user has changed: anything else may be newer by now than the form shows. An emptied member is
 * sent as empty. For a new record, empty members are left out.
 *
 * The service replaces a list whole. With the lists as they are `stored` now, a changed one keeps what others have added.
 */
export function changedMembers<Kind extends object>(
  body: Kind,
  edited: object = {},
  stored: object = {},
): Partial<Kind> {
  const before: Body = { ...edited };
  const now: Body = { ...stored };
  const changed = Object.entries(body)
    .filter(([key, value]) => value !== undefined && !isSame(value, before[key]))
    .map(([key, value]) => [key, withAdded(value, before[key], now[key])]);
  return Object.fromEntries(changed) as Partial<Kind>;
}

/**
 * A changed list with the entries that others have added since it was loaded: those that are stored `now`, but neither in the
 * list nor in the one from `before`.
 */
export function withAdded(changed: unknown, before: unknown, now: unknown, isSameEntry = sameId): unknown {
  if (!Array.isArray(changed) || !Array.isArray(now)) return changed;
  const known: unknown[] = [...changed, ...(Array.isArray(before) ? before : [])];
  return [...changed, ...now.filter(entry => !known.some(other => isSameEntry(entry, other)))];
}

/** A body may contain only the identifier of a nested record, or only some of its members. */
function isSame(sent: unknown, stored: unknown): boolean {
  if (sent === stored) return true;
  if (isEmpty(sent) || isEmpty(stored)) return isEmpty(sent) && isEmpty(stored);
  if (Array.isArray(sent) && Array.isArray(stored))
    return sent.length === stored.length && sent.every((item, index) => isSame(item, stored[index]));
  if (isReply(sent) && isReply(stored)) return Object.keys(sent).every(key => isSame(sent[key], stored[key]));
  return sameId(sent, stored);
}

const isEmpty = (value: unknown) =>
  value === undefined || value === null || value === '' || (Array.isArray(value) && !value.length);
