import { inject, Injectable } from '@angular/core';
import { ApiConnectionError, ApiError, ApiResponseError } from '../../models/api-error';
import { CepAddress } from '../../models/cep-address';
import { BUILD_SETTINGS } from '../build-settings';
import { Credentials } from './credentials';
import { Path } from './path';
import { encodeQuery, Query } from './query';
import { currentStep, readSignal, withTimeout } from './timeout';
import { Writes } from './writes';

export interface FullResponse {
  readonly body: unknown;
  readonly headers: Headers;
}

interface WriteOptions {
  readonly query?: Query;
  readonly outdatesNothing?: boolean;
}

/** For a write that doesn't outdate any loaded list: no list shows it, or the page has updated the list itself. */
export const OUTDATES_NOTHING: WriteOptions = { outdatesNothing: true };

const NO_CACHE = {
  'Cache-Control': 'no-cache',
  Pragma: 'no-cache',
  Expires: 'Sat, 01 Jan 2000 00:00:00 GMT',
};

/**
 * Sends all requests to the service. Every failure is an ApiError. There is no timeout here: callers use
 * `withTimeout`.
 */
@Injectable({ providedIn: 'root' })
export class HttpService {
  private readonly settings = inject(BUILD_SETTINGS);
  private readonly credentials = inject(Credentials);
  private readonly writes = inject(Writes);

  async get(path: Path, query?: Query): Promise<unknown> {
    return (await this.getWithFullResponse(path, query)).body;
  }

  /** Also gives the headers: lists have their total in `count`. */
  getWithFullResponse(path: Path, query?: Query): Promise<FullResponse> {
    return this.send('GET', path, { query });
  }

  post(path: Path, body: unknown, options?: WriteOptions): Promise<unknown> {
    return this.write('POST', path, { body, ...options });
  }

  put(path: Path, body: unknown, options?: WriteOptions): Promise<unknown> {
    return this.write('PUT', path, { body, ...options });
  }

  delete(path: Path, options?: WriteOptions): Promise<unknown> {
    return this.write('DELETE', path, { ...options });
  }

  /** Sends a request without credentials: a log-in by a provider's token. */
  async getUnauthorized(path: Path, query?: Query): Promise<unknown> {
    return (await this.send('GET', path, { query, authorization: '' })).body;
  }

  /** Sends a request that a log-out doesn't cancel: for what everybody may read. */
  async getPublic(path: Path): Promise<unknown> {
    return (await this.send('GET', path, { isPublic: true })).body;
  }

  /** Sends a request with the stored password, even if there is a token. */
  async getByPassword(path: Path): Promise<unknown> {
    const reply = this.send('GET', path, { authorization: this.credentials.passwordHeader() });
    return (await this.credentials.whileSignedIn(reply)).body;
  }

  /** Looks up a postal code of eight digits, in up to three attempts. */
  async consultarCEP(cep: string, signal?: AbortSignal): Promise<CepAddress> {
    const address = `${this.settings.cepUrl}/ws/${encodeURIComponent(cep)}/json/`;
    const ask = () => exchange(address, { signal: readSignal() }, 'GET postal code');
    return new CepAddress((await withTimeout(ask, { timeoutMs: 5000, retries: 2, signal })).body);
  }

  private async write(method: string, path: Path, options: SendOptions & WriteOptions) {
    const reply = this.send(method, path, options);
    return (await (options.outdatesNothing ? reply : this.writes.watch(reply))).body;
  }

  private send(method: string, path: Path, { query, body, authorization, isPublic }: SendOptions) {
    const search = query && encodeQuery(query);
    const request: RequestInit = {
      method,
      headers: {
        ...(path.text.startsWith('/api/v1/') ? NO_CACHE : {}),
        ...(typeof body === 'object' ? { 'Content-Type': 'application/json' } : {}),
      },
      // A string is sent as it is, even an empty one: for some routes an empty body means something else than an empty
      // record.
      body: typeof body === 'string' ? body : JSON.stringify(body),
      credentials: 'include',
      signal: method === 'GET' ? readSignal() : undefined,
    };
    const address = this.settings.apiUrl + path.text + (search ? `?${search}` : '');
    // It may be sent again with a new token.
    const step = currentStep();
    const attempt = (Authorization: string) => {
      const headers = { ...request.headers, ...(Authorization && { Authorization }) };
      return step(() => exchange(address, { ...request, headers }, `${method} ${path.form}`));
    };
    if (authorization !== undefined) return attempt(authorization);
    const reply = this.credentials.authorize(attempt);
    return isPublic ? reply : this.credentials.whileSignedIn(reply);
  }
}

interface SendOptions {
  query?: Query;
  body?: unknown;
  /** Instead of the session's credentials; "" for none. */
  authorization?: string;
  /** A log-out doesn't cancel it. */
  isPublic?: boolean;
}

async function exchange(address: string, request: RequestInit, label: string): Promise<FullResponse> {
  let reply: Response;
  let text: string;
  try {
    reply = await fetch(address, request);
    text = await reply.text();
  } catch (error) {
    if (request.signal?.aborted) throw error;
    throw report(label, 'no answer', new ApiConnectionError());
  }
  const body = parse(text);
  if (!reply.ok || body === undefined)
    throw report(label, reply.status, new ApiResponseError(body, reply.status));
  return { body, headers: reply.headers };
}

/** Returns `undefined` if the text is no JSON, and null if it is empty. */
function parse(text: string): unknown {
  try {
    return text ? JSON.parse(text) : null;
  } catch {
    return undefined;
  }
}

/** Logs only method, route and status: addresses and bodies contain personal data. */
function report(label: string, status: number | string, error: ApiError) {
  // eslint-disable-next-line no-console
  console.warn(`${label}: ${status}`);
  return error;
}
