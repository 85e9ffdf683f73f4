import { badRequest } from './http-error.ts';

/** A query, the body of a request or a reply, or a record of any kind. In a query from the address all values are texts. */
export type JsonObject = Record<string, unknown>;

const longestPattern = 2000;

/** Reads a query with nested members, such as `a[b][0]=c`. The indexes of a list may start above 0 and have gaps. */
export function readQuery(search: string): JsonObject {
  const query: JsonObject = Object.create(null);
  for (const [name, value] of new URLSearchParams(search)) {
    const path = name.split(/\]\[|\[|\]$/);
    // A name that ends with a bracket leaves an empty part behind it.
    if (path.at(-1) === '') path.pop();
    if (path.length > 20) throw badRequest('query too deep');
    let parent = query;
    for (const key of path.slice(0, -1)) {
      if (!isObject(parent[key])) parent[key] = Object.create(null);
      parent = parent[key] as JsonObject;
    }
    parent[path.at(-1) ?? ''] = value;
  }
  return withLists(query) as JsonObject;
}

/** Objects whose keys are all numbers become lists. */
function withLists(value: unknown): unknown {
  if (!isObject(value)) return value;
  const entries = Object.entries(value).map(([key, inner]) => [key, withLists(inner)] as const);
  const isList = entries.length > 0 && entries.every(([key]) => /^\d+$/.test(key));
  return isList ? entries.map(([, inner]) => inner) : Object.fromEntries(entries);
}

export const isObject = (value: unknown): value is JsonObject =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

/** A single value becomes a list of one, and a missing value an empty list. */
export function asList(value: unknown): unknown[] {
  if (Array.isArray(value)) return value;
  return isNothing(value) ? [] : [value];
}

export const omit = (record: JsonObject, fields: string[]): JsonObject =>
  Object.fromEntries(Object.entries(record).filter(([field]) => !fields.includes(field)));

export const pick = (record: JsonObject, fields: string[]): JsonObject =>
  Object.fromEntries(Object.entries(record).filter(([field]) => fields.includes(field)));

export const splitWords = (value: unknown) =>
  typeof value === 'string' ? value.split(/\s+/).filter(Boolean) : [];

/** The part of a query that says which records are wanted; the rest says how to send them. */
export const conditionsOf = (query: JsonObject) =>
  omit(query, ['$populate', '$select', '$sort', '$limit', '$page', '$count', '$push']);

/** Makes a test for records from the conditions of a query, which are read and checked only once for a whole list. */
export function matcher(conditions: unknown): (record: unknown) => boolean {
  if (!isObject(conditions)) throw badRequest('a condition needs a field');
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

/**
 * The values at a dotted path. It leads through every element of a list on the way. A list at its end gives the list itself
 * and each of its elements.
 */
function valuesAt(value: unknown, path: string[]): unknown[] {
  if (!path.length) return Array.isArray(value) ? [value, ...value] : [value];
  const [key = '', ...rest] = path;
  if (Array.isArray(value)) {
    if (/^\d+$/.test(key)) return key in value ? valuesAt(value[Number(key)], rest) : [];
    return value.flatMap(element => valuesAt(element, path));
  }
  return isObject(value) && Object.hasOwn(value, key) ? valuesAt(value[key], rest) : [];
}

/** Tests the values that `valuesAt` has found in a record. */
type FieldTest = (values: unknown[]) => boolean;

const anyOf = (test: (value: unknown) => boolean) => (values: unknown[]) => values.some(test);

/** Each operator makes a test from its operand; `siblings` are all operators of the same field. */
const operators: Record<string, (wanted: unknown, siblings: JsonObject) => FieldTest> = {
  $eq: wanted => equalTo(wanted),
  $ne: wanted => not(equalTo(wanted)),
  $in: wanted => equalToAny(wanted),
  $nin: wanted => not(equalToAny(wanted)),
  $exists: wanted => values => values.length > 0 === (plainText(wanted) === 'true'),
  $gt: wanted => anyOf(value => compareWithText(value, plainText(wanted)) > 0),
  $gte: wanted => anyOf(value => compareWithText(value, plainText(wanted)) >= 0),
  $lt: wanted => anyOf(value => compareWithText(value, plainText(wanted)) < 0),
  $lte: wanted => anyOf(value => compareWithText(value, plainText(wanted)) <= 0),
  $regex: (wanted, { $options }) => {
    const pattern = patternOf(plainText(wanted), plainText($options ?? ''));
    return anyOf(value => typeof value === 'string' && pattern.test(value));
  },
  // Read by $regex.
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

function equalToAny(wanted: unknown): FieldTest {
  const tests = asList(wanted).map(equalTo);
  return values => tests.some(test => test(values));
}

/** "null" and "false" also match a field that is missing. */
function equalTo(wanted: unknown): FieldTest {
  const text = plainText(wanted);
  const matchesMissing = text === 'null' || text === 'false';
  return values =>
    values.some(value => !isNothing(value) && typeof value !== 'object' && String(value) === text) ||
    (matchesMissing && values.every(isNothing));
}

const isNothing = (value: unknown) => value === undefined || value === null;

function plainText(value: unknown): string {
  if (typeof value === 'object' && value !== null) throw badRequest('a plain value is required');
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

/** Negative, zero or positive as for sorting, or NaN when the two cannot be compared. Dates are compared as instants. */
function compareWithText(value: unknown, text: string): number {
  if (typeof value === 'number') return value - Number(text);
  if (typeof value !== 'string') return NaN;
  const difference = parseDate(value) - parseDate(text);
  return Number.isNaN(difference) ? compare(value, text) : difference;
}

const parseDate = (text: string) => (/^\d{4}-\d\d-\d\d/.test(text) ? Date.parse(text) : NaN);

const collator = new Intl.Collator('pt-BR');

/** Missing values come first, then numbers by size and texts in alphabetical order. */
function compare(a: unknown, b: unknown): number {
  if (isNothing(a) || isNothing(b)) return Number(isNothing(b)) - Number(isNothing(a));
  return typeof a === 'number' && typeof b === 'number' ? a - b : collator.compare(String(a), String(b));
}

/**
 * Sorts by the fields of a `$sort` such as "lastName -createdAt", where "-" means descending. Records that are equal in all
 * of them stay in the order in which they were created, or the reverse when the first field is descending.
 */
export function sorted<T>(records: T[], fields: unknown): T[] {
  const keys = splitWords(fields).map(field => ({
    path: field.replace(/^-/, '').split('.'),
    sign: field.startsWith('-') ? -1 : 1,
  }));
  if (!keys.length) return records;
  const byCreation = keys[0]!.sign < 0 ? records.toReversed() : [...records];
  return byCreation.sort((a, b) => {
    for (const { path, sign } of keys) {
      const difference = sign * compare(valuesAt(a, path)[0], valuesAt(b, path)[0]);
      if (difference) return difference;
    }
    return 0;
  });
}

/** The page that `$limit` and `$page` ask for; `$push` skips so many records more. */
export function pageOf<T>(records: T[], query: JsonObject): T[] {
  const [limit, page, push] = [query['$limit'], query['$page'], query['$push']].map(wholeNumber);
  if (!limit) return records;
  const start = (page ?? 0) * limit + (push ?? 0);
  return records.slice(start, start + limit);
}

function wholeNumber(value: unknown): number | undefined {
  if (value === undefined) return undefined;
  if (typeof value !== 'string' || !/^\d{1,9}$/.test(value)) throw badRequest('a whole number is required');
  return Number(value);
}
