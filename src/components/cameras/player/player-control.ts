import { paint, Picture, watchdog } from '../watching';
import { Decoder, decoderFor } from './decoders';
import { PacketGatherer, Packets } from './rtp';
import { RtspSession } from './rtsp-session';
import { StreamError } from './stream-error';

interface Options {
  readonly wsURL: string;
  readonly rtspURL: string;
  readonly username: string;
  readonly password: string;
}

interface Events {
  /** The first picture is on the canvas. */
  PlayStart(): void;
  /** The player has given up, and closed itself. */
  Error(error: StreamError): void;
}

/** Milliseconds without a picture, from the start or since the last one. */
const PATIENCE = 12_000;

/**
 * Plays a camera's live stream on a canvas: RTSP over a WebSocket brings RTP packets, which are gathered into frames of
 * H.264, H.265 or JPEG and decoded. `on`, `init`, `connect`, and in the end `close`; it plays only once.
 */
export class PlayerControl {
  private readonly handlers: Partial<Events> = {};
  private canvas!: HTMLCanvasElement;
  private session?: RtspSession;
  private decoder?: Decoder<Packets>;
  private silence?: ReturnType<typeof watchdog>;
  private waiting?: Picture;
  private state: 'connecting' | 'playing' | 'closed' = 'connecting';

  constructor(private readonly options: Options) {}

  on<Name extends keyof Events>(event: Name, handler: Events[Name]) {
    this.handlers[event] = handler;
  }

  init(canvas: HTMLCanvasElement) {
    this.canvas = canvas;
  }

  connect() {
    this.silence = watchdog(PATIENCE, () => this.fail(new StreamError('SILENCE')));
    this.play().catch(this.fail);
  }

  close() {
    if (this.state === 'closed') return;
    this.state = 'closed';
    this.silence?.stop();
    this.session?.close();
    this.decoder?.close();
  }

  private async play() {
    const { wsURL, rtspURL, username: user, password } = this.options;
    this.session = new RtspSession(wsURL, { user, password }, this.fail);
    const track = await this.session.describe(rtspURL);
    const decoder = (this.decoder = decoderFor(track, { show: this.show, fail: this.fail }));
    const gatherer = new PacketGatherer(track.payloadType, packets => decoder.decode(packets));
    await this.session.play(track, packet => gatherer.add(packet));
  }

  /** Only the newest picture waits for the screen: a phone that draws slowly shows fewer, but no older ones. */
  private readonly show = (picture: Picture) => {
    if (this.waiting) this.waiting.close();
    else requestAnimationFrame(this.draw);
    this.waiting = picture;
  };

  private readonly draw = () => {
    const picture = this.waiting!;
    this.waiting = undefined;
    if (this.state === 'closed') return picture.close();
    paint(this.canvas, picture);
    this.silence?.feed();
    if (this.state === 'playing') return;
    this.state = 'playing';
    this.handlers.PlayStart?.();
  };

  /** Whatever else is thrown on the way comes of bytes that are not what they claim to be. */
  private readonly fail = (error: unknown) => {
    if (this.state === 'closed') return;
    this.close();
    this.handlers.Error?.(error instanceof StreamError ? error : new StreamError('GARBAGE'));
  };
}
