/*
 * Feeds packets written in hex through the steps between a camera's RTP stream and the decoder,
 * and compares the results as hex again. The RTP tests send whole packets to a `PacketGatherer`;
 * the others skip it and hand ready `Packets` to a `FrameMaker` or `JpegMaker`. These objects
 * remember things between calls, such as the last sequence number, parameter sets or tables, so
 * the order of calls within a test matters.
 */
import { bytesToHex, hexToBytes } from '@noble/hashes/utils.js';
import { describe, expect, test } from 'vitest';
import { Bytes } from './bytes';
import { JpegMaker } from './jpeg-files';
import { PacketGatherer, Packets } from './rtp';
import { FrameMaker } from './video-frames';

const hex = (text: string) => hexToBytes(text.replaceAll(' ', '')) as Bytes;
const packets = (...payloads: string[]): Packets => ({
  payloads: payloads.map(hex),
  timestamp: 0,
  afterLoss: false,
});

describe('RTP', () => {
  /**
   * Sends packets, and returns the payloads of each picture, with "!" before those after a loss. The header has the
   * flags and type, the sequence number and the time.
   */
  function gather(...sent: [header: string, rest: string][]) {
    const pictures: string[] = [];
    // Type 96 is 0x60, so a second header byte of `60` means this type without the marker, and
    // `e0` means with it.
    const gatherer = new PacketGatherer(96, ({ payloads, afterLoss }) =>
      pictures.push((afterLoss ? '!' : '') + payloads.map(bytesToHex).join(' ')),
    );
    // The zeros fill bytes 8 to 11, so `rest` starts right after the fixed header of 12 bytes.
    for (const [header, rest] of sent) gatherer.add(hex(`${header} 00000000 ${rest}`));
    return pictures;
  }

  // `cc` has no marker, so only the change of time from 2 to 3 releases it.
  test('a picture ends with its marker or when the time changes, also when the sequence numbers overflow', () => {
    expect(
      gather(
        ['8060 fffe 00000001', 'aa'],
        ['80e0 ffff 00000001', 'bb'],
        ['8060 0000 00000002', 'cc'],
        ['80e0 0001 00000003', 'dd'],
      ),
    ).toEqual(['aa bb', 'cc', 'dd']);
  });

  // The first packet has type 97, but its sequence number still counts, so no loss is reported. In
  // the second, `b1` announces padding, an extension and one source: 4 bytes of source and 8 of
  // extension put the payload at byte 24 of 27, and the final `02` takes two bytes off the end.
  test('leaves out the sources, the extension, the padding, and packets of another type', () => {
    expect(
      gather(['80e1 0001 00000001', 'ee'], ['b1e0 0002 00000001', '11111111 abcd0001 22222222 aa 0002']),
    ).toEqual(['aa']);
  });

  // From fffffff7 to 00000009 are 18 ticks, or 200 microseconds. The next step is 9 ticks back, to
  // 100, and the last 27 forward, to 400.
  test('gives pictures their timestamps, also when they come in another order and when the clock overflows', () => {
    const timestamps: number[] = [];
    const gatherer = new PacketGatherer(96, picture => timestamps.push(picture.timestamp));
    for (const time of ['fffffff7', '00000009', '00000000', '0000001b'])
      gatherer.add(hex(`80e0 0001 ${time} 00000000 aa`));
    expect(timestamps).toEqual([0, 200, 100, 400]);
  });

  test('reports a loss once', () => {
    expect(
      gather(['80e0 0001 00000001', 'aa'], ['80e0 0003 00000002', 'bb'], ['80e0 0004 00000003', 'cc']),
    ).toEqual(['aa', '!bb', 'cc']);
  });

  // The second case has only 6 bytes, as `gather` still adds its four zeros. In the last, 255
  // bytes of padding would make the payload's length negative.
  test.each([
    ['another version', '00e0 0001 00000001', 'aa'],
    ['half a header', '80e0', ''],
    ['an extension longer than its packet', '90e0 0001 00000001', '0000ffff'],
    ['more padding than packet', 'a0e0 0001 00000001', 'ff'],
  ])('refuses %s', (_, header, rest) => expect(() => gather([header, rest])).toThrow());

  test('refuses a picture that never ends', () => {
    const gatherer = new PacketGatherer(0, () => undefined);
    // Only the first byte is set, for the version, so type, time and marker stay 0. With 59,988
    // bytes of payload in a packet, the 134th exceeds the limit of 8,000,000.
    const packet = new Uint8Array(60_000).fill(0x80, 0, 1);
    expect(() => Array.from({ length: 200 }, () => gatherer.add(packet))).toThrow('GARBAGE');
  });
});

