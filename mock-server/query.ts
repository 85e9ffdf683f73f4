import { badRequest } from './http-error.ts';

/** A query as sent: texts, and records and lists of them. Filters in a JSON body hold other plain values too. */
export type JsonObject = Record<string, unknown>;

const longestPattern = 2000;

/** Reads `a[b][0]=c` and `a=c` alike. Lists may start above 0 and have gaps. */
export function readQuery(search: string): JsonObject {
  const query: JsonObject = Object.create(null);
  for (const [name, value] of new URLSearchParams(search)) {
    const path = name.split(/\]\[|\[|\]$/).filter((part, index, all) => part || index < all.length - 1);
    if (path.length > 20) throw badRequest('query too deep');
    let at = query;
    for (const part of path.slice(0, -1)) {
      if (!isObject(at[part])) at[part] = Object.create(null);
      at = at[part] as JsonObject;
    }
    at[path.at(-1) ?? ''] = value;
  }
  return listsIn(query) as JsonObject;
}

function listsIn(value: unknown): unknown {
  if (!isObject(value)) return value;
  const entries = Object.entries(value).map(([key, inner]) => [key, listsIn(inner)] as const);
  if (entries.length && entries.every(([key]) => /^\d+$/.test(key))) return entries.map(([, inner]) => inner);
  return Object.fromEntries(entries);
}

export const isObject = (value: unknown): value is JsonObject =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

export const asList = (value: unknown): unknown[] =>
  Array.isArray(value) ? value : value === undefined || value === null ? [] : [value];

export const omit = (record: JsonObject, fields: string[]): JsonObject =>
  Object.fromEntries(Object.entries(record).filter(([field]) => !fields.includes(field)));

export const pick = (record: JsonObject, fields: string[]): JsonObject =>
  Object.fromEntries(Object.entries(record).filter(([field]) => fields.includes(field)));

export const splitWords = (value: unknown) =>
  typeof value === 'string' ? value.split(/\s+/).filter(Boolean) : [];

/** The conditions of a query: everything that does not shape the reply. */
export const conditionsOf = (query: JsonObject) =>
  omit(query, ['$populate', '$select', '$sort', '$limit', '$page', '$count', '$push']);

/** Makes one test of the conditions, so that a long list is checked quickly and a bad query is refused once. */
export function matcher(conditions: unknown): (record: unknown) => boolean {
  if (!isObject(conditions)) throw badRequest('a condition names a field');
  const tests = Object.entries(conditions).map(([key, wanted]) => {
    if (key === '$and' || key === '$or') {
      const parts = asList(wanted).map(matcher);
      return (record: unknown) =>
        key === '$and' ? parts.every(test => test(record)) : parts.some(test => test(record));
    }
    if (key.startsWith('$')) throw badRequest(`unknown operator ${key}`);
    const test = fieldTest(wanted);
    const path = key.split('.');
    return (record: unknown) => test(valuesAt(record, path));
  });
  return record => tests.every(test => test(record));
}

/** What a dotted path leads to. A list on the way, and a list at its end, counts with each of its elements. */
function valuesAt(value: unknown, path: string[]): unknown[] {
  if (!path.length) return Array.isArray(value) ? [value, ...value] : [value];
  const [key = '', ...rest] = path;
  if (Array.isArray(value)) {
    if (/^\d+$/.test(key)) return key in value ? valuesAt(value[Number(key)], rest) : [];
    return value.flatMap(element => valuesAt(element, path));
  }
  return isObject(value) && Object.hasOwn(value, key) ? valuesAt(value[key], rest) : [];
}

type FieldTest = (values: unknown[]) => boolean;

const anyOf = (test: (value: unknown) => boolean) => (values: unknown[]) => values.some(test);

