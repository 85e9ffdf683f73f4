import { ApiResponseError } from '../../models/api-error';
import { list } from '../../models/read';
import { FullResponse } from './http.service';

/** Makes a record of one member of a reply; null for one that this app does not know. */
export type Build<T> = (raw: unknown) => T | null;

export interface Listed<T> {
  readonly items: T[];
  /** All that match, not only this page. */
  readonly count: number | null;
}

/** The record that was due; a reply without one is a failure. */
export function one<T>(reply: unknown, build: Build<T>): T {
  const built = reply && typeof reply === 'object' ? build(reply) : null;
  if (built === null) throw new ApiResponseError(reply);
  return built;
}

/** The records of a list, without the holes that a deleted or unknown one leaves. */
export function many<T>(reply: unknown, build: Build<T>): T[] {
  if (!Array.isArray(reply)) throw new ApiResponseError(reply);
  return list(reply, build);
}

/** The same list without its total. */
export const itemsOf =
  <Given extends unknown[], T>(list: (...given: Given) => Promise<Listed<T>>) =>
  async (...given: Given) =>
    (await list(...given)).items;

export function listed<T>({ body, headers }: FullResponse, build: Build<T>): Listed<T> {
  const count = headers.get('count');
  return { items: many(body, build), count: count === null ? null : Number(count) };
}
