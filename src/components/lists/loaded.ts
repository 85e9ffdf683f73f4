import { signal } from '@angular/core';
import { ApiError } from '../../models/api-error';
import { knownErrors } from '../../services/http/known-errors';
import { LatestLoad } from './latest-load';
import { LoadStatus } from './load-status';

interface Settings<T> {
  readonly load: () => Promise<T>;
  /** Milliseconds; 10 seconds unless told otherwise. */
  readonly timeoutMs?: number;
  readonly retries?: number;
  /** Called with what a load has brought, for screens that keep it elsewhere too. */
  arrived?(content: T): void;
  /** Called when a load fails, for screens that tell it in an alert too. */
  readonly failed?: (error: ApiError) => void;
}

/** One record, or anything else that a screen fetches whole, with its state. Create it as a field of the page. */
export class Loaded<T> {
  readonly status = new LoadStatus();
  private readonly content = signal<T | undefined>(undefined);
  readonly value = this.content.asReadonly();
  private readonly loads;
  private readonly known = knownErrors();
  private lastLoad = Promise.resolve();

  constructor(private readonly settings: Settings<T>) {
    // Nothing loads again by itself here: it may have filled a form, where somebody is typing.
    this.loads = new LatestLoad(settings);
  }

  /** Loads unless that has been done or is under way, or the content is known. Its frame calls this. */
  start() {
    if (this.status.isUntouched()) void this.load();
  }

  /**
   * Loads again. What is on the screen stays until the new content is here, unless something was written since it came
   * that nobody has `set`: then it may no longer be so, and goes at once.
   */
  load(): Promise<void> {
    if (this.loads.isOutdated()) this.content.set(undefined);
    return (this.lastLoad = this.fetch());
  }

  /** Waits for the load that is under way, however it ends. */
  settled(): Promise<void> {
    return this.lastLoad;
  }

  private async fetch(): Promise<void> {
    if (this.content() === undefined) this.status.setAsDownloading();
    else this.status.setAsRefreshing();
    try {
      const reply = await this.loads.run(this.settings.load);
      if (!reply) return;
      this.show(reply.value);
      this.settings.arrived?.(reply.value);
    } catch (caught) {
      const error = this.known(caught);
      this.status.setAsError();
      this.settings.failed?.(error);
    }
  }

  /** Shows content that is already known: what an opener handed over, or a saved change. What is on its way is dropped. */
  set(value: T) {
    this.loads.stop();
    this.show(value);
  }

  /** Changes what is on show. What is still on its way comes with the change. */
  change(how: (now: T) => T) {
    const now = this.content();
    if (now !== undefined) this.set(how(now));
  }

  /** A form or another page has closed: loads again if anything was written meanwhile, or if the last load had failed. */
  async resume(): Promise<void> {
    if (this.status.isDownloading()) return;
    if (this.loads.isOutdated() || this.status.isError()) await this.load();
  }

  private show(value: T) {
    this.loads.markAsUpToDate();
    this.content.set(value);
    this.status.setAsSuccess();
  }
}
