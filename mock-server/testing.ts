import type { MockServer } from './server.ts';

interface Answer<T> {
  status: number;
  count: string | null;
  body: T;
}

/**
 * Makes a function that sends requests to the mock server, signed in as one person or, without an e-mail, as nobody:
 * `await requestAs(server, 'helena@lotmira.test')('GET users/me')`.
 */
export function requestAs(server: MockServer, email = '', password = 'lotmira') {
  const authorization = email ? `Basic ${btoa(`${email}:${password}`)}` : 'Basic ';
  return async <T = Record<string, unknown>>(route: string, body?: unknown): Promise<Answer<T>> => {
    const [method = 'GET', path = ''] = route.split(/ (.*)/);
    const response = await fetch(`${server.url}/api/v1/${path}`, {
      method,
      headers: { authorization, ...(body !== undefined && { 'Content-Type': 'application/json' }) },
      ...(body !== undefined && { body: JSON.stringify(body) }),
    });
    return {
      status: response.status,
      count: response.headers.get('count'),
      body: (await response.json()) as T,
    };
  };
}
