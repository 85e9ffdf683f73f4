import { extensionOf, getMimeTypeFromFileName } from './mime';

const letters = new Intl.Segmenter('pt-BR');

/** Shortens a long name in the middle, since its end often has the year, version and extension. */
export function shortName(name: string, most = 56) {
  if (name.length <= most) return name;
  const all = Array.from(letters.segment(name), ({ segment }) => segment);
  const tail = Math.floor(most / 4);
  return all.length <= most ? name : `${all.slice(0, most - tail - 1).join('')}…${all.slice(-tail).join('')}`;
}

export interface NamedFile {
  readonly name: string;
  readonly type?: string;
  /** The extension with which it was uploaded. */
  readonly format?: string;
}

/** Phones allow 255 bytes for a name. */
const MOST_BYTES = 240;

/**
 * The name under which a file is saved on the device. Folders in the name are removed, since it comes from other
 * users. If the extension is missing, it is added by the file's type, because phones need it to open the file.
 */
export function nameOnDevice({ name, type = '', format = '' }: NamedFile) {
  const plain = name.split(/[\\/]/).at(-1)!.replace(/^\.+$/, '') || 'arquivo';
  const isKnown = plain.includes('.') && getMimeTypeFromFileName(plain);
  const own = /^\w+$/.test(format) ? format : extensionOf(type);
  const whole = isKnown || !own || plain.toLowerCase().endsWith(`.${own}`) ? plain : `${plain}.${own}`;
  return fitting(whole, MOST_BYTES);
}

function fitting(name: string, most: number): string {
  const short = shortName(name, most);
  return most <= 8 || new TextEncoder().encode(short).length <= MOST_BYTES ? short : fitting(name, most - 8);
}

const UNITS = ['B', 'kB', 'MB', 'GB'];

/** "1,5 MB" */
export function formatSize(bytes: number) {
  const step = Math.max(
    0,
    UNITS.findLastIndex((_, power) => bytes >= 1024 ** power),
  );
  const amount = (bytes / 1024 ** step).toLocaleString('pt-BR', { maximumFractionDigits: 1 });
  return `${amount} ${UNITS[step]}`;
}
