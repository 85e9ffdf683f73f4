import { Bytes, join, numberAt, take } from './bytes';
import { HUFFMAN, quantisationOf } from './jpeg-tables';
import { Packets } from './rtp';
import { StreamError } from './stream-error';

/** Cameras send MJPEG without the JPEG headers (RFC 2435). This adds them, so that each picture is a JPEG file. */
export class JpegMaker {
  /** Remembered, because a camera may send its quantisation tables only once. */
  private tables: Bytes = new Uint8Array();

  /** Returns nothing if a part of the picture is missing. */
  make({ payloads, afterLoss }: Packets): Bytes | undefined {
    const parts = payloads.map(payload => this.read(payload));
    if (afterLoss || parts[0].offset || !this.tables.length) return undefined;
    const { type, width, height, restarts } = parts[0];
    if (type > 1) throw new StreamError('UNSUPPORTED');
    const luminance = this.tables.subarray(0, 64);
    const chrominance = this.tables.subarray(-64);
    const sampling = type ? 0x22 : 0x21;
    return join([
      [0xff, 0xd8],
      segment(0xdb, [0, ...luminance, 1, ...chrominance]),
      restarts ? segment(0xdd, word(restarts)) : [],
      segment(0xc0, [8, ...word(height), ...word(width), 3, 1, sampling, 0, 2, 0x11, 1, 3, 0x11, 1]),
      segment(0xc4, HUFFMAN),
      segment(0xda, [3, 1, 0, 2, 0x11, 3, 0x11, 0, 63, 0]),
      ...parts.map(({ scan }) => scan),
      [0xff, 0xd9],
    ]);
  }

  private read(payload: Bytes) {
    const offset = numberAt(payload, 1, 3);
    const [type, quality, columns, rows] = take(payload, 4, 4);
    const restarts = type & 64 ? numberAt(payload, 8, 2) : 0;
    let position = type & 64 ? 12 : 8;
    if (!offset && quality < 128) this.tables = quantisationOf(quality);
    else if (!offset) {
      const length = numberAt(payload, position + 2, 2);
      if (length) this.tables = take(payload, position + 4, length);
      position += 4 + length;
    }
    return {
      offset,
      type: type & ~64,
      width: columns * 8,
      height: rows * 8,
      restarts,
      scan: take(payload, position),
    };
  }
}

/** A number in two bytes. */
const word = (number: number) => [number >> 8, number & 0xff];

const segment = (marker: number, content: ArrayLike<number>) =>
  join([[0xff, marker], word(content.length + 2), content]);
