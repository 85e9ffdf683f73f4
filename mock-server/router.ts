import { decode, notFound } from './http-error.ts';
import type { JsonObject } from './query.ts';
import type { User } from './records.ts';
import type { Reader } from './reply.ts';

/** What the handler of a route gets to know of a request. */
export interface Call extends Reader {
  authorization: string | undefined;
  /** The values of the path's parameters, such as `condo` in 'condos/:condo/users'. */
  params: Record<string, string>;
  query: JsonObject;
  /** The parsed JSON body. */
  body: unknown;
  /** The body as received, for uploads. */
  raw: { body: Buffer; contentType: string };
  /** Set by the handler of a list: the number of matching records on all pages. It is sent in the header `count`. */
  total?: number;
}

export interface SignedInCall extends Call {
  me: User;
  /** The session's token; undefined when the user was named by e-mail and password. */
  token: string | undefined;
}

/** Returns the body of the reply, or a promise of it. Without one, the reply is `{}`. */
export type Handler<C extends Call = SignedInCall> = (call: C) => unknown;

/** Handlers by method and path below the API base: 'GET condos/:condo/users'. */
export type Routes<C extends Call = SignedInCall> = Record<string, Handler<C>>;

/** Makes the function that finds the route of a request. 'users/me' goes before 'users/:user', whatever their order. */
export function createRouter(routes: Routes<Call>) {
  const table = Object.entries(routes)
    .map(([key, handle]) => ({ handle, parts: splitPath(key.replace(' ', '/')) }))
    .sort((a, b) => (sortKey(a.parts) < sortKey(b.parts) ? -1 : 1));

  return (method: string, path: string) => {
    const segments = [method, ...splitPath(path)];
    const entry = table.find(({ parts }) => matches(parts, segments));
    if (!entry) throw notFound(`route ${method} ${path}`);
    const params: Record<string, string> = {};
    entry.parts.forEach((part, index) => {
      if (part.startsWith(':')) params[part.slice(1)] = decode(segments[index] ?? '');
    });
    return { handle: entry.handle, params };
  };
}

const splitPath = (path: string) => path.split('/').filter(Boolean);

/** "~" is sorted after all letters, and so a parameter after a fixed part. */
const sortKey = (parts: string[]) => parts.map(part => (part.startsWith(':') ? '~' : part)).join('/');

const matches = (parts: string[], segments: string[]) =>
  parts.length === segments.length &&
  parts.every((part, index) => part.startsWith(':') || part === segments[index]);

/** Whether a path matches a pattern such as 'condos/:condo/users'. */
export const pathMatches = (pattern: string, path: string) => matches(splitPath(pattern), splitPath(path));
