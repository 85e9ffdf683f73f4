import type { Directory } from '@capacitor/filesystem';
import { NamedFile, nameOnDevice } from '../util/file-names';
import { fileLink } from '../util/links';
import { blobToDataUrl } from './files';
import { isPhone } from './platform';
import { share } from './share';

/** A file that was saved on the device. */
export interface SavedFile {
  /** Opens it in another app; fails if the phone has none for this type. */
  open(): Promise<void>;
  share(words?: { readonly title: string; readonly text: string }): Promise<void>;
}

interface Download extends NamedFile {
  readonly url: string;
  /** Called with the percentage; null if the file's size is unknown. */
  readonly progress: (percent: number | null) => void;
  readonly signal: AbortSignal;
}

/** Downloads a file and saves it under its name. */
export async function download({ url, progress, signal, ...file }: Download): Promise<SavedFile> {
  const link = fileLink(url);
  if (!link) throw new TypeError('Not an address of a file');
  const wanted = { url: link, name: nameOnDevice(file), progress, signal };
  return isPhone ? downloadOnPhone(wanted) : downloadInBrowser(wanted);
}

/** Saves a file in the app's own folder, and replaces one with the same name. */
export async function save(content: Blob, name: string): Promise<SavedFile> {
  if (!isPhone) return keptInBrowser(content, name);
  const { Directory, Filesystem } = await import('@capacitor/filesystem');
  const data = (await blobToDataUrl(content)).split(',')[1];
  const { uri } = await Filesystem.writeFile({ path: name, directory: Directory.Data, data });
  return keptOnPhone(uri);
}

/** Deletes all files that the app has saved on a phone: downloads, reports and photos. */
export async function deleteFiles() {
  if (!isPhone) return;
  const { Directory, Filesystem } = await import('@capacitor/filesystem');
  const empty = async (directory: Directory, own: RegExp) => {
    const { files } = await Filesystem.readdir({ path: '', directory });
    const mine = files.filter(({ name }) => own.test(name));
    const deletions = mine.map(({ name: path, type }) =>
      type === 'file'
        ? Filesystem.deleteFile({ path, directory })
        : Filesystem.rmdir({ path, directory, recursive: true }),
    );
    await Promise.allSettled(deletions);
  };
  // In the data directory only the reports: Android's plugins keep files of their own there.
  await Promise.allSettled([empty(Directory.External, /./), empty(Directory.Data, /\.pdf$/)]);
}

/**
 * Downloads to a temporary name and renames the file at the end, so that an incomplete file never opens or replaces a
 * complete one.
 */
async function downloadOnPhone({ url, name, progress, signal }: Download): Promise<SavedFile> {
  const { Directory, Filesystem } = await import('@capacitor/filesystem');
  const { FileTransfer } = await import('@capacitor/file-transfer');
  const directory = Directory.External;
  const uriOf = async (path: string) => (await Filesystem.getUri({ path, directory })).uri;
  const discard = (path: string) => Filesystem.deleteFile({ path, directory }).catch(() => undefined);
  const partial = `${Date.now()}.part`;
  const path = await uriOf(partial);
  const listener = await FileTransfer.addListener('progress', status => {
    if (status.url === url)
      progress(percentOf(status.bytes, status.lengthComputable ? status.contentLength : 0));
  });
  const transfer = FileTransfer.downloadFile({ url, path, progress: true });
  try {
    // The plugin can't cancel a transfer, so it goes on unnoticed.
    await Promise.race([transfer, aborted(signal)]);
    await discard(name);
    await Filesystem.rename({ from: partial, to: name, directory });
  } catch (error) {
    void transfer.catch(() => undefined).then(() => discard(partial));
    throw error;
  } finally {
    await listener.remove();
  }
  return keptOnPhone(await uriOf(name));
}

/** A compressed file has more bytes than announced. */
function percentOf(loaded: number, total: number) {
  return total > 0 ? Math.min(100, Math.round((loaded / total) * 100)) : null;
}

function keptOnPhone(uri: string): SavedFile {
  return {
    async open() {
      const { FileViewer } = await import('@capacitor/file-viewer');
      await FileViewer.openDocumentFromLocalPath({ path: uri });
    },
    share: words => share({ ...words, files: [uri] }),
  };
}

function aborted(signal: AbortSignal) {
  return new Promise<never>((_, reject) => {
    signal.addEventListener('abort', () => reject(signal.reason));
  });
}

async function downloadInBrowser({ url, name, progress, signal }: Download): Promise<SavedFile> {
  const reply = await fetch(url, { signal });
  if (!reply.ok || !reply.body) throw new Error('No file came');
  const total = Number(reply.headers.get('Content-Length'));
  let loaded = 0;
  const counted = reply.body.pipeThrough(
    new TransformStream<Uint8Array, Uint8Array>({
      transform(chunk, next) {
        loaded += chunk.length;
        progress(percentOf(loaded, total));
        next.enqueue(chunk);
      },
    }),
  );
  return keptInBrowser(await new Response(counted, { headers: reply.headers }).blob(), name);
}

function keptInBrowser(content: Blob, name: string): SavedFile {
  const file = new File([content], name, { type: content.type });
  return {
    // Saved as a download, not opened: an HTML file could act as this app.
    async open() {
      const link = Object.assign(document.createElement('a'), {
        download: name,
        href: URL.createObjectURL(file),
      });
      link.click();
      URL.revokeObjectURL(link.href);
    },
    share: words => share({ ...words, files: [file] }),
  };
}
