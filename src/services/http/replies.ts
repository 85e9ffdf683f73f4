import { ApiResponseError } from '../../models/api-error';
import { FullResponse } from './http.service';

/** Makes a record of one member of a reply. */
export type Build<T> = (raw: unknown) => T;

export interface Listed<T> {
  readonly items: T[];
  /** All that match, not only this page. */
  readonly count: number | null;
}

/** The record that was due; a reply without one is a failure. */
export function one<T>(reply: unknown, build: Build<T>): T {
  if (!reply || typeof reply !== 'object') throw new ApiResponseError(reply);
  return build(reply);
}

/** The records of a list, without the holes that a deleted one leaves. */
export function many<T>(reply: unknown, build: Build<T>): T[] {
  if (!Array.isArray(reply)) throw new ApiResponseError(reply);
  return reply.filter(member => member !== null).map(build);
}

export function listed<T>({ body, headers }: FullResponse, build: Build<T>): Listed<T> {
  const count = headers.get('count');
  return { items: many(body, build), count: count === null ? null : Number(count) };
}
