import { fileLink } from '../text/links';
import { blobToDataUrl } from './files';
import { isPhone } from './platform';
import { share } from './share';

/** A file that the app keeps on the device. */
export interface SavedFile {
  /** With whatever app the phone has for it; fails where there is none. */
  open(): Promise<void>;
  share(words?: { readonly title: string; readonly text: string }): Promise<void>;
}

interface Download {
  readonly url: string;
  readonly name: string;
  /** Told the percentage that has come. */
  readonly progress: (percent: number) => void;
  readonly signal: AbortSignal;
}

/** Fetches a stored file and keeps it under its name. */
export async function download({ url, name, ...transfer }: Download): Promise<SavedFile> {
  const link = fileLink(url);
  if (!link) throw new TypeError('Not an address of a file');
  const wanted = { url: link, name: plainName(name), ...transfer };
  return isPhone ? downloadOnPhone(wanted) : downloadInBrowser(wanted);
}

/** Keeps a file that the app has made, in the app's own folder and in place of one with the same name. */
export async function save(content: Blob, name: string): Promise<SavedFile> {
  if (!isPhone) return keptInBrowser(content, name);
  const { Directory, Filesystem } = await import('@capacitor/filesystem');
  const data = (await blobToDataUrl(content)).split(',')[1];
  const { uri } = await Filesystem.writeFile({ path: name, directory: Directory.Data, data });
  return keptOnPhone(uri);
}

/** Names come from outside: what they say about folders is dropped. */
function plainName(name: string) {
  return name.split(/[\\/]/).at(-1)!.replace(/^\.+$/, '') || 'arquivo';
}

async function downloadOnPhone({ url, name, progress, signal }: Download): Promise<SavedFile> {
  const { Directory, Filesystem } = await import('@capacitor/filesystem');
  const { FileTransfer } = await import('@capacitor/file-transfer');
  const { uri } = await Filesystem.getUri({ path: name, directory: Directory.External });
  const listener = await FileTransfer.addListener('progress', status => {
    if (status.url === url && status.lengthComputable) {
      progress(Math.round((status.bytes / status.contentLength) * 100));
    }
  });
  try {
    // The transfer itself can't be stopped, only left alone.
    await Promise.race([FileTransfer.downloadFile({ url, path: uri, progress: true }), aborted(signal)]);
  } finally {
    await listener.remove();
  }
  return keptOnPhone(uri);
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
        if (total) progress(Math.round((loaded / total) * 100));
        next.enqueue(chunk);
      },
    }),
  );
  return keptInBrowser(await new Response(counted, { headers: reply.headers }).blob(), name);
}

function keptInBrowser(content: Blob, name: string): SavedFile {
  const file = new File([content], name, { type: content.type });
  return {
    // Handed to the browser as a download: shown here, a page among the files could act as this app.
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
