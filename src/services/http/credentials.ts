import { Injectable } from '@angular/core';
import { ApiError } from '../../models/api-error';

/** The type of the failure of all that waited for an answer when the person signed out. Nobody is told of it. */
export const SIGNED_OUT = 'SIGNED_OUT';

/** What authorises a request: the session's token, else e-mail and password. Kept apart so that HttpService needs no session. */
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

  /** Ends a transfer where the person wants it, and at the latest when they sign out. */
  canceller(): AbortController {
    const canceller = new AbortController();
    this.session.signal.addEventListener('abort', () => canceller.abort());
    return canceller;
  }

  /**
   * The reply to a request that these credentials authorise. It fails at once when the person signs out, so that no later
   * step of the same work is sent in the next person's name.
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

/** One byte for each character, as the service reads it; what has no such form goes as UTF-8. */
export function basicCredential(email: string, password: string) {
  const text = `${email}:${password}`;
  return btoa(fitsCredential(text) ? text : String.fromCharCode(...new TextEncoder().encode(text)));
}

/** Whoever chose a password with other characters, such as an emoji, could never log in with it. */
export const fitsCredential = (text: string) => [...text].every(character => character.charCodeAt(0) < 256);
