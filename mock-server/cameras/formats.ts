import { picturesOf, unitsOf } from './clips.ts';

/** A clip, cut into packets of the protocol RTP. */
export interface Format {
  payloadType: number;
  /** The lines that describe the format in the stream's description (SDP). */
  attributes: string[];
  picturesPerSecond: number;
  /** The payloads of each picture's packets. */
  pictures: Buffer[][];
  /** Where pictures aren't shown in the order they are sent: by how many positions later, or earlier when negative. */
  displayOffset?: (index: number) => number;
}

const largestPayload = 1400;

function splitIntoPayloads(bytes: Buffer): Buffer[] {
  const count = Math.ceil(bytes.length / largestPayload);
  return Array.from({ length: count }, (_, index) =>
    bytes.subarray(index * largestPayload, (index + 1) * largestPayload),
  );
}

/** A NAL unit that is too large for one packet is sent in fragments, of which the first and the last are marked. */
function fragments(unit: Buffer, header: number[], type: number): Buffer[] {
  if (unit.length <= largestPayload) return [unit];
  return splitIntoPayloads(unit.subarray(header.length)).map((payload, index, all) => {
    const marks = (index === 0 ? 0x80 : 0) | (index === all.length - 1 ? 0x40 : 0);
    return Buffer.concat([Buffer.of(...header, marks | type), payload]);
  });
}

/** As RFC 6184 says. The parameter sets are only in the stream's description. */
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

/**
 * As RFC 7798 says. The parameter sets are sent before each key frame. Of every two pictures after it, the one that is shown
 * later is sent first.
 */
function h265(): Format {
  const pictures: Buffer[][] = [];
  const payloads: Buffer[] = [];
  for (const unit of unitsOf('garage.h265')) {
    const type = unit[0]! >> 1;
    payloads.push(...fragments(unit, [49 << 1, unit[1]!], type));
    if (type < 32) pictures.push(payloads.splice(0));
  }
  const picturesPerSecond = 25;
  const displayOffset = (index: number) => {
    // There is a key frame each second.
    const afterKeyFrame = index % picturesPerSecond;
    if (afterKeyFrame === 0) return 0;
    return afterKeyFrame % 2 ? 1 : -1;
  };
  return {
    payloadType: 98,
    attributes: ['a=rtpmap:98 H265/90000'],
    picturesPerSecond,
    pictures,
    displayOffset,
  };
}

/**
 * As RFC 2435 says: of each JPEG file, only the compressed picture is sent. The first packet also has the quantisation table
 * twice, for brightness and for colour.
 */
function mjpeg(): Format {
  const pictures = picturesOf('gate.mjpeg').map(file => {
    /** What follows a marker of the JPEG file and the two bytes of its length. */
    const segment = (marker: number) => file.subarray(file.indexOf(Buffer.of(0xff, marker)) + 4);
    const quantisationTable = segment(0xdb).subarray(1, 65);
    const frameHeader = segment(0xc0);
    const height = frameHeader.readUint16BE(1) / 8;
    const width = frameHeader.readUint16BE(3) / 8;
    const compressedPicture = segment(0xda).subarray(10, -2);
    const tables = Buffer.concat([Buffer.of(0, 0, 0, 128), quantisationTable, quantisationTable]);
    return splitIntoPayloads(compressedPicture).map((payload, index) => {
      const header = Buffer.of(0, 0, 0, 0, 1, 255, width, height);
      header.writeUintBE(index * largestPayload, 1, 3);
      return Buffer.concat(index === 0 ? [header, tables, payload] : [header, payload]);
    });
  });
  return { payloadType: 26, attributes: [], picturesPerSecond: 3, pictures };
}

/** The formats by the last part of a stream's address. */
export const formats = new Map(Object.entries({ h264, h265, mjpeg }));
