import { ApiResponseError } from './api-error';
import { type Body, isReply, sameId } from './read';

/**
 * What the user has changed in a form that edits a stored record. Create it as a field of the page.
 *
 * A save whose reply came too late may have been stored all the same. So whatever an earlier try has sent counts as changed,
 * even if the user has corrected it to what it was when the form opened.
 */
export class Changes {
  /** What the service may have stored, as far as this form knows: the edited record, and what each try has made of it. */
  readonly versions: Body[] = [];

  /**
   * Calls `send` with those members of a request's body that the user has changed in the `edited` record. An emptied member
   * is sent as empty. If nothing was changed, nothing is sent.
   */
  async save<Kind extends object, Result>(
    body: Kind,
    edited: object,
    send: (changes: Partial<Kind>) => Promise<Result>,
  ): Promise<Result | undefined> {
    const changes = this.toSend(body, edited);
    return Object.keys(changes).length ? send(changes) : undefined;
  }

  /**
   * The same members for a form that is always sent: settings, which it shows with their defaults even where the service has
   * stored none.
   */
  toSend<Kind extends object>(body: Kind, edited: object): Partial<Kind> {
    this.versions.push({ ...edited });
    const changes = changedMembers(body, this.versions);
    this.versions.push(Object.assign({} as Body, edited, body));
    return changes;
  }

  /**
   * The changes with the entries that others have added to these `stored` lists since the form was opened. The service
   * replaces a list whole, so call this within `save`, with lists that were read just before.
   */
  withAdded<Kind extends object>(changes: Kind, stored: Body, isSameEntry = isSameRecord): Kind {
    const merged = Object.entries(changes).map(([key, changed]: [string, unknown]) => {
      const now = stored[key];
      if (!Array.isArray(changed) || !Array.isArray(now)) return [key, changed];
      const known = this.versions.flatMap(version => version[key]);
      const added = now.filter(entry => !known.some(other => isSameEntry(entry, other)));
      return [key, [...changed, ...added]];
    });
    return Object.fromEntries(merged) as Kind;
  }
}

/** The record as the service sends it now or, if it refuses to, as it was `loaded` before. */
export const unlessRefused = <Kind>(reply: Promise<Kind>, loaded: Kind): Promise<Kind> =>
  reply.catch((error: unknown) => {
    if (error instanceof ApiResponseError) return loaded;
    throw error;
  });

/** The members of a new record that are not empty. One that is false or 0 is not. */
export const filledMembers = <Kind extends object>(body: Kind) => changedMembers(body, [{}]);

function changedMembers<Kind extends object>(body: Kind, versions: readonly Body[]): Partial<Kind> {
  const changed = Object.entries(body).filter(
    ([key, value]) => value !== undefined && versions.some(version => !isSame(value, version[key])),
  );
  return Object.fromEntries(changed) as Partial<Kind>;
}

/** An entry that this form has added was sent without the members that the service gives it, such as its identifier. */
const isSameRecord = (stored: unknown, known: unknown) => sameId(stored, known) || isSame(known, stored);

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
