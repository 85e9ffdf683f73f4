/** What the service sent for a record. Any member may be missing, null or of another kind. */
export type Reply = Readonly<Record<string, unknown>>;

/** What is sent to the service for a record. */
export type Body = Record<string, unknown>;

/** From nothing, a bare identifier or a reply: always something to read from. */
export function reply(value: unknown): Reply {
  return isReply(value) ? value : { _id: value };
}

export function isReply(value: unknown): value is Reply {
  return typeof value === 'object' && value !== null && !Array.isArray(value);
}

export function text(value: unknown): string {
  return typeof value === 'string' || typeof value === 'number' ? String(value) : '';
}

/** One of the words a field can hold. A word that this app does not know yet stays as it came. */
export function word<Word extends string>(value: unknown): Word | '';
export function word<Word extends string>(value: unknown, otherwise: Word): Word;
export function word(value: unknown, otherwise = '') {
  return text(value) || otherwise;
}

export function number<Otherwise>(value: unknown, otherwise: Otherwise): number | Otherwise {
  return typeof value === 'number' ? value : otherwise;
}

export function flag(value: unknown, otherwise = false): boolean {
  return typeof value === 'boolean' ? value : otherwise;
}

export function date(value: unknown): Date | null {
  const read = new Date(value instanceof Date ? value : text(value) || NaN);
  return isNaN(+read) ? null : read;
}

/** The elements that `build` makes something of. */
export function list<Item>(value: unknown, build: (element: unknown) => Item | null): Item[] {
  return Array.isArray(value) ? value.filter(isPresent).map(build).filter(isPresent) : [];
}

/** A record inside another, or null. One that is built already is kept as it is. */
export function nested<Kind>(kind: new (value: unknown) => Kind, value: unknown): Kind | null {
  if (value instanceof kind) return value;
  return value ? new kind(value) : null;
}

export function nestedList<Kind>(kind: new (value: unknown) => Kind, value: unknown): Kind[] {
  return list(value, element => nested(kind, element));
}

/** A record of settings as sent, with what it lacks filled in. */
export function settings<Kind extends object>(value: unknown, defaults: Kind): Readonly<Kind> {
  if (!isReply(value)) return defaults;
  const sent = Object.entries(value).filter(([, member]) => isPresent(member));
  return { ...defaults, ...Object.fromEntries(sent) };
}

/** The identifier itself, or that of the record. */
export function idOf(value: unknown): string {
  return text(reply(value)._id);
}

/** Whether both mean the same record, each given whole or as its identifier. */
export function sameId(one: unknown, other: unknown): boolean {
  const id = idOf(one);
  return id !== '' && id === idOf(other);
}

/** All but the one that is gone, given whole or as its identifier. */
export function without<Kind>(records: readonly Kind[], gone: unknown): Kind[] {
  return records.filter(record => !sameId(record, gone));
}

/** Each record once, where it stands first. */
export function withoutRepeats<Kind>(records: readonly Kind[]): Kind[] {
  return records.filter((record, place) => !records.slice(0, place).some(earlier => sameId(earlier, record)));
}

/** The label of a stored word, or "" for a word outside the table. */
export function labelOf(labels: Readonly<Record<string, string>>, stored: string): string {
  return Object.hasOwn(labels, stored) ? labels[stored] : '';
}

/** A copy of a record with some fields replaced: what screens show is replaced, never written to. */
export function changed<Kind extends object>(record: Kind, changes: Partial<Kind>): Kind {
  return Object.assign(Object.create(Object.getPrototypeOf(record)), record, changes);
}

/** The members of a request body that a record sends as it holds them. What is not set is left out. */
export function pick<Kind>(record: Kind, keys: readonly (keyof Kind & string)[]): Body {
  return Object.fromEntries(keys.map(key => [key, record[key]]).filter(([, value]) => isPresent(value)));
}

function isPresent<Value>(value: Value): value is NonNullable<Value> {
  return value !== null && value !== undefined;
}
