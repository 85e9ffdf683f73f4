import type { WebSocket } from 'ws';
import type { CameraState } from './cameras.ts';
import { type Format, formats } from './formats.ts';
import { challenge, isAuthorized } from './login.ts';

const session = '7311';

/**
 * A camera's side of the protocol RTSP over a WebSocket, with the pictures on the same connection. The path of the address
 * decides the format: rtsp://any-host/h264, /h265 or /mjpeg.
 */
export function serveRtsp(socket: WebSocket, state: CameraState) {
  let format: Format | undefined;
  let streaming: NodeJS.Timeout | undefined;

  function send(bytes: Buffer) {
    if (state.trouble === 'off') socket.terminate();
    if (state.trouble === 'garbage') socket.send(Buffer.from(bytes).reverse());
    if (state.trouble === 'truncated') socket.send(bytes.subarray(0, bytes.length >> 1));
    if (state.trouble) return;
    // One WebSocket message isn't one packet: real cameras split their data anywhere.
    socket.send(bytes.subarray(0, 3));
    socket.send(bytes.subarray(3));
  }

  function answer(
    method: string,
    target: string,
    request: string,
  ): [status: string, headers?: string[], body?: string] {
    if (!isAuthorized(headerOf(request, 'Authorization'), method, target)) {
      return ['401 Unauthorized', [`WWW-Authenticate: ${challenge()}`]];
    }
    if (method === 'DESCRIBE') format = formats.get(target.split('/').at(-1)!)?.();
    if (!format) return ['404 Not Found'];
    if (method === 'DESCRIBE') return ['200 OK', [`Content-Base: ${target}/`], describe(format)];
    if (method === 'SETUP') {
      if (!target.endsWith('/trackID=1')) return ['404 Not Found'];
      return ['200 OK', [`Session: ${session};timeout=60`, 'Transport: RTP/AVP/TCP;unicast;interleaved=2-3']];
    }
    if (headerOf(request, 'Session') !== session) return ['454 Session Not Found'];
    if (method === 'PLAY') streaming ??= startStream(format, send);
    return ['200 OK'];
  }

  socket.on('message', message => {
    const request = String(message);
    const [method = '', target = ''] = request.split(' ');
    state.asked.push(method);
    const [status, headers = [], body = ''] = answer(method, target, request);
    const common = [`CSeq: ${headerOf(request, 'CSeq')}`, `Content-Length: ${body.length}`];
    send(Buffer.from([`RTSP/1.0 ${status}`, ...common, ...headers, '', body].join('\r\n')));
  });
  socket.on('error', () => socket.terminate());
  socket.on('close', () => clearInterval(streaming));
}

const headerOf = (request: string, name: string) => new RegExp(`^${name}: (.*)`, 'im').exec(request)?.[1];

const describe = ({ payloadType, attributes }: Format) =>
  [
    'v=0',
    'o=- 1 1 IN IP4 0.0.0.0',
    's=Camera',
    't=0 0',
    'a=control:*',
    'm=audio 0 RTP/AVP 8',
    'a=control:trackID=0',
    `m=video 0 RTP/AVP ${payloadType}`,
    'a=control:trackID=1',
    ...attributes,
    '',
  ].join('\r\n');

/** Sends the clip again and again, each picture at its time. */
function startStream(
  { payloadType, pictures, picturesPerSecond, displayOffset = () => 0 }: Format,
  send: (bytes: Buffer) => void,
) {
  const started = performance.now();
  let sent = 0;
  // The sequence number has 16 bits. It soon starts again from 0, so that the app's player has to cope with that.
  let sequence = 65_500;
  return setInterval(() => {
    for (; sent <= ((performance.now() - started) / 1000) * picturesPerSecond; sent++) {
      const shownAt = sent + displayOffset(sent);
      const packets = pictures[sent % pictures.length]!.flatMap((payload, index, all) => {
        // Four bytes for the RTSP channel and the length, and twelve of the RTP header.
        const header = Buffer.alloc(16);
        header.set([0x24, 2, 0, 0, 0x80, (index === all.length - 1 ? 0x80 : 0) | payloadType]);
        header.writeUint16BE(12 + payload.length, 2);
        header.writeUint16BE(sequence++ & 0xffff, 6);
        header.writeUint32BE(((shownAt * 90_000) / picturesPerSecond) >>> 0, 8);
        return [header, payload];
      });
      send(Buffer.concat(packets));
    }
  }, 10);
}
