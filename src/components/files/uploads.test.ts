/*
 * Exercises `Uploads` against a fake `FileService` whose requests end only when a test says so,
 * which fixes the order in which uploads finish. `beforeEach` builds a fresh instance and empties
 * the records. A test then starts files with `send`, waits with `uploadOf` until the request
 * exists, and settles it by hand. Names serve as keys for the requests, so the files in a test
 * need different names.
 */
import { DestroyRef, Injector, runInInjectionContext } from '@angular/core';
import { beforeEach, expect, it, vi } from 'vitest';
import { File as StoredFile } from '../../models/file';
import { Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { FileService } from '../../services/file.service';
import { Uploads } from './uploads';

let uploads: Uploads;
let stored: string[];
let requests: Record<string, { succeed: () => void; fail: () => void }>;
/** Stays open. */
const alert = vi.fn(() => new Promise<void>(() => undefined));

beforeEach(() => {
  [stored, requests] = [[], {}];
  alert.mockClear();
  const uploadFile: FileService['uploadFile'] = ({ name = '' }, _, { signal } = {}) =>
    new Promise((resolve, reject) => {
      // Aborting rejects the request, so a later `succeed()` has no effect on it.
      signal?.addEventListener('abort', reject);
      requests[name] = { succeed: () => resolve(new StoredFile({ _id: name, name })), fail: reject };
    });
  const providers = [
    { provide: DestroyRef, useValue: { onDestroy: () => undefined } },
    { provide: Here, useValue: { condoId: 'c' } },
    { provide: Dialogs, useValue: { alert } },
    { provide: FileService, useValue: { uploadFile } },
  ];
  // `Uploads` calls `inject` in its fields and so needs an injection context; `ElementRef` is
  // optional there and is left out.
  uploads = runInInjectionContext(Injector.create({ providers }), () => new Uploads());
});

const send = (name: string) => uploads.send(new File(['...'], name), {}, file => void stored.push(file.name));
/** Waits until the file with this name is being uploaded, and lets the upload succeed or fail. */
const uploadOf = (name: string) => vi.waitUntil(() => requests[name]);
const pending = () => uploads.pending().map(({ name }) => name);

it('runs several uploads at a time, and waits for all, also for those that start later', async () => {
  void send('a');
  void send('b');
  const settled = uploads.settled();
  (await uploadOf('b')).succeed();
  await vi.waitFor(() => expect(stored).toEqual(['b']));
  expect(pending()).toEqual(['a']);
  // Starts while `settled` still waits for "a" and "b", so its loop has to go round once more for
  // "c".
  void send('c');
  (await uploadOf('a')).succeed();
  await vi.waitFor(() => expect(pending()).toEqual(['c']));
  (await uploadOf('c')).succeed();
  expect(await settled).toBe(true);
  expect(stored).toEqual(['b', 'a', 'c']);
});

it('reports a failure to the form, shows one alert, and goes on with the other uploads', async () => {
  const failed = [send('a'), send('b')];
  void send('c');
  const settled = uploads.settled();
  (await uploadOf('a')).fail();
  (await uploadOf('b')).fail();
  expect(await Promise.all(failed)).toEqual([false, false]);
  // The alert never closes, so the second failure joins the one that is open.
  expect(alert).toHaveBeenCalledOnce();
  expect(pending()).toEqual(['c']);
  (await uploadOf('c')).succeed();
  expect(await settled).toBe(false);
  expect(stored).toEqual(['c']);
  // The user knows of the earlier failures, and may send the form without those files.
  expect(await uploads.settled()).toBe(true);
});

it('drops a cancelled upload at once, and shows no alert', async () => {
  void send('a');
  const settled = uploads.settled();
  const { succeed } = await uploadOf('a');
  uploads.pending()[0].cancel();
  // Cancelling takes the upload off the list synchronously, before its promise has settled.
  expect(uploads.uploading()).toBe(false);
  succeed();
  expect(await settled).toBe(true);
  expect(stored).toEqual([]);
  expect(alert).not.toHaveBeenCalled();
});
