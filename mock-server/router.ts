import type { JsonObject } from './query.ts';
import type { User } from './records.ts';
import { decode, notFound } from './http-error.ts';
import type { Reader } from './reply.ts';

/** One request on its way through a route. */
export interface Call extends Reader {
  authorization: string | undefined;
  /** The parts of the path that the route names. */
  params: Record<string, string>;
  query: JsonObject;
  /** What the JSON body held. */
  body: unknown;
  /** The body as received, for files. */
  raw: { body: Buffer; contentType: string };
  /** A list sets the number of all records that match. */
  total?: number;
}

export interface SignedInCall extends Call {
  me: User;
  /** The session that the request came with; none when it named e-mail and password. */
  token: string | undefined;
}

/** What a route returns is the body of the reply. */
export type Handler<C extends Call = SignedInCall> = (call: C) => unknown;

/** Method, and path below the API base: 'GET condos/:condo/users'. */
export type Routes<C extends Call = SignedInCall> = Record<string, Handler<C>>;

/** Finds the route of a path. Where two fit, the one that names the earlier part itself wins. */
export function createRouter(routes: Routes<Call>) {
  const table = Object.entries(routes)
    .map(([key, handle]) => ({ handle, parts: splitPath(key.replace(' ', '/')) }))
    .sort((a, b) => (sortKey(a.parts) < sortKey(b.parts) ? -1 : 1));

  return (method: string, path: string) => {
    const segments = [method, ...splitPath(path)];
    const entry = table.find(({ parts }) => matches(parts, segments));
    if (!entry) throw notFound(`route ${method} ${path}`);
    const params = entry.parts.flatMap((part, index) =>
      part.startsWith(':') ? [[part.slice(1), decode(segments[index] ?? '')]] : [],
    );
    return { handle: entry.handle, params: Object.fromEntries(params) as Record<string, string> };
  };
}

const splitPath = (path: string) => path.split('/').filter(Boolean);

const sortKey = (parts: string[]) => parts.map(part => (part.startsWith(':') ? '~' : part)).join('/');

const matches = (parts: string[], segments: string[]) =>
  parts.length === segments.length &&
  parts.every((part, index) => part.startsWith(':') || part === segments[index]);

/** Whether a path is the one that a pattern such as 'condos/:condo/users' describes. */
export const pathMatches = (pattern: string, path: string) => matches(splitPath(pattern), splitPath(path));
