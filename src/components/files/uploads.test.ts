import { DestroyRef, Injector, runInInjectionContext } from '@angular/core';
import { beforeEach, expect, it, vi } from 'vitest';
import { File as StoredFile } from '../../models/file';
import { Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { FileService } from '../../services/file.service';
import { Uploads } from './uploads';

let uploads: Uploads;
let kept: string[];
let requests: Record<string, { succeed: () => void; fail: () => void }>;
/** Stays open: nobody taps it. */
const alert = vi.fn(() => new Promise<void>(() => undefined));

beforeEach(() => {
  [kept, requests] = [[], {}];
  alert.mockClear();
  const uploadFile: FileService['uploadFile'] = ({ name = '' }, _, { signal } = {}) =>
    new Promise((resolve, reject) => {
      signal?.addEventListener('abort', reject);
      requests[name] = { succeed: () => resolve(new StoredFile({ _id: name, name })), fail: reject };
    });
  const providers = [
    { provide: DestroyRef, useValue: { onDestroy: () => undefined } },
    { provide: Here, useValue: { condoId: 'c' } },
    { provide: Dialogs, useValue: { alert } },
    { provide: FileService, useValue: { uploadFile } },
  ];
  uploads = runInInjectionContext(Injector.create({ providers }), () => new Uploads());
});

const send = (name: string) =>
  uploads.send(new File(['...'], name), {}, stored => void kept.push(stored.name));
/** The service's part in the upload of the file with this name, once it has reached it. */
const service = (name: string) => vi.waitUntil(() => requests[name]);
const pending = () => uploads.pending().map(({ name }) => name);

it('keeps uploads that overlap apart, and waits for all, later ones too', async () => {
  void send('a');
  void send('b');
  const settled = uploads.settled();
  (await service('b')).succeed();
  await vi.waitFor(() => expect(kept).toEqual(['b']));
  expect(pending()).toEqual(['a']);
  void send('c');
  (await service('a')).succeed();
  await vi.waitFor(() => expect(pending()).toEqual(['c']));
  (await service('c')).succeed();
  expect(await settled).toBe(true);
  expect(kept).toEqual(['b', 'a', 'c']);
});

it('a failure holds the form back, is told once, and leaves the other uploads alone', async () => {
  const failed = [send('a'), send('b')];
  void send('c');
  const settled = uploads.settled();
  (await service('a')).fail();
  (await service('b')).fail();
  expect(await Promise.all(failed)).toEqual([false, false]);
  expect(alert).toHaveBeenCalledOnce();
  expect(pending()).toEqual(['c']);
  (await service('c')).succeed();
  expect(await settled).toBe(false);
  expect(kept).toEqual(['c']);
  // What failed earlier has been told; the form may be sent without it.
  expect(await uploads.settled()).toBe(true);
});

it('a cancelled upload is gone at once, without a word', async () => {
  void send('a');
  const settled = uploads.settled();
  const { succeed } = await service('a');
  uploads.pending()[0].cancel();
  expect(uploads.uploading()).toBe(false);
  succeed();
  expect(await settled).toBe(true);
  expect(kept).toEqual([]);
  expect(alert).not.toHaveBeenCalled();
});
