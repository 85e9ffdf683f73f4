import { Injector } from '@angular/core';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { BUILD_SETTINGS } from './build-settings';
import { FileService } from './file.service';
import { Credentials } from './http/credentials';
import { HttpService } from './http/http.service';
import { Writes } from './http/writes';

/** The upload on its way; a test plays the service. */
let sent: FakeRequest;

class FakeRequest {
  readonly upload: { onprogress?: (event: object) => void } = {};
  onload?: () => void;
  onerror?: () => void;
  onabort?: () => void;
  status = 200;
  response: unknown = null;
  address = '';
  form = new FormData();
  readonly setRequestHeader = vi.fn();

  open(method: string, address: string) {
    this.address = `${method} ${address}`;
  }
  send(form: FormData) {
    this.form = form;
  }
  abort() {
    this.onabort?.();
  }
  answer(response: unknown, status = 200) {
    Object.assign(this, { response, status });
    this.onload?.();
  }
}

let files: FileService;
const photo = new File(['...'], 'praça.jpg');

beforeEach(() => {
  vi.stubGlobal('XMLHttpRequest', function () {
    return (sent = new FakeRequest());
  });
  const services = Injector.create({
    providers: [
      FileService,
      HttpService,
      Credentials,
      Writes,
      { provide: BUILD_SETTINGS, useValue: { apiUrl: '' } },
    ],
  });
  services.get(Credentials).token = 'abc';
  files = services.get(FileService);
});
afterEach(() => vi.unstubAllGlobals());

/** Field, file name and type of each part; the text of a plain field. */
const parts = () =>
  [...sent.form].map(([field, part]) =>
    typeof part === 'string' ? [field, part] : [field, part.name, part.type],
  );

describe('an upload', () => {
  it('of one file names its type, and may ask for the face alone', async () => {
    const stored = files.uploadFile(photo, 'c', { faceCrop: true });
    expect(sent.address).toBe('POST /api/v1/condos/c/files/upload?faceCrop=true');
    expect(sent.setRequestHeader).toHaveBeenCalledWith('Authorization', 'Bearer abc');
    expect(parts()).toEqual([['file', 'praça.jpg', 'image/jpeg']]);
    sent.answer([{ _id: 'f' }]);
    expect((await stored)._id).toBe('f');
  });

  it('of several files has a field for each, named after it or after the time', async () => {
    const drawing = files.dataURItoBlob('data:image/png;base64,iVBORw0KGgo=');
    const stored = files.uploadFiles([photo, drawing], '', { folder: 'atas' });
    expect(sent.address).toBe('POST /api/v1/files/upload');
    expect(parts()).toEqual([
      ['praça.jpg', 'praça.jpg', ''],
      [expect.stringMatching(/^file\d+$/), 'blob', 'image/png'],
      ['folder', 'atas'],
    ]);
    sent.answer([]);
    expect(await stored).toEqual([]);
  });

  it('tells how far it has come, where that is known', () => {
    const progress = vi.fn();
    void files.uploadFiles([photo], '', { progress });
    sent.upload.onprogress?.({ lengthComputable: false, loaded: 1, total: 0 });
    sent.upload.onprogress?.({ lengthComputable: true, loaded: 1, total: 3 });
    expect(progress.mock.calls).toEqual([[33]]);
  });

  it.each([
    ['is refused', () => sent.answer({ error: 'INVALID_PASSWORD: no' }, 403), 'Response Error'],
    ['is answered with no JSON', () => sent.answer(null), 'Response Error'],
    ['has stored nothing', () => sent.answer([]), 'Response Error'],
    ['is cut off', () => sent.onerror?.(), 'Connection error'],
  ])('fails when it %s', async (_, happen, name) => {
    const stored = files.uploadFile(photo);
    happen();
    await expect(stored).rejects.toMatchObject({ name });
  });

  it('can be cancelled, also before it has begun', async () => {
    const cancel = new AbortController();
    const stored = files.uploadFile(photo, '', { signal: cancel.signal });
    const abort = vi.spyOn(sent, 'abort');
    cancel.abort();
    await expect(stored).rejects.toMatchObject({ name: 'AbortError' });
    expect(abort).toHaveBeenCalled();
    await expect(files.uploadFile(photo, '', { signal: cancel.signal })).rejects.toThrow();
  });
});

it('makes a file of a drawn picture only', async () => {
  const drawing = files.dataURItoBlob('data:image/png;base64,iVBORw0KGgo=');
  expect([drawing.type, drawing.size]).toEqual(['image/png', 8]);
  expect(() => files.dataURItoBlob('https://x.com/a,b')).toThrow();
});
