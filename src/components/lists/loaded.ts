import { signal } from '@angular/core';
import { ApiError } from '../../models/api-error';
import { latest } from './latest';
import { LoadStatus } from './load-status';

interface Settings<T> {
  readonly load: () => Promise<T>;
  /** Milliseconds; 10 seconds unless told otherwise. */
  readonly limit?: number;
  readonly retries?: number;
  /** Called when a load fails, for screens that tell it in an alert too. */
  readonly failed?: (error: ApiError) => void;
}

/** One record, or anything else that a screen fetches whole, with its state. Create it as a field of the page. */
export class Loaded<T> {
  readonly status = new LoadStatus();
  private readonly content = signal<T | undefined>(undefined);
  readonly value = this.content.asReadonly();
  private readonly loads;
  private lastLoad = Promise.resolve();

  constructor(private readonly settings: Settings<T>) {
    this.loads = latest(settings);
  }

  /** Loads unless that has been done or is under way, or the content is known. Its frame calls this. */
  start() {
    if (this.status.isUntouched()) void this.load();
  }

  /** Loads again; what is on the screen stays until the new content is here. */
  load(): Promise<void> {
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
      if (reply) this.set(reply.value);
    } catch (error) {
      if (!(error instanceof ApiError)) throw error;
      this.status.setAsError();
      this.settings.failed?.(error);
    }
  }

  /** Shows content that is already known: what an opener handed over, or a saved change. */
  set(value: T) {
    this.content.set(value);
    this.status.setAsSuccess();
  }
}
