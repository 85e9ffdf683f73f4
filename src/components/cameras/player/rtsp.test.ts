/*
 * Tests the RTSP side from the bytes upwards: splitting the stream into replies and packets,
 * finding the video track in a description, and holding a whole session. The first two need only
 * text as input. The session talks to a fake `WebSocket` that records requests and answers them
 * from a prepared list, while fake timers drive its keep-alive.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { RtspReader } from './rtsp-reader';
import { RtspSession } from './rtsp-session';
import { readVideoTrack } from './sdp';

/**
 * Makes one byte of each character, also above 0x7f, where UTF-8 would make two.
 */
const bytes = (text: string) => Uint8Array.from(text, letter => letter.charCodeAt(0));

describe('the reader', () => {
  // The body is followed directly by a packet, whose four bytes look like the end of a header. The
  // third line break belongs to nothing and has to be skipped. The last packet is empty, but still
  // counts.
  const stream = bytes(
    'RTSP/1.0 401 No\r\nWWW-Authenticate: Basic\r\nwww-authenticate: Digest\r\nContent-Length: 3\r\n\r\nv=0' +
      '$\x02\x00\x04\r\n\r\n\r\nANNOUNCE rtsp://a RTSP/1.0\r\n\r\n$\x03\x00\x00',
  );

  // Pieces of one byte cut through each length and line break; 1000 delivers the whole stream at
  // once.
  test.each([1, 2, 7, 1000])('finds replies and packets in messages of %i bytes', size => {
    const reader = new RtspReader();
    const read = [];
    for (let at = 0; at < stream.length; at += size) read.push(...reader.read(stream.slice(at, at + size)));
    expect(read).toMatchObject([
      {
        status: 401,
        body: 'v=0',
        headers: new Map([
          ['www-authenticate', 'Basic, Digest'],
          ['content-length', '3'],
        ]),
      },
      { channel: 2, packet: bytes('\r\n\r\n') },
      { status: 0 },
      { channel: 3, packet: bytes('') },
    ]);
  });

  // `HTTP` passes the check for four capitals and fails only for lack of `RTSP/`. The spread is
  // needed, because a generator runs nothing until it is read.
  test.each([
    ['noise', '\x00\x91\x07\xfe'],
    ['a web server', 'HTTP/1.1 200 OK\r\n\r\n'],
    ['headers without end', 'RTSP/1.0 200 OK'.padEnd(70_000)],
    ['a length that is none', 'RTSP/1.0 200 OK\r\nContent-Length: -9\r\n\r\n'],
  ])('refuses %s', (_, text) => expect(() => [...new RtspReader().read(bytes(text))]).toThrow('GARBAGE'));
});

describe('the description', () => {
  const base = 'rtsp://cam/live?channel=1';

  // The first case has a relative address, which goes after the query, and an audio track whose
  // address must not be taken. The second has absolute addresses, bare line feeds, and an unknown
  // type 97 before the usable 98. The third has neither `rtpmap` nor addresses, so both fall back
  // to the base.
  test.each([
    [
      'm=audio 0 RTP/AVP 8\r\na=control:0\r\nm=video 0 RTP/AVP 96\r\na=rtpmap:96 h264/90000\r\n' +
        'a=fmtp:96 sprop-parameter-sets=Z0I=,aM4=; packetization-mode=1\r\na=control:trackID=1\r\n',
      {
        encoding: 'H264',
        payloadType: 96,
        url: `${base}/trackID=1`,
        parameterSets: [bytes('gB'), bytes('h\xce')],
      },
    ],
    [
      'a=control:rtsp://cam/all\nm=video 0 RTP/AVP 97 98\na=rtpmap:97 MP4V-ES/90000\na=rtpmap:98 H265/90000\n' +
        'a=fmtp:98 sprop-vps=QA==;sprop-sps=Qg==;sprop-pps=RA==\na=control:rtsp://cam/video',
      {
        encoding: 'H265',
        payloadType: 98,
        url: 'rtsp://cam/video',
        streamUrl: 'rtsp://cam/all',
        parameterSets: [...'@BD'].map(bytes),
      },
    ],
    ['m=video 0 RTP/AVP 26', { encoding: 'JPEG', url: base, streamUrl: base, parameterSets: [] }],
  ])('finds the video track %#', (sdp, track) =>
    expect(readVideoTrack(`v=0\r\n${sdp}`, base)).toMatchObject(track),
  );

  test.each(['', 'v=0\nm=audio 0 RTP/AVP 26', 'v=0\nm=video 0 RTP/AVP 96\na=rtpmap:96 VP8/90000'])(
    'refuses a description without a playable video: %j',
    sdp => expect(() => readVideoTrack(sdp, base)).toThrow('UNSUPPORTED'),
  );
});

