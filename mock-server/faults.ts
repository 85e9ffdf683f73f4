import type { ServerResponse } from 'node:http';
import { pathMatches } from './router.ts';

export interface Fault {
  method?: string;
  /** Below the API base: 'users/me', 'condos/:condo/users', or an expression. The postal lookup is 'ws/:cep/json'. */
  path: string | RegExp;
  /** How many requests it meets; 1 unless told. */
  times?: number;
  /**
   * refuse: an error status. late: the right answer, `after` some milliseconds. silent: no answer.
   * malformed: status 200 with `body`. lost: the connection is cut. Only a late request does its work.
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
    plan(fault: Fault): () => void {
      const entry = { fault, left: fault.times ?? 1 };
      planned.push(entry);
      return () => void (entry.left = 0);
    },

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

/** Answers wrongly, or not at all. */
export function sendFault(fault: Fault, response: ServerResponse) {
  const { how, status = 400, error = 'UNKNOWN: refused on demand', message, body = '' } = fault;
  if (how === 'lost') response.destroy();
  if (how === 'malformed') sendJson(response, 200, body);
  if (how === 'refuse') sendJson(response, status, JSON.stringify({ error, message }));
}

export function sendJson(response: ServerResponse, status: number, text: string) {
  response.writeHead(status, { 'Content-Type': 'application/json; charset=utf-8' }).end(text);
}
