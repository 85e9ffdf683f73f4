import { basicAuthorization, digestAuthorizer, Login, readChallenge } from '../authorization';
import { Bytes } from './bytes';
import { Interleaved, Reply, RtspReader } from './rtsp-reader';
import { readVideoTrack, VideoTrack } from './sdp';
import { StreamError } from './stream-error';

type Headers = Record<string, string>;

/** An RTSP session (RFC 2326) over a WebSocket. After `close`, pending requests never resolve. */
export class RtspSession {
  private readonly socket: WebSocket;
  private readonly opened: Promise<unknown>;
  private readonly reader = new RtspReader();
  private readonly digest;
  private sequence = 0;
  private onReply?: (reply: Reply) => void;
  private onPacket?: (packet: Interleaved) => void;
  /** Makes the `Authorization` header. Set when the camera has asked for the password. */
  private authorize?: (method: string, url: string) => string;
  private session?: { readonly id: string; readonly url: string };
  private keepAlive?: ReturnType<typeof setInterval>;

  constructor(
    socketUrl: string,
    private readonly login: Login,
    private readonly onError: (error: unknown) => void,
  ) {
    this.digest = digestAuthorizer(login, 1);
    this.socket = openSocket(socketUrl);
    this.opened = new Promise(resolve => (this.socket.onopen = resolve));
    this.socket.onmessage = ({ data }) => this.receive(data);
    this.socket.onclose = () => onError(new StreamError('CONNECTION'));
  }

  async describe(url: string): Promise<VideoTrack> {
    await this.opened;
    const { headers, body } = await this.request('DESCRIBE', url, { Accept: 'application/sdp' });
    return readVideoTrack(body, headers.get('content-base') ?? headers.get('content-location') ?? url);
  }

  /** Makes the camera send the track's RTP packets over this WebSocket. */
  async play({ url, streamUrl }: VideoTrack, onPacket: (packet: Bytes) => void) {
    const { headers } = await this.request('SETUP', url, {
      Transport: 'RTP/AVP/TCP;unicast;interleaved=0-1',
    });
    const session = headers.get('session') ?? '';
    const video = Number(/interleaved=(\d+)/.exec(headers.get('transport') ?? '')?.[1] ?? 0);
    const seconds = Number(/timeout=\s*(\d+)/.exec(session)?.[1]) || 60;

    this.session = { id: session.split(';')[0].trim(), url: streamUrl };
    this.onPacket = ({ channel, packet }) => channel === video && onPacket(packet);
    // A refusal does no harm: the request alone keeps the session alive. A closed connection is noticed by `onclose`.
    this.keepAlive = setInterval(
      () => this.request('OPTIONS', streamUrl).catch(() => undefined),
      seconds * 500,
    );
    await this.request('PLAY', streamUrl, { Range: 'npt=0.000-' });
  }

  close() {
    clearInterval(this.keepAlive);
    if (this.session && this.socket.readyState === WebSocket.OPEN)
      this.send('TEARDOWN', this.session.url, {});
    this.socket.onmessage = this.socket.onclose = null;
    this.socket.close();
  }

  /** After a 401 the request is sent again with the log-in: the camera wants one, or its nonce has expired. */
  private async request(method: string, url: string, headers: Headers = {}): Promise<Reply> {
    const sendAndWait = () => {
      this.send(method, url, headers);
      return new Promise<Reply>(resolve => (this.onReply = resolve));
    };
    let reply = await sendAndWait();
    if (reply.status === 401) {
      const challenge = readChallenge(reply.headers.get('www-authenticate') ?? '');
      this.authorize = (method, url) =>
        challenge ? this.digest(challenge, method, url) : basicAuthorization(this.login);
      reply = await sendAndWait();
    }
    if (reply.status >= 300) throw new StreamError(reply.status);
    return reply;
  }

  private send(method: string, url: string, moreHeaders: Headers) {
    const headers = {
      CSeq: ++this.sequence,
      Authorization: this.authorize?.(method, url),
      Session: this.session?.id,
      ...moreHeaders,
    };
    const lines = Object.entries(headers).flatMap(([name, value]) => (value ? `${name}: ${value}\r\n` : []));
    this.socket.send(new TextEncoder().encode(`${method} ${url} RTSP/1.0\r\n${lines.join('')}\r\n`));
  }

  private receive(data: ArrayBuffer | string) {
    try {
      const bytes = typeof data === 'string' ? new TextEncoder().encode(data) : new Uint8Array(data);
      for (const message of this.reader.read(bytes)) {
        if ('packet' in message) this.onPacket?.(message);
        else if (message.status) this.onReply?.(message);
      }
    } catch (error) {
      this.onError(error);
    }
  }
}

/** `new WebSocket` throws if the address is invalid or forbidden by the web view. */
function openSocket(url: string) {
  try {
    return Object.assign(new WebSocket(url), { binaryType: 'arraybuffer' });
  } catch {
    throw new StreamError('CONNECTION');
  }
}