describe('a session', () => {
  const requests: string[] = [];
  let replies: string[];

  class Socket {
    /**
     * `close` compares `readyState` with `WebSocket.OPEN`; without this constant no TEARDOWN would
     * be sent.
     */
    static readonly OPEN = 1;
    readonly readyState = 1;
    onopen?: () => void;
    onmessage?: (event: { data: string }) => void;
    readonly close = vi.fn();

    constructor() {
      // Delayed, because the session sets `onopen` only after the constructor has returned.
      queueMicrotask(() => this.onopen?.());
    }

    send(request: Uint8Array) {
      requests.push(new TextDecoder().decode(request).trim().replaceAll('\r\n', ' | '));
      const data = `RTSP/1.0 ${replies.shift() ?? '200 OK\r\n\r\n'}`;
      // Delayed as well: the session sets its reply handler after `send`, so an immediate answer
      // would be lost.
      queueMicrotask(() => this.onmessage?.({ data }));
    }
  }

  const open = () => new RtspSession('ws://cam', { user: 'a', password: 'b' }, vi.fn());
  const challenge = (offer: string) => `401 No\r\nWWW-Authenticate: ${offer}\r\n\r\n`;

  beforeEach(() => {
    // Emptied in place, since `Socket` keeps adding to this same array.
    requests.length = 0;
    vi.useFakeTimers();
    vi.stubGlobal('WebSocket', Socket);
  });
  afterEach(() => vi.clearAllTimers());

  test('sends the password only when asked, keeps the session alive, and ends it with TEARDOWN', async () => {
    // These answer DESCRIBE, its repetition and SETUP; later requests get the plain 200 of `send`.
    // The timeout of 20 seconds leads to an OPTIONS every 10.
    replies = [
      challenge('Basic realm="r"'),
      '200 OK\r\nContent-Base: rtsp://cam/1/\r\nContent-Length: 32\r\n\r\nm=video 0 RTP/AVP 26\na=control:v',
      '200 OK\r\nSession: 77;timeout=20\r\n\r\n',
    ];
    const session = open();
    await session.play(await session.describe('rtsp://cam/1'), vi.fn());
    await vi.advanceTimersByTimeAsync(10_000);
    session.close();
    // An interval that survived `close` would add six more OPTIONS here.
    await vi.advanceTimersByTimeAsync(60_000);
    const login = 'Authorization: Basic YTpi';
    expect(requests).toEqual([
      'DESCRIBE rtsp://cam/1 RTSP/1.0 | CSeq: 1 | Accept: application/sdp',
      `DESCRIBE rtsp://cam/1 RTSP/1.0 | CSeq: 2 | ${login} | Accept: application/sdp`,
      `SETUP rtsp://cam/1/v RTSP/1.0 | CSeq: 3 | ${login} | Transport: RTP/AVP/TCP;unicast;interleaved=0-1`,
      `PLAY rtsp://cam/1/ RTSP/1.0 | CSeq: 4 | ${login} | Session: 77 | Range: npt=0.000-`,
      `OPTIONS rtsp://cam/1/ RTSP/1.0 | CSeq: 5 | ${login} | Session: 77`,
      `TEARDOWN rtsp://cam/1/ RTSP/1.0 | CSeq: 6 | ${login} | Session: 77`,
    ]);
  });

  test('tries a wrong password only once: cameras lock their accounts', async () => {
    // More refusals than needed, so that a further attempt would be refused too and show up in the
    // count: one request without the log-in, one with it.
    replies = Array(5).fill(challenge('Digest realm="r", nonce="n"'));
    await expect(open().describe('rtsp://cam/1')).rejects.toMatchObject({ errorCode: 401 });
    expect(requests).toHaveLength(2);
  });
});
