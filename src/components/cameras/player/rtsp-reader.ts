import { Bytes, join, numberAt } from './bytes';
import { StreamError } from './stream-error';

export interface Reply {
  /** 0 if this is a request of the camera, not a reply. */
  readonly status: number;
  /** The names are in lower case. The values of a repeated header are joined with commas. */
  readonly headers: ReadonlyMap<string, string>;
  readonly body: string;
}

/** An RTP packet between the replies. */
export interface Interleaved {
  readonly channel: number;
  readonly packet: Bytes;
}

const DOLLAR = 0x24;
const MAX_REPLY_LENGTH = 65_536;

/**
 * Splits the data of a camera into replies and the RTP packets between them (RFC 2326, 10.12). The data may arrive in
 * pieces of any size.
 */
export class RtspReader {
  private rest: Bytes = new Uint8Array();

  *read(bytes: Bytes): Generator<Reply | Interleaved> {
    this.rest = join([this.rest, bytes]);
    for (let next; (next = this.next());) yield next;
  }

  private next() {
    while (this.rest[0] === 0x0d || this.rest[0] === 0x0a) this.cut(1);
    if (this.rest.length < 4) return undefined;
    return this.rest[0] === DOLLAR ? this.interleaved() : this.reply();
  }

  private interleaved(): Interleaved | undefined {
    const length = numberAt(this.rest, 2, 2);
    if (this.rest.length < 4 + length) return undefined;
    return { channel: this.cut(4)[1], packet: this.cut(length) };
  }

  private reply(): Reply | undefined {
    // Latin-1 has one character for each byte, so a position in the text is also one in the bytes.
    const text = new TextDecoder('latin1').decode(this.rest.subarray(0, MAX_REPLY_LENGTH));
    const end = text.indexOf('\r\n\r\n');
    if (!/^[A-Z_]{4}/.test(text) || (end < 0 && text.length === MAX_REPLY_LENGTH))
      throw new StreamError('GARBAGE');
    if (end < 0) return undefined;

    const [first, ...lines] = text.slice(0, end).split('\r\n');
    const headers = readHeaders(lines);
    const length = Number(headers.get('content-length') ?? 0);
    if (!first.includes('RTSP/') || !(length >= 0 && length < MAX_REPLY_LENGTH))
      throw new StreamError('GARBAGE');
    if (this.rest.length < end + 4 + length) return undefined;
    this.cut(end + 4);
    const status = Number(/^RTSP\/\S+ (\d+)/.exec(first)?.[1] ?? 0);
    return { status, headers, body: new TextDecoder().decode(this.cut(length)) };
  }

  private cut(length: number) {
    const part = this.rest.subarray(0, length);
    this.rest = this.rest.subarray(length);
    return part;
  }
}

function readHeaders(lines: readonly string[]) {
  const headers = new Map<string, string>();
  for (const line of lines) {
    const colon = line.indexOf(':');
    const name = line.slice(0, colon).toLowerCase();
    const value = line.slice(colon + 1).trim();
    headers.set(name, headers.has(name) ? `${headers.get(name)}, ${value}` : value);
  }
  return headers;
}
