import type { IncomingMessage, Server, ServerResponse } from 'node:http';
import { WebSocketServer } from 'ws';
import { notFound } from '../http-error.ts';
import { picturesOf, readClip } from './clips.ts';
import { challenge, isAuthorized } from './login.ts';
import { serveRtsp } from './rtsp.ts';

/** Lets tests disturb the cameras, and see what was requested of them. */
export interface CameraState {
  /** While it is set, all cameras cut their connections, don't reply, or send damaged or incomplete data. */
  trouble?: 'off' | 'silent' | 'garbage' | 'truncated';
  /** The RTSP methods and HTTP paths that were requested, in their order. */
  readonly asked: string[];
  /** The number of open WebSockets. */
  readonly connections: number;
}

const clipSeconds = 4;

/**
 * Three cameras on the mock server's port: one sends snapshots with Digest authentication, one an HLS stream, and one RTSP
 * over a WebSocket. Real cameras are not part of the service: the app connects to the addresses in their records.
 */
export function attachCameras(server: Server) {
  const sockets = new WebSocketServer({ noServer: true });
  const state: CameraState = {
    asked: [],
    get connections() {
      return sockets.clients.size;
    },
  };
  server.on('upgrade', (request, socket, head) => {
    if (request.url !== '/rtspoverwebsocket') return;
    sockets.handleUpgrade(request, socket, head, opened => serveRtsp(opened, state));
  });

  /** Replies to requests below /cameras/. */
  function answer({ url = '', headers }: IncomingMessage, response: ServerResponse) {
    state.asked.push(url);
    if (state.trouble === 'silent') return;
    if (state.trouble === 'off') return void response.destroy();
    response.setHeader('Access-Control-Expose-Headers', 'www-authenticate');
    if (url.includes('/snapshot') && !isAuthorized(headers.authorization, 'GET', url)) {
      return void response.writeHead(401, { 'WWW-Authenticate': challenge('auth,auth-int') }).end();
    }
    const [type, content] = contentOf(url);
    if (state.trouble === 'garbage') content.reverse();
    response.writeHead(200, { 'Content-Type': type, 'Cache-Control': 'no-store' });
    response.end(state.trouble === 'truncated' ? content.subarray(0, 100) : content);
  }

  return { state, answer, close: () => sockets.clients.forEach(socket => socket.terminate()) };
}

function contentOf(url: string): [type: string, content: Buffer] {
  const clipsSoFar = performance.now() / 1000 / clipSeconds;
  if (url.includes('/snapshot')) {
    const pictures = picturesOf('gate.mjpeg');
    return ['image/jpeg', pictures[Math.floor((clipsSoFar % 1) * pictures.length)]!];
  }
  if (url.endsWith('.m3u8')) return ['application/vnd.apple.mpegurl', playlist(Math.floor(clipsSoFar))];
  if (url.endsWith('.ts')) return ['video/mp2t', readClip('pool.m2t')];
  throw notFound('camera');
}

/** The playlist of a live stream that repeats the same clip. */
function playlist(first: number): Buffer {
  const lines = [
    '#EXTM3U',
    '#EXT-X-VERSION:3',
    `#EXT-X-TARGETDURATION:${clipSeconds}`,
    `#EXT-X-MEDIA-SEQUENCE:${first}`,
    `#EXT-X-DISCONTINUITY-SEQUENCE:${first}`,
    ...[0, 1, 2, 3].flatMap(index => [
      '#EXT-X-DISCONTINUITY',
      `#EXTINF:${clipSeconds},`,
      `${first + index}.ts`,
    ]),
  ];
  return Buffer.from(`${lines.join('\n')}\n`);
}
