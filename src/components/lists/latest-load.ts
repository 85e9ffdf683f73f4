import { DestroyRef, inject } from '@angular/core';
import { Actions } from '../../navigation/actions';
import { Step, TimeoutOptions, withTimeout } from '../../services/http/timeout';
import { Writes } from '../../services/http/writes';

interface Settings extends Pick<TimeoutOptions, 'timeoutMs' | 'retries'> {
  /** Called when a write has ended after the last load, or has failed: the content may be outdated. */
  readonly reload?: () => unknown;
}

/** How long a page has to show the result of its own write, before the content is loaded again because of that write. */
const RELOAD_DELAY_MS = 2000;

/**
 * Runs loads one after the other, of which only the latest counts: a new load cancels the one before, and closing the page
 * cancels the last one. Create it as a field of the page or component.
 *
 * Loaded content `isOutdated` as soon as anything is written, on this page or another. If the page shows the result of the
 * write itself, it calls `markAsUpToDate`. A load that itself writes something must send that with OUTDATES_NOTHING, or it
 * would be repeated forever.
 */
export class LatestLoad {
  private readonly writes = inject(Writes);
  /** Cancels the latest load. It stays after the load has ended: not aborted means that its content is still in use. */
  private latest?: AbortController;
  /** The number of writes that the loaded content takes into account. */
  private writesIncluded = this.writes.endedCount;

  constructor(private readonly settings: Settings = {}) {
    inject(DestroyRef).onDestroy(() => this.stop());
    const { reload } = settings;
    if (!reload) return;
    inject(Actions, { optional: true })?.onFailedWrite(() => {
      if (this.latest && !this.latest.signal.aborted && this.isOutdated()) reload();
    });
  }

  isOutdated(): boolean {
    return this.writes.haveChangedSince(this.writesIncluded);
  }

  /** Something may have been stored since: the content must not be shown as if it were still true. */
  mayBeWrong(): boolean {
    return this.writes.mayHaveStoredSince(this.writesIncluded);
  }

  markAsUpToDate() {
    this.writesIncluded = this.writes.endedCount;
  }

  stop() {
    this.latest?.abort();
  }

  /** Cancels a running load, because the page has got the content otherwise. `reload` keeps that up to date, too. */
  replace() {
    this.stop();
    this.latest = new AbortController();
  }

  /** Resolves with nothing when the load was cancelled. */
  async run<T>(load: (step: Step) => Promise<T>): Promise<{ readonly value: T } | undefined> {
    this.stop();
    const controller = new AbortController();
    this.latest = controller;
    const { signal } = controller;
    try {
      const value = await this.loadUpToDate(load, signal);
      if (signal.aborted) return undefined;
      if (this.writes.hasPending) void this.reloadAfterWrites(signal);
      return { value };
    } catch (error) {
      if (signal.aborted) return undefined;
      throw error;
    }
  }

  /** Repeats the load when something was written meanwhile, since its reply may be older than the write. */
  private async loadUpToDate<T>(load: (step: Step) => Promise<T>, signal: AbortSignal): Promise<T> {
    const { timeoutMs, retries } = this.settings;
    for (;;) {
      const writesBefore = this.writes.endedCount;
      const value = await withTimeout(load, { timeoutMs, retries, signal });
      const { endedCount } = this.writes;
      const isUpToDate = endedCount === writesBefore || endedCount === this.writesIncluded;
      if (isUpToDate || signal.aborted) return value;
    }
  }

  private async reloadAfterWrites(signal: AbortSignal) {
    const { reload } = this.settings;
    if (!reload) return;
    await this.writes.settled();
    setTimeout(() => {
      if (!signal.aborted && this.isOutdated()) reload();
    }, RELOAD_DELAY_MS);
  }
}