/** Each operator reads what it is given once and makes the test. */
const operators: Record<string, (wanted: unknown, all: JsonObject) => FieldTest> = {
  $eq: wanted => equalTo(wanted),
  $ne: wanted => not(equalTo(wanted)),
  $in: wanted => among(wanted),
  $nin: wanted => not(among(wanted)),
  $exists: wanted => values => values.length > 0 === (plainText(wanted) === 'true'),
  $gt: wanted => anyOf(value => order(value, plainText(wanted)) > 0),
  $gte: wanted => anyOf(value => order(value, plainText(wanted)) >= 0),
  $lt: wanted => anyOf(value => order(value, plainText(wanted)) < 0),
  $lte: wanted => anyOf(value => order(value, plainText(wanted)) <= 0),
  $regex: (wanted, { $options }) => {
    const pattern = patternOf(plainText(wanted), plainText($options ?? ''));
    return anyOf(value => typeof value === 'string' && pattern.test(value));
  },
  $options: () => () => true,
  $elemMatch: wanted => {
    const test = matcher(wanted);
    return anyOf(value => isObject(value) && test(value));
  },
};

function fieldTest(wanted: unknown): FieldTest {
  if (!isObject(wanted)) return equalTo(wanted);
  const tests = Object.entries(wanted).map(([name, value]) => {
    const operator = Object.hasOwn(operators, name) && operators[name];
    if (!operator) throw badRequest(`unknown operator ${name}`);
    return operator(value, wanted);
  });
  return values => tests.every(test => test(values));
}

const not =
  (test: FieldTest): FieldTest =>
  values =>
    !test(values);

function among(wanted: unknown): FieldTest {
  const tests = asList(wanted).map(equalTo);
  return values => tests.some(test => test(values));
}

/** "null" is nothing, and "false" also a flag that was never set. */
function equalTo(wanted: unknown): FieldTest {
  const text = plainText(wanted);
  const orAbsent = text === 'null' || text === 'false';
  return values =>
    values.some(value => !isNothing(value) && typeof value !== 'object' && String(value) === text) ||
    (orAbsent && values.every(isNothing));
}

const isNothing = (value: unknown) => value === undefined || value === null;

function plainText(value: unknown): string {
  if (typeof value === 'object' && value !== null) throw badRequest('a plain value is due');
  return String(value);
}

function patternOf(source: string, options: string): RegExp {
  if (source.length > longestPattern || !/^[imsu]*$/.test(options)) throw badRequest('pattern refused');
  try {
    return new RegExp(source, options);
  } catch {
    throw badRequest('pattern cannot be read');
  }
}

/** Negative, zero or positive; not a number when the two cannot be compared. */
function order(value: unknown, wanted: string): number {
  if (typeof value === 'number') return value - Number(wanted);
  if (typeof value !== 'string') return NaN;
  const apart = instant(value) - instant(wanted);
  return Number.isNaN(apart) ? compare(value, wanted) : apart;
}

const instant = (text: string) => (/^\d{4}-\d\d-\d\d/.test(text) ? Date.parse(text) : NaN);

const collator = new Intl.Collator('pt-BR');

/** Nothing comes first, then numbers by size and texts by the alphabet. */
function compare(a: unknown, b: unknown): number {
  if (isNothing(a) || isNothing(b)) return Number(isNothing(b)) - Number(isNothing(a));
  return typeof a === 'number' && typeof b === 'number' ? a - b : collator.compare(String(a), String(b));
}

/** Records that are equal in every field named stand in the order of their making, or newest first. */
export function sorted<T>(records: T[], fields: unknown): T[] {
  const keys = splitWords(fields).map(word => ({
    path: word.replace(/^-/, '').split('.'),
    sign: word.startsWith('-') ? -1 : 1,
  }));
  if (!keys.length) return records;
  const base = keys[0]!.sign < 0 ? records.toReversed() : [...records];
  return base.sort((a, b) => {
    for (const { path, sign } of keys) {
      const difference = sign * compare(valuesAt(a, path)[0], valuesAt(b, path)[0]);
      if (difference) return difference;
    }
    return 0;
  });
}

/** `$limit` and `$page`; `$push` tells how many records the asker has beyond the pages. */
export function pageOf<T>(records: T[], query: JsonObject): T[] {
  const [limit, page, push] = [query['$limit'], query['$page'], query['$push']].map(wholeNumber);
  if (!limit) return records;
  const start = (page ?? 0) * limit + (push ?? 0);
  return records.slice(start, start + limit);
}

function wholeNumber(value: unknown): number | undefined {
  if (value === undefined) return undefined;
  if (typeof value !== 'string' || !/^\d{1,9}$/.test(value)) throw badRequest('a whole number is due');
  return Number(value);
}
