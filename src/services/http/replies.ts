import { ApiResponseError } from '../../models/api-error';
import { list } from '../../models/read';
import { FullResponse } from './http.service';

/** Builds a record from a member of a reply; null if the app doesn't know its kind. */
export type Build<T> = (raw: unknown) => T | null;

export interface Listed<T> {
  readonly items: T[];
  /** The total of all pages. */
  readonly count: number | null;
}

/** Builds the record of a reply; fails if there is none. */
export function one<T>(reply: unknown, build: Build<T>): T {
  const built = reply && typeof reply === 'object' ? build(reply) : null;
  if (built === null) throw new ApiResponseError(reply);
  return built;
}

/** Builds the records of a list, and leaves out deleted and unknown ones. */
export function many<T>(reply: unknown, build: Build<T>): T[] {
  if (!Array.isArray(reply)) throw new ApiResponseError(reply);
  return list(reply, build);
}

/** Converts a list request to one that resolves with the items only, without the total. */
export const itemsOf =
  <Given extends unknown[], T>(list: (...given: Given) => Promise<Listed<T>>) =>
  async (...given: Given) =>
    (await list(...given)).items;

export function listed<T>({ body, headers }: FullResponse, build: Build<T>): Listed<T> {
  const count = headers.get('count');
  return { items: many(body, build), count: count === null ? null : Number(count) };
}
