import { Injectable } from '@angular/core';
import { ApiError } from '../../models/api-error';

/** The error type of requests that were pending when the user logged out. It is never shown. */
export const SIGNED_OUT = 'SIGNED_OUT';

/**
 * What authorises a request: the session's token, else e-mail and password. Separate from the session, so that
 * HttpService doesn't depend on it.
 */
@Injectable({ providedIn: 'root' })
export class Credentials {
  token = '';
  /** Base64 of e-mail, colon and password. */
  authorizationHeader = '';

  private session = new AbortController();

  header() {
    return this.token ? `Bearer ${this.token}` : `Basic ${this.authorizationHeader}`;
  }

  clear() {
    this.token = this.authorizationHeader = '';
    this.session.abort(new ApiError('Signed out', { type: SIGNED_OUT }));
    this.session = new AbortController();
  }

  /** Cancels a transfer: by the caller, or by a log-out. */
  canceller(): AbortController {
    const canceller = new AbortController();
    this.session.signal.addEventListener('abort', () => canceller.abort());
    return canceller;
  }

  /**
   * Wraps a request's reply so that it fails at once on log-out. Otherwise the later steps of the same action would be
   * sent with the next user's credentials.
   */
  whileSignedIn<T>(reply: Promise<T>): Promise<T> {
    const { signal } = this.session;
    if (!this.token && !this.authorizationHeader) return reply;
    return new Promise((resolve, reject) => {
      const end = () => reject(signal.reason);
      signal.addEventListener('abort', end);
      reply.finally(() => signal.removeEventListener('abort', end)).then(resolve, reject);
    });
  }
}

/** Encodes each character as one byte, as the service expects. Text with other characters is encoded as UTF-8. */
export function basicCredential(email: string, password: string) {
  const text = `${email}:${password}`;
  return btoa(fitsCredential(text) ? text : String.fromCharCode(...new TextEncoder().encode(text)));
}

/**
 * Whether each character fits one byte. A user could never log in with a password that doesn't, such as one with an
 * emoji.
 */
export const fitsCredential = (text: string) => [...text].every(character => character.charCodeAt(0) < 256);
