import { Camera } from '../../models/camera';
import { getSnapshot, Snapshot } from '../../platform/snapshot';
import { basic, digestAnswers, readChallenge } from './authorization';
import { logTrouble, watchdog } from './watching';

/** Milliseconds. */
const INTERVAL = 300;
const RETRY_AFTER = 500;
const PATIENCE = 25_000;
const FAILURES_IN_A_ROW = 10;

const WANTS_BASIC = ['HIKVISION', 'HIKVISION_DVR', 'ALPHADIGI', 'DGUARD', 'INTELBRAS'];
/** These may turn Basic down, and bear only one request at a time. */
const MAY_WANT_DIGEST = 'INTELBRAS';

interface Viewer {
  show(picture: ImageBitmap): void;
  /** The run has ended. */
  fail(): void;
}

/** Asks a camera for still pictures, one after the other, until it is stopped or has failed too often. */
export class SnapshotRun {
  private readonly ended = new AbortController();
  private readonly ticks = setInterval(() => this.tick(), INTERVAL);
  private readonly silence = watchdog(PATIENCE, () => this.fail('silence'));
  private readonly answer;
  private waiting = 0;
  private underWay = 0;
  private failures = 0;
  /** Replies are numbered as they come, so that no picture is shown over a newer one. */
  private received = 0;
  private shown = 0;

  constructor(
    private readonly camera: Camera,
    private readonly viewer: Viewer,
  ) {
    this.answer = digestAnswers(camera, 0);
  }

  stop() {
    this.ended.abort();
    clearInterval(this.ticks);
    this.silence.stop();
  }

  private get hasEnded() {
    return this.ended.signal.aborted;
  }

  private fail(why: string) {
    if (this.hasEnded) return;
    logTrouble('Snapshots', why);
    this.stop();
    this.viewer.fail();
  }

  private tick() {
    this.waiting++;
    const most = this.camera.manufacturer === MAY_WANT_DIGEST ? 1 : 2;
    if (this.underWay < most) this.work().catch(() => this.fail('unusable log-in'));
  }

  /** Works off the ticks that wait. A request holds its place while it is repeated. */
  private async work() {
    const login = WANTS_BASIC.includes(this.camera.manufacturer) ? basic(this.camera) : undefined;
    this.underWay++;
    while (this.waiting && !this.hasEnded) {
      this.waiting--;
      while (!this.hasEnded && !(await this.attempt(login))) {
        await new Promise(later => setTimeout(later, RETRY_AFTER));
      }
    }
    this.underWay--;
  }

  /** False where it must be repeated. */
  private async attempt(login: string | undefined): Promise<boolean> {
    const problem = await this.request(login).then(
      reply => this.take(reply),
      () => 'no answer',
    );
    if (problem === undefined || this.hasEnded) return true;
    logTrouble(`Attempt ${++this.failures}`, problem);
    if (this.failures > FAILURES_IN_A_ROW) this.fail('too many failures');
    return false;
  }

  private async request(login: string | undefined): Promise<Snapshot> {
    const { snapshotUrl, manufacturer } = this.camera;
    const reply = await getSnapshot(snapshotUrl, login, this.ended.signal);
    const challenge =
      manufacturer === MAY_WANT_DIGEST && reply.status === 401 && readChallenge(reply.challenge ?? '');
    if (!challenge || this.hasEnded) return reply;
    const { pathname, search } = new URL(snapshotUrl);
    // These cameras do without their `opaque`.
    const digest = this.answer({ ...challenge, opaque: undefined }, 'GET', pathname + search);
    return getSnapshot(snapshotUrl, digest, this.ended.signal);
  }

  /** Shows the reply's picture, or says what is wrong with it. An empty reply is neither. */
  private async take({ status, body }: Snapshot): Promise<string | number | undefined> {
    if (status >= 300) return status;
    if (!body.size) return undefined;
    const number = ++this.received;
    const picture = await createImageBitmap(body).catch(() => undefined);
    if (!picture) return 'no picture';
    if (this.hasEnded || number < this.shown) return void picture.close();
    this.shown = number;
    this.failures = 0;
    this.silence.feed();
    return void this.viewer.show(picture);
  }
}
