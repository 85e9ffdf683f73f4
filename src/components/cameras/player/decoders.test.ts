/*
 * Runs the H.264 path of decoderFor against a fake VideoDecoder. The fake reads its support and
 * backlog from the shared device object and records there what it is given, so tests steer it and
 * check it in one place.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { decoderFor } from './decoders';

const device = { supported: true, backlog: 0, decoded: [] as string[], times: [] as number[] };

class Decoder {
  static isConfigSupported = async () => device;
  readonly configure = vi.fn();
  readonly decode = ({ type, timestamp }: { type: string; timestamp: number }) => {
    device.decoded.push(type);
    device.times.push(timestamp);
  };

  get decodeQueueSize() {
    return device.backlog;
  }
}

beforeEach(() => {
  Object.assign(device, { supported: true, backlog: 0, decoded: [], times: [] });
  vi.stubGlobal('window', globalThis);
  vi.stubGlobal('VideoDecoder', Decoder);
  // Called with new, Object returns the very object it is given, so the fake decoder can read type
  // and timestamp from it.
  vi.stubGlobal('EncodedVideoChunk', Object);
});

const KEY = 0x65;
const DELTA = 0x41;

function play() {
  const fail = vi.fn();
  const parameterSets = [Uint8Array.of(0x67, 0x42, 0xc0, 0x1f), Uint8Array.of(0x68)];
  const track = { encoding: 'H264', payloadType: 96, url: '', streamUrl: '', parameterSets } as const;
  const decoder = decoderFor(track, { show: vi.fn(), fail });
  let timestamp = 0;
  async function send(...types: number[]) {
    for (const type of types)
      decoder.decode({ payloads: [Uint8Array.of(type)], timestamp: (timestamp += 40_000), afterLoss: false });
    // The decoder is chosen asynchronously, so pending promises must settle before a test looks at
    // the results.
    await new Promise(settled => setTimeout(settled));
  }
  return { send, fail };
}

test('a phone that has fallen behind skips to the next key frame', async () => {
  const { send } = play();
  await send(KEY, DELTA);
  // Above the limit of 30, so the frames at 120,000 and 160,000 are skipped, even the key frame.
  // The delta at 200,000 is dropped too, as it has no key frame to build on.
  device.backlog = 40;
  await send(DELTA, KEY);
  device.backlog = 0;
  await send(DELTA, KEY, DELTA);
  expect(device.decoded).toEqual(['key', 'delta', 'key', 'delta']);
  expect(device.times).toEqual([40_000, 80_000, 240_000, 280_000]);
});

test('reports that a phone cannot decode H.264', async () => {
  device.supported = false;
  const { send, fail } = play();
  await send(KEY);
  expect(fail).toHaveBeenCalledWith(expect.objectContaining({ errorCode: 'UNSUPPORTED' }));
});
