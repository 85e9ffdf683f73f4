import { Injectable } from '@angular/core';
import { ApiError, ApiResponseError } from '../../models/api-error';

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

  /** Replaces a token that the service no longer accepts, and resolves with whether that worked. `SessionFlow` sets this. */
  renew = () => Promise.resolve(false);

  private session = new AbortController();

  header() {
    return this.token ? `Bearer ${this.token}` : `Basic ${this.authorizationHeader}`;
  }

  /** Works even when the token has ended. Who logged in with Google or Apple has no password, so it's the token again. */
  passwordHeader() {
    return this.authorizationHeader ? `Basic ${this.authorizationHeader}` : this.header();
  }

  /** Sends a request with the credentials. If they are no longer accepted, it is sent once more after `renew`. */
  async authorize<T>(send: (header: string) => Promise<T>): Promise<T> {
    const { signal } = this.session;
    const header = this.header();
    try {
      return await send(header);
    } catch (error) {
      if (!(error instanceof ApiResponseError && error.isUnauthorized) || signal.aborted) throw error;
      // The reply to another request may have come earlier, and the token may be replaced already.
      const isRenewed = this.header() !== header || (await this.renew());
      // After a log-out, it would be sent in the next user's name.
      if (!isRenewed || signal.aborted) throw error;
      return send(this.header());
    }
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
