import { inject, signal } from '@angular/core';
import { ApiError } from '../../models/api-error';
import { Actions } from '../../navigation/actions';
import { knownErrors } from '../../services/http/known-errors';
import { LatestLoad } from './latest-load';
import { LoadStatus } from './load-status';

interface Settings<T> {
  readonly load: () => Promise<T>;
  /** 10 seconds by default. */
  readonly timeoutMs?: number;
  readonly retries?: number;
  /** False for content that each load makes anew: it loads only when it is asked to. */
  readonly reloads?: false;
  /** After a write, too, the old content stays visible while it is loaded again: the page would jump without it. */
  readonly staysVisible?: boolean;
  /** Called with the content of each load, for pages that also keep it elsewhere. */
  arrived?(content: T): void;
  /** Called when a load fails, for pages that also show an alert. */
  readonly failed?: (error: ApiError) => void;
}

/** One record, or other content that is loaded at once, with the status of its load. Create it as a field of the page. */
export class Loaded<T> {
  readonly status = new LoadStatus();
  private readonly content = signal<T | undefined>(undefined);
  readonly value = this.content.asReadonly();
  private readonly loads;
  private readonly known = knownErrors();
  private readonly actions = inject(Actions, { optional: true });
  private lastLoad = Promise.resolve();

  constructor(private readonly settings: Settings<T>) {
    this.loads = new LatestLoad({
      ...settings,
      reload: settings.reloads === false ? undefined : () => this.reload(),
    });
  }

  /** Loads the content unless it is there or loading already. The frame that shows it calls this. */
  start() {
    if (this.status.isUntouched()) void this.load();
  }

  /**
   * Loads the content again. The old one stays visible meanwhile, except when something was written since it was loaded
   * and the page has not `set` the result here: then it may be wrong, and is removed.
   */
  load(): Promise<void> {
    if (this.settings.staysVisible) return this.refresh();
    if (this.loads.mayBeWrong()) this.content.set(undefined);
    return (this.lastLoad = this.fetch());
  }

  /** Resolves when the current load has ended, also if it has failed. */
  settled(): Promise<void> {
    return this.lastLoad;
  }

  /** Loads again after a write that may have been stored late, unless the content has filled a form: the user may be typing. */
  private async reload(): Promise<void> {
    if (!this.actions?.hasForm) await this.refresh();
  }

  /** Loads again while the old content stays visible. If that fails, the content is removed when it may be wrong. */
  private async refresh(): Promise<void> {
    await (this.lastLoad = this.fetch());
    if (this.status.isError() && this.loads.mayBeWrong()) this.content.set(undefined);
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

  /** Shows content that is already known, such as a saved record, and cancels a running load. */
  set(value: T) {
    this.loads.replace();
    this.show(value);
  }

  /** Changes the content after a write. If it has not come yet, the running load brings it with the change. */
  change(update: (now: T) => T) {
    const now = this.content();
    if (now !== undefined) this.set(update(now));
  }

  /** Call this after a form or another page was closed. It loads again if anything was written, or if the last load failed. */
  async resume(): Promise<void> {
    if (this.status.isUntouched() || this.status.isDownloading()) return;
    if (this.loads.isOutdated() || this.status.isError()) await this.load();
  }

  private show(value: T) {
    this.loads.markAsUpToDate();
    this.content.set(value);
    this.status.setAsSuccess();
  }
}
