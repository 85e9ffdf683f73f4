export type QueryValue = string | number | boolean | Date | null | undefined | QueryValue[] | Query;

/** A query in the service's language: `{ $sort: 'name', status: { $in: ['OPENED'] } }`. */
export interface Query {
  [name: string]: QueryValue;
}

/** Nested keys are written in brackets: `status[$in][0]=OPENED`. Members without a value are left out. */
export function encodeQuery(query: Query): string {
  return leaves(query)
    .map(([name, value]) => `${encodeURIComponent(name)}=${encodeURIComponent(value)}`)
    .join('&');
}

function leaves(value: QueryValue, name = ''): [string, string][] {
  if (value === null || value === undefined) return [];
  if (value instanceof Date) return [[name, value.toISOString()]];
  if (typeof value !== 'object') return [[name, String(value)]];
  return Object.entries(value).flatMap(([key, member]) => leaves(member, name ? `${name}[${key}]` : key));
}