describe('frames', () => {
  // Splits at the start codes. `slice(1)` drops the empty text before the first one.
  const unitsOf = (frame?: { data: Bytes }) => frame && bytesToHex(frame.data).split('00000001').slice(1);
  const SPS = '6742c01f';
  const PPS = '68ce';

  test('H.264: reads single units, several in one packet, and fragments', () => {
    // `78` packs several units, with a length before each. `7c` marks fragments: their second byte
    // has the start (`85`) or end (`45`) flag and type 5, from which the unit's first byte `65` is
    // rebuilt. The delimiter `0910` is left out.
    const frame = new FrameMaker('H264', []).make(
      packets('0910', `78 0004${SPS} 0002${PPS}`, '7c85 aa', '7c05 bb', '7c45 cc', '65dd'),
    );
    expect(frame).toMatchObject({ isKey: true, codec: 'avc1.42c01f' });
    expect(unitsOf(frame)).toEqual([SPS, PPS, '65aabbcc', '65dd']);
  });

  test('H.265: the same', () => {
    // The bytes `03` after two zeros are only escapes. Unless they are removed first, the level
    // `5d` (93) is not found at its place.
    const sps = '420101016000000300900000030000030' + '05d';
    const frame = new FrameMaker('H265', [hex('4001aa'), hex(sps)]).make(
      packets('6001 0003 4401bb 0003 4e01cc', '6201 93 dd', '6201 53 ee'),
    );
    expect(frame).toMatchObject({ isKey: true, codec: 'hev1.1.6.L93.90' });
    expect(unitsOf(frame)).toEqual(['4001aa', sps, '4401bb', '2601ddee']);
  });

  test('start with a key frame whose parameter sets are known, also after a loss', () => {
    const frames = new FrameMaker('H264', []);
    const key = packets('65aa');
    const other = packets('41bb');
    // The key frame after a loss is dropped too, as the gap may be inside it, and so is what
    // follows, until the next whole key frame.
    const sent = [key, packets(SPS, PPS), other, key, other, { ...key, afterLoss: true }, other, key];
    const whole = [SPS, PPS, '65aa'];
    expect(sent.map(each => unitsOf(frames.make(each)))).toEqual([
      undefined,
      undefined,
      undefined,
      whole,
      ['41bb'],
      undefined,
      undefined,
      whole,
    ]);
  });

  test.each(['78 0009 67', '7c'])('refuse the truncated packet %s', payload => {
    expect(() => new FrameMaker('H264', []).make(packets(payload))).toThrow('Truncated');
  });
});

describe('JPEG', () => {
  const fileOf = (maker: JpegMaker, ...payloads: string[]) =>
    bytesToHex(maker.make(packets(...payloads)) ?? hex(''));

  test('takes its tables from the quality, and its size, sampling and restarts from the header', () => {
    // `40` is the flag for restarts, `4b` quality 75, and `50` and `2d` count blocks of 8 pixels:
    // 640 by 360, or 0280 and 0168 in the file.
    const file = fileOf(new JpegMaker(), '00000000 404b 502d 0028ffff aa', '00000001 404b 502d 0028ffff bb');
    // At quality 75, each step is half of the standard's.
    expect(file).toMatch(
      /^ffd8ffdb008400080606070605.*ffdd00040028ffc000110801680280030121.*003f00aabbffd9$/,
    );
  });

  test('remembers tables that the camera sends once', () => {
    const maker = new JpegMaker();
    const tables = '07'.repeat(64) + '09'.repeat(64);
    // Quality 128 (`80`) means that the packet brings its own tables, but their length here is 0
    // and none are known yet.
    expect(fileOf(maker, '00000000 0180 502d 00000000 aa')).toBe('');
    const first = fileOf(maker, `00000000 0180 502d 00000080 ${tables} aa`);
    expect(first).toMatch(/ffdb008400(07){64}01(09){64}ffc0/);
    expect(fileOf(maker, '00000000 0180 502d 00000000 aa')).toBe(first);
  });

  test('leaves out a picture whose beginning is missing', () => {
    const maker = new JpegMaker();
    // This picture also sets the tables. Without it, the next one would be refused for lack of
    // tables, and its offset would go untested.
    expect(fileOf(maker, '00000000 014b 502d aa')).not.toBe('');
    expect(fileOf(maker, '00000578 014b 502d bb')).toBe('');
  });
});
