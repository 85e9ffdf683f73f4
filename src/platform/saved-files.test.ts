import { beforeEach, expect, test, vi } from 'vitest';
import { deleteFiles, download } from './saved-files';

/** A phone's folder, the app's private one, and a transfer that has written half of its file when it is told how to end. */
const phone = vi.hoisted(() => ({
  files: new Map<string, string>(),
  inside: new Map<string, string>(),
  tell: undefined as ((status: object) => void) | undefined,
  transfer: undefined as { finish: () => void; fail: () => void } | undefined,
}));

vi.mock('./platform', () => ({ isPhone: true }));
vi.mock('./share', () => ({}));
interface Place {
  path: string;
  directory: 'files' | 'inside';
}
/**
 * Rejects for a name that isn't in the folder, since `Map.delete` then returns false.
 */
const remove = async ({ path, directory }: Place) =>
  phone[directory].delete(path) || Promise.reject(new Error());
vi.mock('@capacitor/filesystem', () => ({
  Directory: { External: 'files', Data: 'inside' },
  Filesystem: {
    // The URI is the bare path, so `downloadFile` writes under the same key that `rename` and
    // `deleteFile` look up later.
    getUri: async ({ path }: { path: string }) => ({ uri: path }),
    deleteFile: remove,
    rmdir: remove,
    // A name without a dot counts as a directory, which sends `Pictures` through `rmdir`.
    readdir: async ({ directory }: Place) => ({
      files: [...phone[directory].keys()].map(name => ({
        name,
        type: /\./.test(name) ? 'file' : 'directory',
      })),
    }),
    rename: async ({ from, to }: { from: string; to: string }) => {
      phone.files.set(to, phone.files.get(from)!).delete(from);
    },
  },
}));
vi.mock('@capacitor/file-transfer', () => ({
  FileTransfer: {
    addListener: async (_: string, listener: typeof phone.tell) => {
      phone.tell = listener;
      return { remove: async () => undefined };
    },
    downloadFile: ({ path }: { path: string }) =>
      new Promise((resolve, reject) => {
        // Written at once, so a transfer that fails or is abandoned leaves a partial file to clean
        // up.
        phone.files.set(path, 'half');
        phone.transfer = {
          finish: () => resolve(phone.files.set(path, 'new')),
          fail: () => reject(new Error()),
        };
      }),
  },
}));

// Without the reset of `transfer`, `waitUntil` would return the previous test's transfer before
// the new one has begun.
beforeEach(() => {
  phone.files = new Map([['Ata.pdf', 'old']]);
  phone.transfer = undefined;
});

test.each([
  ['ends', 'finish', false, 'new'],
  ['breaks off', 'fail', false, 'old'],
  ['is cancelled, and ends later', 'finish', true, 'old'],
] as const)('a download that %s leaves one whole file', async (_, ending, cancels, content) => {
  const cancelled = new AbortController();
  // The file has to end up as plain `Ata.pdf`, so the `../` must be gone from the name by then.
  const wanted = { url: 'https://files.test/1', name: '../Ata.pdf', progress: () => undefined };
  const saved = download({ ...wanted, signal: cancelled.signal }).then(Boolean, () => false);
  const transfer = await vi.waitUntil(() => phone.transfer);
  if (cancels) cancelled.abort();
  transfer[ending]();
  expect(await saved).toBe(content === 'new');
  // Polls, because `download` rejects without waiting for the partial file's deletion, which
  // follows the end of the transfer.
  await vi.waitFor(() => expect([...phone.files]).toEqual([['Ata.pdf', content]]));
});

test('a percentage is told only of a file whose size is known', async () => {
  const url = 'https://files.test/1';
  const progress = vi.fn();
  const saved = download({ url, name: 'Ata.pdf', progress, signal: new AbortController().signal });
  const transfer = await vi.waitUntil(() => phone.transfer);
  // 50 of 200 bytes gives 25. The next status has no computable length, so its -1 is never used
  // and the result is null.
  phone.tell?.({ url, bytes: 50, contentLength: 200, lengthComputable: true });
  phone.tell?.({ url, bytes: 50, contentLength: -1, lengthComputable: false });
  transfer.finish();
  await saved;
  expect(progress.mock.calls).toEqual([[25], [null]]);
});

test('nothing of the last person stays on the phone, and the plugins keep what is theirs', async () => {
  phone.files.set('Pictures', 'visitors');
  phone.inside = new Map([
    ['Reservas_05-03-2024.pdf', ''],
    ['PersistedInstallation.json', ''],
  ]);
  await deleteFiles();
  expect([...phone.files.keys(), ...phone.inside.keys()]).toEqual(['PersistedInstallation.json']);
});
