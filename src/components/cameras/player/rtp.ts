import { Bytes, numberAt, take } from './bytes';
import { StreamError } from './stream-error';

/** The packets of one picture. */
export interface Packets {
  readonly payloads: readonly Bytes[];
  /** When to show the picture, in microseconds. Some cameras send pictures in another order than they are shown. */
  readonly timestamp: number;
  /** Packets are missing in this picture or before it: a camera skips some if the connection is too slow. */
  readonly afterLoss: boolean;
}

/** In bytes. No real picture is so large. */
const MAX_SIZE = 8_000_000;

/**
 * Joins RTP packets (RFC 3550) into pictures. The last packet of a picture has the marker bit. Some cameras never set
 * it: there a picture ends when the time changes.
 */
export class PacketGatherer {
  private payloads: Bytes[] = [];
  private size = 0;
  private afterLoss = false;
  /** The time since the first packet, in ticks of the camera's clock: 90,000 a second. */
  private clock = 0;
  private last?: { readonly sequence: number; readonly time: number };

  constructor(
    private readonly payloadType: number,
    private readonly onPicture: (packets: Packets) => void,
  ) {}

  add(bytes: Bytes) {
    const { type, marker, sequence, time, payload } = readPacket(bytes);
    if (this.last && sequence !== (this.last.sequence + 1) % 65_536) this.afterLoss = true;
    // `| 0` keeps the difference right when the 32-bit clock overflows.
    const passed = (time - (this.last?.time ?? time)) | 0;
    if (passed) this.flush();
    this.clock += passed;
    this.last = { sequence, time };
    if (type !== this.payloadType) return;

    if (payload.length) this.payloads.push(payload);
    this.size += payload.length;
    if (this.size > MAX_SIZE) throw new StreamError('GARBAGE');
    if (marker) this.flush();
  }

  private flush() {
    const { payloads, afterLoss } = this;
    if (!payloads.length) return;
    const timestamp = Math.round((this.clock * 100) / 9);
    this.payloads = [];
    this.size = 0;
    this.afterLoss = false;
    this.onPicture({ payloads, timestamp, afterLoss });
  }
}

function readPacket(bytes: Bytes) {
  const [first, second] = take(bytes, 0, 12);
  if (first >> 6 !== 2) throw new StreamError('GARBAGE');
  const sources = 4 * (first & 0x0f);
  const extension = first & 0x10 ? 4 + 4 * numberAt(bytes, 12 + sources + 2, 2) : 0;
  const padding = first & 0x20 ? bytes[bytes.length - 1] : 0;
  const start = 12 + sources + extension;
  return {
    type: second & 0x7f,
    marker: second >= 0x80,
    sequence: numberAt(bytes, 2, 2),
    time: numberAt(bytes, 4, 4),
    payload: take(bytes, start, bytes.length - start - padding),
  };
}
