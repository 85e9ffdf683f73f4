import { CapacitorHttp } from '@capacitor/core';
import { isPhone } from './platform';

export interface Snapshot {
  readonly status: number;
  /** The header `WWW-Authenticate`. */
  readonly challenge: string | undefined;
  readonly body: Blob;
}

type Headers = Record<string, string>;

/** Milliseconds. */
const LIMIT = 10_000;

/**
 * Fetches one picture from a camera. On a phone it uses a native request, since cameras allow no requests from web
 * pages. A native request can't be cancelled.
 */
export function getSnapshot(
  url: string,
  authorization: string | undefined,
  signal: AbortSignal,
): Promise<Snapshot> {
  const headers: Headers = authorization ? { Authorization: authorization } : {};
  return isPhone ? getOnPhone(url, headers) : getInBrowser(url, headers, signal);
}

async function getOnPhone(url: string, headers: Headers): Promise<Snapshot> {
  const reply = await CapacitorHttp.get({
    url,
    // An iPhone would use its cache, since every picture has the same address.
    headers: { ...headers, 'Cache-Control': 'no-cache' },
    responseType: 'blob',
    connectTimeout: LIMIT,
    readTimeout: LIMIT,
  });
  // A picture is sent as Base64, an error as plain text.
  const text = reply.status < 300 && typeof reply.data === 'string' ? atob(reply.data) : '';
  const bytes = new Uint8Array(text.length);
  for (let at = 0; at < text.length; at++) bytes[at] = text.charCodeAt(at);
  return {
    status: reply.status,
    challenge: Object.entries(reply.headers).find(([name]) => /^www-authenticate$/i.test(name))?.[1],
    body: new Blob([bytes]),
  };
}

async function getInBrowser(url: string, headers: Headers, stop: AbortSignal): Promise<Snapshot> {
  const over = new AbortController();
  for (const signal of [stop, AbortSignal.timeout(LIMIT)])
    signal.addEventListener('abort', () => over.abort(signal.reason));
  // With credentials, the browser would show its own log-in dialog for the camera.
  const reply = await fetch(url, { headers, signal: over.signal, credentials: 'omit', cache: 'no-store' });
  return {
    status: reply.status,
    challenge: reply.headers.get('www-authenticate') ?? undefined,
    body: await reply.blob(),
  };
}
