import { Injectable } from '@angular/core';
import { ApiResponseError } from '../../models/api-error';

/**
 * Counts the writes, so that no page goes on showing outdated records. A list remembers `endedCount` when it loads, and
 * reloads if `haveChangedSince` says so; `LatestLoad` does this for all lists.
 */
@Injectable({ providedIn: 'root' })
export class Writes {
  /**
   * The number of writes that have ended, also of those that failed: one without an answer may have been stored, and one
   * is often refused because a colleague has changed the record before.
   */
  endedCount = 0;
  /** What `endedCount` was after the last write that may have been stored. */
  private lastStored = 0;
  private readonly underWay = new Set<Promise<unknown>>();

  /** A page stops waiting after its timeout, but the write goes on and may still be stored. */
  get hasPending() {
    return this.underWay.size > 0;
  }

  /** Whether records may have changed since `ended` had this value. */
  haveChangedSince(ended: number) {
    return this.hasPending || this.endedCount !== ended;
  }

  /** The same without refused writes. After one of these, records are still what they were, unless a colleague has changed them. */
  mayHaveStoredSince(ended: number) {
    return this.hasPending || this.lastStored > ended;
  }

  /** Resolves once all pending writes have ended. */
  async settled(): Promise<void> {
    await Promise.allSettled(this.underWay);
  }

  watch<T>(write: Promise<T>): Promise<T> {
    let isRefused = false;
    const watched = write
      .catch((error: unknown) => {
        // The service refuses with an error code. Without one, the reply came from a proxy on the way, and the write may have
        // been stored.
        isRefused = error instanceof ApiResponseError && !!error.type;
        throw error;
      })
      .finally(() => {
        this.endedCount++;
        if (!isRefused) this.lastStored = this.endedCount;
        this.underWay.delete(watched);
      });
    this.underWay.add(watched);
    return watched;
  }
}
