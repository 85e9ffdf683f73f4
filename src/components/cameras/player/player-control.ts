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
  /** The player has failed and closed itself. */
  Error(error: StreamError): void;
}

/** Milliseconds without a picture, from the start or since the last one. */
const TIMEOUT = 12_000;

/**
 * Plays a camera's live stream on a canvas. An `RtspSession` receives RTP packets over a WebSocket, a `PacketGatherer`
 * joins them into pictures, and a decoder for H.264, H.265 or JPEG decodes these.
 *
 * Call `on`, `init` and `connect`, and `close` at the end. Each instance plays only once.
 */
export class PlayerControl {
  private readonly handlers: Partial<Events> = {};
  private canvas!: HTMLCanvasElement;
  private session?: RtspSession;
  private decoder?: Decoder<Packets>;
  private silence?: ReturnType<typeof watchdog>;
  private nextPicture?: Picture;
  private state: 'connecting' | 'playing' | 'closed' = 'connecting';

  constructor(private readonly options: Options) {}

  on<Name extends keyof Events>(event: Name, handler: Events[Name]) {
    this.handlers[event] = handler;
  }

  init(canvas: HTMLCanvasElement) {
    this.canvas = canvas;
  }

  connect() {
    this.silence = watchdog(TIMEOUT, () => this.fail(new StreamError('SILENCE')));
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

  /**
   * Keeps only the newest picture until the next animation frame, so that a slow phone shows fewer pictures, but live
   * ones.
   */
  private readonly show = (picture: Picture) => {
    if (this.nextPicture) this.nextPicture.close();
    else requestAnimationFrame(this.draw);
    this.nextPicture = picture;
  };

  private readonly draw = () => {
    const picture = this.nextPicture!;
    this.nextPicture = undefined;
    if (this.state === 'closed') return picture.close();
    paint(this.canvas, picture);
    this.silence?.feed();
    if (this.state === 'playing') return;
    this.state = 'playing';
    this.handlers.PlayStart?.();
  };

  /** Any other error than a `StreamError` comes from reading invalid data. */
  private readonly fail = (error: unknown) => {
    if (this.state === 'closed') return;
    this.close();
    this.handlers.Error?.(error instanceof StreamError ? error : new StreamError('GARBAGE'));
  };
}
