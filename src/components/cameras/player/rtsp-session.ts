import { basic, digestAnswers, Login, readChallenge } from '../authorization';
import { Bytes } from './bytes';
import { Interleaved, Reply, RtspReader } from './rtsp-reader';
import { readVideoTrack, VideoTrack } from './sdp';
import { StreamError } from './stream-error';

type Headers = Record<string, string>;

/** One conversation in RTSP (RFC 2326) over a WebSocket. Once it is closed, no step of it is answered any more. */
export class RtspSession {
  private readonly socket: WebSocket;
  private readonly opened: Promise<unknown>;
  private readonly reader = new RtspReader();
  private readonly answer;
  private sequence = 0;
  private onReply?: (reply: Reply) => void;
  private onPacket?: (packet: Interleaved) => void;
  /** Known once the camera has asked for the password. */
  private authorize?: (method: string, url: string) => string;
  private session?: { readonly id: string; readonly url: string };
  private keepAlive?: ReturnType<typeof setInterval>;

  constructor(
    socketUrl: string,
    private readonly login: Login,
    private readonly broke: (error: unknown) => void,
  ) {
    this.answer = digestAnswers(login, 1);
    this.socket = openSocket(socketUrl);
    this.opened = new Promise(opened => (this.socket.onopen = opened));
    this.socket.onmessage = ({ data }) => this.receive(data);
    this.socket.onclose = () => broke(new StreamError('CONNECTION'));
  }

  async describe(url: string): Promise<VideoTrack> {
    await this.opened;
    const { headers, body } = await this.ask('DESCRIBE', url, { Accept: 'application/sdp' });
    return readVideoTrack(body, headers.get('content-base') ?? headers.get('content-location') ?? url);
  }

  /** Has the track's RTP packets sent over this same socket. */
  async play({ url, streamUrl }: VideoTrack, take: (packet: Bytes) => void) {
    const { headers } = await this.ask('SETUP', url, { Transport: 'RTP/AVP/TCP;unicast;interleaved=0-1' });
    const session = headers.get('session') ?? '';
    const video = Number(/interleaved=(\d+)/.exec(headers.get('transport') ?? '')?.[1] ?? 0);
    const seconds = Number(/timeout=\s*(\d+)/.exec(session)?.[1]) || 60;

    this.session = { id: session.split(';')[0].trim(), url: streamUrl };
    this.onPacket = ({ channel, packet }) => channel === video && take(packet);
    // A camera that minds the question still knows that we are there; one that hangs up is noticed anyway.
    this.keepAlive = setInterval(() => this.ask('OPTIONS', streamUrl).catch(() => undefined), seconds * 500);
    await this.ask('PLAY', streamUrl, { Range: 'npt=0.000-' });
  }

  close() {
    clearInterval(this.keepAlive);
    if (this.session && this.socket.readyState === WebSocket.OPEN)
      this.send('TEARDOWN', this.session.url, {});
    this.socket.onmessage = this.socket.onclose = null;
    this.socket.close();
  }

  /** Asks once more, with the password, where the camera wants it or its nonce has run out. */
  private async ask(method: string, url: string, headers: Headers = {}): Promise<Reply> {
    const exchange = () => {
      this.send(method, url, headers);
      return new Promise<Reply>(replied => (this.onReply = replied));
    };
    let reply = await exchange();
    if (reply.status === 401) {
      const challenge = readChallenge(reply.headers.get('www-authenticate') ?? '');
      this.authorize = (...request) => (challenge ? this.answer(challenge, ...request) : basic(this.login));
      reply = await exchange();
    }
    if (reply.status >= 300) throw new StreamError(reply.status);
    return reply;
  }

  private send(method: string, url: string, own: Headers) {
    const headers = {
      CSeq: ++this.sequence,
      Authorization: this.authorize?.(method, url),
      Session: this.session?.id,
      ...own,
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
      this.broke(error);
    }
  }
}

/** An address that is none, or that the web view forbids, throws at once. */
function openSocket(url: string) {
  try {
    return Object.assign(new WebSocket(url), { binaryType: 'arraybuffer' });
  } catch {
    throw new StreamError('CONNECTION');
  }
}
