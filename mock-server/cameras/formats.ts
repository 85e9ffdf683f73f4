import { picturesOf, unitsOf } from './clips.ts';

/** A clip as it travels in RTP. */
export interface Format {
  payloadType: number;
  /** The lines that describe it in SDP. */
  attributes: string[];
  picturesPerSecond: number;
  /** The payloads of each picture's packets. */
  pictures: Buffer[][];
  /** By how many places a picture is shown later or earlier than it is sent. */
  reordered?: (index: number) => number;
}

const largestPayload = 1400;

function slices(bytes: Buffer): Buffer[] {
  const count = Math.ceil(bytes.length / largestPayload);
  return Array.from({ length: count }, (_, index) =>
    bytes.subarray(index * largestPayload, (index + 1) * largestPayload),
  );
}

/** A unit too large for one packet goes in fragments, of which the first and the last are marked. */
function fragments(unit: Buffer, header: number[], type: number): Buffer[] {
  if (unit.length <= largestPayload) return [unit];
  return slices(unit.subarray(header.length)).map((slice, index, all) => {
    const marks = (index === 0 ? 0x80 : 0) | (index === all.length - 1 ? 0x40 : 0);
    return Buffer.concat([Buffer.of(...header, marks | type), slice]);
  });
}

/** RFC 6184. The parameter sets stand in the description only. */
function h264(): Format {
  const typeOf = (unit: Buffer) => unit[0]! & 0x1f;
  const units = unitsOf('garage.h264');
  const sets = [7, 8].map(type => units.find(unit => typeOf(unit) === type)!.toString('base64'));
  return {
    payloadType: 96,
    attributes: ['a=rtpmap:96 H264/90000', `a=fmtp:96 packetization-mode=1;sprop-parameter-sets=${sets}`],
    picturesPerSecond: 25,
    pictures: units
      .filter(unit => typeOf(unit) <= 5)
      .map(unit => fragments(unit, [(unit[0]! & 0xe0) | 28], typeOf(unit))),
  };
}

/** RFC 7798. The parameter sets go before each key frame, and every other picture behind the one that follows it. */
function h265(): Format {
  const pictures: Buffer[][] = [];
  const payloads: Buffer[] = [];
  for (const unit of unitsOf('garage.h265')) {
    const type = unit[0]! >> 1;
    payloads.push(...fragments(unit, [49 << 1, unit[1]!], type));
    if (type < 32) pictures.push(payloads.splice(0));
  }
  const picturesPerSecond = 25;
  const reordered = (index: number) => {
    const afterKey = index % picturesPerSecond;
    return afterKey === 0 ? 0 : afterKey % 2 ? 1 : -1;
  };
  return { payloadType: 98, attributes: ['a=rtpmap:98 H265/90000'], picturesPerSecond, pictures, reordered };
}

/** RFC 2435: the scan alone, and in the first packet the quantisation table, once for light and once for colour. */
function mjpeg(): Format {
  const pictures = picturesOf('gate.mjpeg').map(file => {
    const segment = (marker: number) => file.subarray(file.indexOf(Buffer.of(0xff, marker)) + 4);
    const table = segment(0xdb).subarray(1, 65);
    const [width, height] = [3, 1].map(at => segment(0xc0).readUint16BE(at) / 8) as [number, number];
    return slices(segment(0xda).subarray(10, -2)).map((slice, index) => {
      const header = Buffer.of(0, 0, 0, 0, 1, 255, width, height);
      header.writeUintBE(index * largestPayload, 1, 3);
      return Buffer.concat([header, ...(index ? [] : [Buffer.of(0, 0, 0, 128), table, table]), slice]);
    });
  });
  return { payloadType: 26, attributes: [], picturesPerSecond: 3, pictures };
}

/** By the last part of a stream's address. */
export const formats = new Map(Object.entries({ h264, h265, mjpeg }));
