import { Injectable } from '@angular/core';
import { ApiResponseError } from '../../models/api-error';

/**
 * Counts the writes, so that no page goes on showing outdated records. A list remembers `endedCount` when it loads, and
 * reloads if `haveChangedSince` says so; `LatestLoad` does this for all lists.
 */
@Injectable({ providedIn: 'root' })
export class Writes {
  /**
   * The number of writes that may have changed records. A refused write isn't counted; one without an answer is, as it
   * may have been stored.
   */
  endedCount = 0;
  private readonly underWay = new Set<Promise<unknown>>();

  /** A page stops waiting after its timeout, but the write goes on and may still be stored. */
  get hasPending() {
    return this.underWay.size > 0;
  }

  /** Whether records may have changed since `ended` had this value. */
  haveChangedSince(ended: number) {
    return this.hasPending || this.endedCount !== ended;
  }

  /** Resolves once all pending writes have ended. */
  async settled(): Promise<void> {
    await Promise.allSettled(this.underWay);
  }

  watch<T>(write: Promise<T>): Promise<T> {
    const watched = write
      .then(
        reply => {
          this.endedCount++;
          return reply;
        },
        (error: unknown) => {
          // The service refuses with an error code. Without one, the reply came from a proxy on the way, and the write
          // may have been stored.
          if (!(error instanceof ApiResponseError && error.type)) this.endedCount++;
          throw error;
        },
      )
      .finally(() => this.underWay.delete(watched));
    this.underWay.add(watched);
    return watched;
  }
}
