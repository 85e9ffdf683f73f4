import { type Body, isReply, sameId } from './read';

/**
 * The members of a request's body that differ from the `edited` record. The service keeps whatever a request leaves out, so
 * this saves only what the user has changed: anything else may be newer by now than the form shows. An emptied member is
 * sent as empty. For a new record, empty members are left out.
 */
export function changedMembers<Kind extends object>(body: Kind, edited: object = {}): Partial<Kind> {
  const before: Body = { ...edited };
  const changed = Object.entries(body).filter(
    ([key, value]) => value !== undefined && !isSame(value, before[key]),
  );
  return Object.fromEntries(changed) as Partial<Kind>;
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
