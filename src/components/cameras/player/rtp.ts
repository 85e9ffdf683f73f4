import { Bytes, numberAt, take } from './bytes';
import { StreamError } from './stream-error';

/** The packets of one picture. */
export interface Packets {
  readonly payloads: readonly Bytes[];
  /** When it is to be shown, in microseconds. Some cameras send a picture behind one that is shown later. */
  readonly due: number;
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
  /** Ticks of the camera's clock, 90,000 each second. */
  private due = 0;
  private last?: { readonly sequence: number; readonly time: number };

  constructor(
    private readonly payloadType: number,
    private readonly gathered: (packets: Packets) => void,
  ) {}

  add(bytes: Bytes) {
    const { type, marker, sequence, time, payload } = readPacket(bytes);
    if (this.last && sequence !== (this.last.sequence + 1) % 65_536) this.afterLoss = true;
    // The clock has 32 bits and starts again from zero.
    const passed = (time - (this.last?.time ?? time)) | 0;
    if (passed) this.flush();
    this.due += passed;
    this.last = { sequence, time };
    if (type !== this.payloadType) return;

    if (payload.length) this.payloads.push(payload);
    this.size += payload.length;
    if (this.size > LARGEST) throw new StreamError('GARBAGE');
    if (marker) this.flush();
  }

  private flush() {
    const { payloads, afterLoss } = this;
    const due = Math.round((this.due * 100) / 9);
    if (!payloads.length) return;
    this.payloads = [];
    this.size = 0;
    this.afterLoss = false;
    this.gathered({ payloads, due, afterLoss });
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
