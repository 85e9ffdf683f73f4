/*
 * Keeps secret strings by name, in one of two stores that is chosen once, when the module loads.
 * On a phone each call goes to the secure storage plugin. In a browser, values are encrypted with
 * AES-GCM and put into an IndexedDB store, next to the one key that encrypts them all; `inStore`
 * opens and closes the database for each access.
 */
import { isPhone } from './platform';

/** Stores secrets: in the phone's keychain or keystore; in a browser encrypted, with a key that can't be exported. */
export interface SecureStorage {
  /**
   * Resolves even if nothing is stored under the key.
   */
  get(key: string): Promise<string>;
  set(key: string, value: string): Promise<void>;
  remove(key: string): Promise<void>;
}

const phone: SecureStorage = {
  async get(key) {
    const { SecureStorage } = await import('@aparajita/capacitor-secure-storage');
    return ((await SecureStorage.get(key)) as string | null) ?? '';
  },
  async set(key, value) {
    const { SecureStorage } = await import('@aparajita/capacitor-secure-storage');
    await SecureStorage.set(key, value);
  },
  async remove(key) {
    const { SecureStorage } = await import('@aparajita/capacitor-secure-storage');
    await SecureStorage.remove(key);
  },
};

interface Sealed {
  iv: Uint8Array<ArrayBuffer>;
  data: ArrayBuffer;
}

const browser: SecureStorage = {
  async get(name) {
    const sealed = await inStore<Sealed | undefined>('readonly', store => store.get(name));
    if (!sealed) return '';
    const { iv, data } = sealed;
    // Rejects if the data, the `iv` or the key isn't the one from the encryption.
    return new TextDecoder().decode(await crypto.subtle.decrypt({ name: 'AES-GCM', iv }, await key(), data));
  },
  async set(name, value) {
    // AES-GCM must never use an `iv` twice with the same key, so each `set` draws a new one and
    // stores it with the data.
    const iv = crypto.getRandomValues(new Uint8Array(12));
    const text = new TextEncoder().encode(value);
    const data = await crypto.subtle.encrypt({ name: 'AES-GCM', iv }, await key(), text);
    // Encryption comes first, since an IndexedDB transaction commits by itself while other work is
    // awaited.
    await inStore('readwrite', store => store.put({ iv, data }, name));
  },
  async remove(name) {
    await inStore('readwrite', store => store.delete(name));
  },
};

export const secureStorage = isPhone ? phone : browser;

/** The key is stored in the browser too, but as one that no script can export. */
async function key(): Promise<CryptoKey> {
  // The values share this store, so none of them may be named `key`.
  const kept = await inStore<CryptoKey | undefined>('readonly', store => store.get('key'));
  if (kept) return kept;
  const made = await crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, [
    'encrypt',
    'decrypt',
  ]);
  // `add` fails if another window has just added a key; then that one is used.
  return inStore('readwrite', store => store.add(made, 'key')).then(
    () => made,
    () => key(),
  );
}

/**
 * `act` must make its request synchronously, while the transaction is active.
 */
function inStore<T>(mode: IDBTransactionMode, act: (store: IDBObjectStore) => IDBRequest): Promise<T> {
  return new Promise((resolve, reject) => {
    const opening = indexedDB.open('lotmira-secrets', 1);
    opening.onupgradeneeded = () => opening.result.createObjectStore('secrets');
    opening.onerror = () => reject(opening.error);
    opening.onsuccess = () => {
      const transaction = opening.result.transaction('secrets', mode);
      const request = act(transaction.objectStore('secrets'));
      // Waits for the commit, not just for the request, so a resolved write is really stored.
      transaction.oncomplete = () => {
        opening.result.close();
        resolve(request.result as T);
      };
      // A failed request also ends here, such as `add` for an existing key.
      transaction.onabort = () => {
        opening.result.close();
        reject(transaction.error);
      };
    };
  });
}
