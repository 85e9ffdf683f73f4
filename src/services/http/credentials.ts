import { Injectable } from '@angular/core';

/** What authorises a request: the session's token, else e-mail and password. Kept apart so that HttpService needs no session. */
@Injectable({ providedIn: 'root' })
export class Credentials {
  token = '';
  /** Base64 of e-mail, colon and password. */
  authorizationHeader = '';

  header() {
    return this.token ? `Bearer ${this.token}` : `Basic ${this.authorizationHeader}`;
  }
}

/** One byte for each character, as the service reads it; what has no such form goes as UTF-8. */
export function basicCredential(email: string, password: string) {
  const text = `${email}:${password}`;
  return btoa(fitsCredential(text) ? text : String.fromCharCode(...new TextEncoder().encode(text)));
}

/** Whoever chose a password with other characters, such as an emoji, could never log in with it. */
export const fitsCredential = (text: string) => [...text].every(character => character.charCodeAt(0) < 256);
