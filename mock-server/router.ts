import type { Query } from './query.ts';
import type { User } from './records.ts';
import { decode, notFound } from './refusal.ts';
import type { Reader } from './reply.ts';

/** One request on its way through a route. */
export interface Call extends Reader {
  authorization: string | undefined;
  /** The parts of the path that the route names. */
  params: Record<string, string>;
  query: Query;
  /** What the JSON body held. */
  body: unknown;
  /** The body as received, for files. */
  raw: { body: Buffer; contentType: string };
  /** A list sets the number of all records that match. */
  total?: number;
}

export interface SignedIn extends Call {
  me: User;
  /** The session that the request came with; none when it named e-mail and password. */
  token: string | undefined;
}

/** What a route returns is the body of the reply. */
export type Handler<C extends Call = SignedIn> = (call: C) => unknown;

/** Method, and path below the API base: 'GET condos/:condo/users'. */
export type Routes<C extends Call = SignedIn> = Record<string, Handler<C>>;

/** Finds the route of a path. Where two fit, the one that names the earlier part itself wins. */
export function createRouter(routes: Routes<Call>) {
  const table = Object.entries(routes)
    .map(([key, handle]) => ({ handle, parts: splitPath(key.replace(' ', '/')) }))
    .sort((a, b) => (rank(a.parts) < rank(b.parts) ? -1 : 1));

  return (method: string, path: string) => {
    const segments = [method, ...splitPath(path)];
    const entry = table.find(({ parts }) => fits(parts, segments));
    if (!entry) throw notFound(`route ${method} ${path}`);
    const params = entry.parts.flatMap((part, place) =>
      part.startsWith(':') ? [[part.slice(1), decode(segments[place] ?? '')]] : [],
    );
    return { handle: entry.handle, params: Object.fromEntries(params) as Record<string, string> };
  };
}

const splitPath = (path: string) => path.split('/').filter(Boolean);

const rank = (parts: string[]) => parts.map(part => (part.startsWith(':') ? '~' : part)).join('/');

const fits = (parts: string[], segments: string[]) =>
  parts.length === segments.length &&
  parts.every((part, place) => part.startsWith(':') || part === segments[place]);

/** Whether a path is the one that a pattern such as 'condos/:condo/users' describes. */
export const pathFits = (pattern: string, path: string) => fits(splitPath(pattern), splitPath(path));
