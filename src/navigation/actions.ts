import { inject, Injectable } from '@angular/core';
import { ApiError } from '../models/api-error';
import { SIGNED_OUT } from '../services/http/credentials';
import { knownErrors } from '../services/http/known-errors';
import { withTimeout } from '../services/http/timeout';
import { Writes } from '../services/http/writes';
import { Dialogs, AlertOptions, ConfirmOptions } from './dialogs';
import { openOverlays } from './open-overlays';

export interface Action<T> {
  /** Asked first; anything but yes ends it. */
  readonly confirm?: ConfirmOptions;
  /** The words on the overlay that covers the screen meanwhile; true for one without words. */
  readonly loading?: string | true;
  /** Ten seconds unless told otherwise; thirty for a write of several steps. */
  readonly timeoutMs?: number;
  readonly retries?: number;
  /** A failure is told in the screen's own words, whatever the service says about it. */
  readonly ignoreServiceMessage?: boolean;
  readonly send: () => Promise<T>;
  /** Runs whatever else is under way, and holds nothing up. */
  readonly alongside?: boolean;
  /** Nothing is written: the page can be left meanwhile. */
  readonly onlyReads?: boolean;
  /** The alert after a success. */
  readonly successAlert?: AlertOptions;
  /** The toast after a success. */
  readonly successToast?:
    string | { readonly message: string; readonly duration: number; readonly button?: string };
  /** The screen's words for a failure. A function decides by the error; nothing means silence. */
  readonly failure: Failure | ((error: ApiError) => Failure | undefined);
}

/** A text is a toast, a notice an alert; the error's own words go first. */
type Yielding = string | AlertOptions;
/** These very words, whatever the error's own are. */
type Exact = { readonly toast: string; readonly duration?: number } | { readonly alert: AlertOptions };
type Failure = Yielding | Exact;

const STILL_BUSY = 'Aguarde, a ação anterior ainda está em andamento.';

/** Asks, covers the screen, sends, uncovers, and only then tells. Each page has its own. */
@Injectable({ providedIn: 'root' })
export class Actions {
  private readonly dialogs = inject(Dialogs);
  private readonly known = knownErrors();
  private readonly writes = inject(Writes);
  private readonly reloads = new Set<() => unknown>();
  private running?: Action<unknown>;
  private covered = false;

  /** What came back when it worked, else nothing. While it runs, a second tap does nothing. */
  async run<T>(action: Action<T>): Promise<{ readonly result: T } | undefined> {
    if (action.alongside) return this.askAndSend(action);
    if (this.running) {
      // The back button takes the cover away, and the write goes on.
      if (this.covered && !openOverlays('ion-loading').length) void this.dialogs.toast(STILL_BUSY);
      return undefined;
    }
    this.running = action;
    try {
      return await this.askAndSend(action);
    } finally {
      this.running = undefined;
      this.covered = false;
    }
  }

  /** For the lists of the page: called when a write got no answer in time. It may be stored all the same. */
  whenInDoubt(reload: () => unknown) {
    this.reloads.add(reload);
  }

  /** Whether its page can be left: not during a write, of which the opener would never hear. The person is told. */
  mayLeave(): boolean {
    const isFree = !this.running || !!this.running.onlyReads;
    if (!isFree) void this.dialogs.toast(STILL_BUSY);
    return isFree;
  }

  /** The usual removal: a red question, "Removendo...", and a failure in the screen's own words. */
  remove<T>({ confirm, ...action }: Action<T> & { readonly confirm: ConfirmOptions }) {
    return this.run({
      confirm: { destructive: true, ...confirm },
      loading: 'Removendo...',
      ignoreServiceMessage: true,
      ...action,
    });
  }

  private async askAndSend<T>(action: Action<T>) {
    if (action.confirm && !(await this.dialogs.confirm(action.confirm))) return undefined;
    const uncover = action.loading
      ? await this.dialogs.showLoading(action.loading === true ? undefined : action.loading)
      : undefined;
    if (!action.alongside) this.covered = !!uncover;
    try {
      const result = await withTimeout(action.send, action);
      await uncover?.();
      if (action.successToast) void this.tell(action.successToast);
      if (action.successAlert) void this.dialogs.alert(action.successAlert);
      return { result };
    } catch (error) {
      await uncover?.();
      const known = this.known(error);
      void this.explain(action.ignoreServiceMessage ? wordless(known) : known, action.failure);
      if (this.writes.areUnderWay) for (const reload of this.reloads) reload();
      return undefined;
    }
  }

  private tell(words: Exclude<Action<unknown>['successToast'], undefined>) {
    const { message, ...toast } = typeof words === 'string' ? { message: words } : words;
    return this.dialogs.toast(message, { ...toast, color: 'success' });
  }

  /** Says what went wrong: in the error's own words where it has some, else in the screen's. After a log-out nothing. */
  async explain(error: ApiError, failure: Action<unknown>['failure']): Promise<void> {
    if (error.type === SIGNED_OUT) return;
    const words = typeof failure === 'function' ? failure(error) : failure;
    if (!words) return;
    if (typeof words === 'string')
      return this.dialogs.toast(error.messageTitle || words, { color: 'danger' });
    if ('toast' in words)
      return this.dialogs.toast(words.toast, { duration: words.duration ?? 2500, color: 'danger' });
    if ('alert' in words) return this.dialogs.alert(words.alert);
    const title = error.messageTitle || words.title;
    const message = error.message || words.message;
    return this.dialogs.alert({ ...words, title, message });
  }
}

const wordless = ({ name, type, originalErrorMessage }: ApiError) =>
  new ApiError(name, { type, original: originalErrorMessage });
