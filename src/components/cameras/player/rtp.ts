import { Bytes, numberAt, take } from './bytes';
import { StreamError } from './stream-error';

/** The packets of one picture. */
export interface Packets {
  readonly payloads: readonly Bytes[];
  /** Some were lost in it or before it: a camera skips packets when the line is too slow. */
  readonly afterLoss: boolean;
}

/** Bytes; no picture is so large. */
const LARGEST = 8_000_000;

/** Gathers RTP packets (RFC 3550) into pictures. One ends with the marker, or, where a camera sets none, with its time. */
export class PacketGatherer {
  private payloads: Bytes[] = [];
  private size = 0;
  private afterLoss = false;
  private last?: { readonly sequence: number; readonly time: number };

  constructor(
    private readonly payloadType: number,
    private readonly gathered: (packets: Packets) => void,
  ) {}

  add(bytes: Bytes) {
    const { type, marker, sequence, time, payload } = readPacket(bytes);
    if (this.last && sequence !== (this.last.sequence + 1) % 65_536) this.afterLoss = true;
    const isNewPicture = time !== this.last?.time;
    this.last = { sequence, time };
    if (type !== this.payloadType) return;

    if (isNewPicture) this.flush();
    if (payload.length) this.payloads.push(payload);
    this.size += payload.length;
    if (this.size > LARGEST) throw new StreamError('GARBAGE');
    if (marker) this.flush();
  }

  private flush() {
    const { payloads, afterLoss } = this;
    if (!payloads.length) return;
    this.payloads = [];
    this.size = 0;
    this.afterLoss = false;
    this.gathered({ payloads, afterLoss });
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
