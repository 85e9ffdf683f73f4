import { Camera } from '../../models/camera';
import { getSnapshot, Snapshot } from '../../platform/snapshot';
import { basicAuthorization, digestAuthorizer, readChallenge } from './authorization';
import { logProblem, watchdog } from './watching';

/** In milliseconds. */
const INTERVAL = 300;
const RETRY_DELAY = 500;
const TIMEOUT = 25_000;

const MAX_FAILURES_IN_A_ROW = 10;

const WITH_BASIC = ['HIKVISION', 'HIKVISION_DVR', 'ALPHADIGI', 'DGUARD', 'INTELBRAS'];
/** These cameras may refuse Basic and ask for Digest, and can handle only one request at a time. */
const WITH_DIGEST = 'INTELBRAS';

interface Viewer {
  show(picture: ImageBitmap): void;
  /** The run has ended. */
  fail(): void;
}

/** Requests still pictures from a camera, one every 300 ms, until it is stopped or has failed too often. */
export class SnapshotRun {
  private readonly ended = new AbortController();
  private readonly timer = setInterval(() => this.requestNext(), INTERVAL);
  private readonly timeout = watchdog(TIMEOUT, () => this.fail('silence'));
  private readonly digest;
  /** Pictures that are due but not requested yet, because the camera is slower than the interval. */
  private due = 0;
  private activeRequests = 0;
  /** In a row. */
  private failures = 0;
  /** Replies are numbered as they arrive, so that a picture that takes longer to decode never replaces a newer one. */
  private received = 0;
  private shown = 0;

  constructor(
    private readonly camera: Camera,
    private readonly viewer: Viewer,
  ) {
    this.digest = digestAuthorizer(camera, 0);
  }

  stop() {
    this.ended.abort();
    clearInterval(this.timer);
    this.timeout.stop();
  }

  private get hasEnded() {
    return this.ended.signal.aborted;
  }

  private fail(reason: string) {
    if (this.hasEnded) return;
    logProblem('Snapshots', reason);
    this.stop();
    this.viewer.fail();
  }

  private requestNext() {
    this.due++;
    const maxRequests = this.camera.manufacturer === WITH_DIGEST ? 1 : 2;
    if (this.activeRequests < maxRequests) this.requestDue().catch(() => this.fail('unusable log-in'));
  }

  /** Requests the pictures that are due, one after the other. A failed request is repeated before the next one. */
  private async requestDue() {
    const usesBasic = WITH_BASIC.includes(this.camera.manufacturer);
    const authorization = usesBasic ? basicAuthorization(this.camera) : undefined;
    this.activeRequests++;
    while (this.due && !this.hasEnded) {
      this.due--;
      while (!this.hasEnded && !(await this.attempt(authorization))) {
        await new Promise(resolve => setTimeout(resolve, RETRY_DELAY));
      }
    }
    this.activeRequests--;
  }

  /** False if it failed and must be repeated. */
  private async attempt(authorization: string | undefined): Promise<boolean> {
    const problem = await this.request(authorization).then(
      reply => this.show(reply),
      () => 'no answer',
    );
    if (problem === undefined || this.hasEnded) return true;
    logProblem(`Attempt ${++this.failures}`, problem);
    if (this.failures > MAX_FAILURES_IN_A_ROW) this.fail('too many failures');
    return false;
  }

  private async request(authorization: string | undefined): Promise<Snapshot> {
    const { snapshotUrl, manufacturer } = this.camera;
    const reply = await getSnapshot(snapshotUrl, authorization, this.ended.signal);
    if (manufacturer !== WITH_DIGEST || reply.status !== 401 || this.hasEnded) return reply;
    const challenge = readChallenge(reply.challenge ?? '');
    if (!challenge) return reply;
    const { pathname, search } = new URL(snapshotUrl);
    // These cameras don't want their `opaque` back.
    const digest = this.digest({ ...challenge, opaque: undefined }, 'GET', pathname + search);
    return getSnapshot(snapshotUrl, digest, this.ended.signal);
  }

  /** Shows the picture of a reply, or returns what is wrong with it. An empty reply is ignored. */
  private async show({ status, body }: Snapshot): Promise<string | number | undefined> {
    if (status >= 300) return status;
    if (!body.size) return undefined;
    const number = ++this.received;
    const picture = await createImageBitmap(body).catch(() => undefined);
    if (!picture) return 'no picture';
    if (this.hasEnded || number < this.shown) {
      picture.close();
      return undefined;
    }
    this.shown = number;
    this.failures = 0;
    this.timeout.feed();
    this.viewer.show(picture);
    return undefined;
  }
}
