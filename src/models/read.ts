/** A record as the service sent it. Any member may be missing, null or of another type. */
export type Reply = Readonly<Record<string, unknown>>;

/** The body of a request that saves a record. */
export type Body = Record<string, unknown>;

/** Converts a value to a record that can be read: a bare identifier becomes `{ _id }`. */
export function reply(value: unknown): Reply {
  return isReply(value) ? value : { _id: value };
}

export function isReply(value: unknown): value is Reply {
  return typeof value === 'object' && value !== null && !Array.isArray(value);
}

export function text(value: unknown): string {
  return typeof value === 'string' || typeof value === 'number' ? String(value) : '';
}

/** Reads an enum value. One that the app doesn't know yet is kept. */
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

/** Builds each element of an array, and leaves out those for which `build` returns null. */
export function list<Item>(value: unknown, build: (element: unknown) => Item | null): Item[] {
  return Array.isArray(value) ? value.filter(isPresent).map(build).filter(isPresent) : [];
}

/** Builds a nested record, or null if there is none. An instance is kept as it is. */
export function nested<Kind>(kind: new (value: unknown) => Kind, value: unknown): Kind | null {
  if (value instanceof kind) return value;
  return value ? new kind(value) : null;
}

export function nestedList<Kind>(kind: new (value: unknown) => Kind, value: unknown): Kind[] {
  return list(value, element => nested(kind, element));
}

/** Reads settings, with defaults for missing members. */
export function settings<Kind extends object>(value: unknown, defaults: Kind): Readonly<Kind> {
  if (!isReply(value)) return defaults;
  const sent = Object.entries(value).filter(([, member]) => isPresent(member));
  return { ...defaults, ...Object.fromEntries(sent) };
}

/** The identifier of a record, which may be given as the bare identifier itself. */
export function idOf(value: unknown): string {
  return text(reply(value)._id);
}

/** Whether both are the same record, each given as a record or an identifier. */
export function sameId(one: unknown, other: unknown): boolean {
  const id = idOf(one);
  return id !== '' && id === idOf(other);
}

/** The records without one of them, given as a record or an identifier. */
export function without<Kind>(records: readonly Kind[], gone: unknown): Kind[] {
  return records.filter(record => !sameId(record, gone));
}

/** Removes duplicates, and keeps the first of each. */
export function withoutRepeats<Kind>(records: readonly Kind[]): Kind[] {
  return records.filter((record, place) => !records.slice(0, place).some(earlier => sameId(earlier, record)));
}

/** The label of an enum value, or "" for an unknown value. */
export function labelOf(labels: Readonly<Record<string, string>>, stored: string): string {
  return Object.hasOwn(labels, stored) ? labels[stored] : '';
}

/** A copy of a record with some members replaced. Records are never modified, since signals compare by identity. */
export function withChanges<Kind extends object>(record: Kind, changes: Partial<Kind>): Kind {
  return Object.assign(Object.create(Object.getPrototypeOf(record)), record, changes);
}

/** Picks members for a request's body, without those that are null or undefined. */
export function pick<Kind>(record: Kind, keys: readonly (keyof Kind & string)[]): Body {
  return Object.fromEntries(keys.map(key => [key, record[key]]).filter(([, value]) => isPresent(value)));
}

function isPresent<Value>(value: Value): value is NonNullable<Value> {
  return value !== null && value !== undefined;
}
