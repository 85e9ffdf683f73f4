import type { ServerResponse } from 'node:http';
import { pathMatches } from './router.ts';

export interface Fault {
  method?: string;
  /** Below the API base: 'users/me', 'condos/:condo/users', or a regular expression. The postal lookup is 'ws/:cep/json'. */
  path: string | RegExp;
  /** How many requests fail; 1 by default. */
  times?: number;
  /**
   * - refuse: an error, with `status`, `error` and `message`
   * - late: the usual reply, but only `after` so many milliseconds
   * - silent: no reply at all
   * - malformed: status 200 with `body`
   * - lost: the connection is cut
   *
   * Only a late request has any effect on the data.
   */
  how: 'refuse' | 'late' | 'silent' | 'malformed' | 'lost';
  status?: number;
  error?: string;
  message?: string;
  after?: number;
  body?: string;
}

export function createFaults() {
  const planned: { fault: Fault; left: number }[] = [];

  return {
    /** Makes the next matching requests fail. The returned function cancels that. */
    plan(fault: Fault): () => void {
      const entry = { fault, left: fault.times ?? 1 };
      planned.push(entry);
      return () => void (entry.left = 0);
    },

    /** The fault planned for a request, if there is one, which then counts as used once. */
    next(method: string, path: string): Fault | undefined {
      const entry = planned.find(
        ({ fault, left }) =>
          left > 0 &&
          (fault.method ?? method) === method &&
          (typeof fault.path === 'string' ? pathMatches(fault.path, path) : fault.path.test(path)),
      );
      if (entry) entry.left--;
      return entry?.fault;
    },
  };
}

/** Sends the wrong reply that a fault describes. For a silent fault, that is none. */
export function sendFault(fault: Fault, response: ServerResponse) {
  const { how, status = 400, error = 'UNKNOWN: refused on demand', message, body = '' } = fault;
  if (how === 'lost') response.destroy();
  if (how === 'malformed') sendJson(response, 200, body);
  if (how === 'refuse') sendJson(response, status, JSON.stringify({ error, message }));
}

export function sendJson(response: ServerResponse, status: number, text: string) {
  response.writeHead(status, { 'Content-Type': 'application/json; charset=utf-8' }).end(text);
}
