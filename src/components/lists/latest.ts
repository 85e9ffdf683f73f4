import { DestroyRef, inject } from '@angular/core';
import { Actions } from '../../navigation/actions';
import { TimeoutOptions, withTimeout } from '../../services/http/timeout';
import { Writes } from '../../services/http/writes';

interface Settings extends Pick<TimeoutOptions, 'timeoutMs' | 'retries'> {
  /** Loads anew after a write that its page gave up, and where one that was under way at the last load has been stored since. */
  readonly reload?: () => unknown;
}

/** Milliseconds that a page gets to tell what its write has changed: a cover or a form closes first. */
const TELLING = 2000;

/**
 * Runs loads of which only the latest counts: the one before is given up, and so is the last one when its page closes.
 * Resolves with nothing when a load was overtaken.
 *
 * What has come `isOutdated` once anything is written, here or on another page, unless its owner is told the new state and
 * says so with `renew`. A load that writes something itself sends that with OUTDATES_NOTHING, or it would never end.
 */
export function latest({ timeoutMs, retries, reload }: Settings = {}) {
  const writes = inject(Writes);
  let running: AbortController | undefined;
  /** The last write that what is on show takes into account. */
  let last = writes.ended;
  const isOutdated = () => writes.haveChangedSince(last);
  const stop = () => running?.abort();
  inject(DestroyRef).onDestroy(stop);
  if (reload)
    inject(Actions, { optional: true })?.whenInDoubt(() => running?.signal.aborted === false && reload());

  async function run<T>(load: () => Promise<T>): Promise<{ readonly value: T } | undefined> {
    stop();
    const own = (running = new AbortController());
    try {
      for (;;) {
        const before = writes.ended;
        const value = await withTimeout(load, { timeoutMs, retries, signal: own.signal });
        if (own.signal.aborted) return undefined;
        // Something was written while the reply was on its way: it may be older.
        if (writes.ended !== before && writes.ended !== last) continue;
        if (writes.areUnderWay && reload)
          void writes
            .settled()
            .then(() => setTimeout(() => own.signal.aborted || !isOutdated() || reload(), TELLING));
        return { value };
      }
    } catch (error) {
      if (own.signal.aborted) return undefined;
      throw error;
    }
  }

  const renew = () => void (last = writes.ended);
  return { run, stop, renew, isOutdated };
}
