import { Injectable } from '@angular/core';
import { ApiResponseError } from '../../models/api-error';

/**
 * Knows that records may have changed, so that no screen goes on showing them as they were. Whatever shows some remembers
 * `ended` when it asks for them; `latest` does that for the lists.
 */
@Injectable({ providedIn: 'root' })
export class Writes {
  /** How many there have been so far. A refused one has changed nothing, one without an answer may have been stored. */
  ended = 0;
  private readonly underWay = new Set<Promise<unknown>>();

  /** A screen gives up after its limit of time, but the write goes on and may still be stored. */
  get areUnderWay() {
    return this.underWay.size > 0;
  }

  /** Whether records may have changed after the write that was the last one then. */
  haveChangedSince(ended: number) {
    return this.areUnderWay || this.ended !== ended;
  }

  /** Resolves once those under way have ended. */
  async settled(): Promise<void> {
    await Promise.allSettled(this.underWay);
  }

  watch<T>(write: Promise<T>): Promise<T> {
    const watched = write
      .then(
        reply => {
          this.ended++;
          return reply;
        },
        (error: unknown) => {
          // A refusal names its reason. Without one, something on the way has answered in the service's place.
          if (!(error instanceof ApiResponseError && error.type)) this.ended++;
          throw error;
        },
      )
      .finally(() => this.underWay.delete(watched));
    this.underWay.add(watched);
    return watched;
  }
}
