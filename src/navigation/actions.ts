import { inject, Injectable, signal } from '@angular/core';
import { ApiError, ApiResponseError } from '../models/api-error';
import { SIGNED_OUT } from '../services/http/credentials';
import { knownErrors } from '../services/http/known-errors';
import { Step, withTimeout } from '../services/http/timeout';
import { Writes } from '../services/http/writes';
import { AlertOptions, ConfirmOptions, Dialogs } from './dialogs';
import { openOverlays } from './open-overlays';

export interface Action<T> {
  /** A confirmation before anything is sent: only "yes" goes on. */
  readonly confirm?: ConfirmOptions;
  /** The text of the loading overlay; `true` shows one without text. */
  readonly loading?: string | true;
  /** For each request that `send` makes; 10 seconds by default. */
  readonly timeoutMs?: number;
  readonly retries?: number;
  /** Always shows `failure`, never the service's own error message. */
  readonly ignoreServiceMessage?: boolean;
  readonly send: (step: Step) => Promise<T>;
  /** Runs beside other actions, and doesn't block them. */
  readonly concurrent?: boolean;
  /** It only reads, so the page may be closed meanwhile. */
  readonly onlyReads?: boolean;
  readonly successAlert?: AlertOptions;
  readonly successToast?:
    string | { readonly message: string; readonly duration: number; readonly button?: string };
  /** What to show when it fails. A function can choose by the error; `undefined` shows nothing. */
  readonly failure: Failure | ((error: ApiError) => Failure | undefined);
}

/** A string is shown as a toast, options as an alert; an error message of the service takes the place of their text. */
type DefaultFailure = string | AlertOptions;
/** Shown as it is, whatever the service says. */
type ExactFailure = { readonly toast: string; readonly duration?: number } | { readonly alert: AlertOptions };
type Failure = DefaultFailure | ExactFailure;

const STILL_BUSY = 'Aguarde, a ação anterior ainda está em andamento.';

/**
 * Runs the writes of a page: asks for confirmation, shows the loading overlay, sends, then shows success or failure.
 * Each page has its own instance.
 */
@Injectable({ providedIn: 'root' })
export class Actions {
  private readonly dialogs = inject(Dialogs);
  private readonly known = knownErrors();
  private readonly writes = inject(Writes);
  private readonly reloads = new Set<() => unknown>();
  /** The page is sending a form or another write. Its fields can't be changed then, with or without the overlay. */
  readonly isWriting = signal(false);
  /** The page is a form. `form-frame` sets this. */
  hasForm = false;
  private running?: Action<unknown>;
  /** The running action has shown the loading overlay. */
  private hasShownLoading = false;

  /**
   * Resolves with the result, or with `undefined` when it failed or wasn't confirmed. While one action runs, a second
   * does nothing.
   */
  async run<T>(action: Action<T>): Promise<{ readonly result: T } | undefined> {
    if (action.concurrent) return this.perform(action);
    if (this.running) {
      // The back button has closed the loading overlay, but the write goes on.
      if (this.hasShownLoading && !openOverlays('ion-loading').length) void this.dialogs.toast(STILL_BUSY);
      return undefined;
    }
    this.running = action;
    try {
      return await this.perform(action);
    } finally {
      this.running = undefined;
      this.hasShownLoading = false;
    }
  }

  /**
   * Lists register their reload here. It is called when a write got no answer in time, since the service may have stored
   * it all the same, and when it was refused, since a colleague may have changed the record before.
   */
  onFailedWrite(reload: () => unknown) {
    this.reloads.add(reload);
  }

  /**
   * Whether the page may be closed. During a write it may not, or its opener would never hear of the result; a toast
   * says so.
   */
  mayLeave(): boolean {
    const isFree = !this.running || !!this.running.onlyReads;
    if (!isFree) void this.dialogs.toast(STILL_BUSY);
    return isFree;
  }

  /** A removal: a red confirmation, the overlay "Removendo...", and always the page's own failure message. */
  remove<T>({ confirm, ...action }: Action<T> & { readonly confirm: ConfirmOptions }) {
    return this.run({
      confirm: { destructive: true, ...confirm },
      loading: 'Removendo...',
      ignoreServiceMessage: true,
      ...action,
    });
  }

  private async perform<T>(action: Action<T>) {
    if (action.confirm && !(await this.dialogs.confirm(action.confirm))) return undefined;
    const hideLoading = action.loading
      ? await this.dialogs.showLoading(action.loading === true ? undefined : action.loading)
      : undefined;
    if (!action.concurrent) this.hasShownLoading = !!hideLoading;
    try {
      const result = await this.send(action);
      await hideLoading?.();
      if (action.successToast) void this.showSuccess(action.successToast);
      if (action.successAlert) void this.dialogs.alert(action.successAlert);
      return { result };
    } catch (error) {
      await hideLoading?.();
      const known = this.known(error);
      void this.explain(action.ignoreServiceMessage ? withoutMessage(known) : known, action.failure);
      if (this.writes.hasPending || known instanceof ApiResponseError)
        for (const reload of this.reloads) reload();
      return undefined;
    }
  }

  private async send<T>(action: Action<T>): Promise<T> {
    if (action.concurrent || action.onlyReads) return withTimeout(action.send, action);
    this.isWriting.set(true);
    return withTimeout(action.send, action).finally(() => this.isWriting.set(false));
  }

  private showSuccess(toast: NonNullable<Action<unknown>['successToast']>) {
    const { message, ...options } = typeof toast === 'string' ? { message: toast } : toast;
    return this.dialogs.toast(message, { ...options, color: 'success' });
  }

  /**
   * Shows why an action failed: the service's error message if it has one, else the page's. Shows nothing after a
   * log-out.
   */
  async explain(error: ApiError, failure: Action<unknown>['failure']): Promise<void> {
    if (error.type === SIGNED_OUT) return;
    const shown = typeof failure === 'function' ? failure(error) : failure;
    if (!shown) return;
    if (typeof shown === 'string')
      return this.dialogs.toast(error.messageTitle || shown, { color: 'danger' });
    if ('toast' in shown)
      return this.dialogs.toast(shown.toast, { duration: shown.duration ?? 2500, color: 'danger' });
    if ('alert' in shown) return this.dialogs.alert(shown.alert);
    const title = error.messageTitle || shown.title;
    const message = error.message || shown.message;
    return this.dialogs.alert({ ...shown, title, message });
  }
}

const withoutMessage = ({ name, type, originalErrorMessage }: ApiError) =>
  new ApiError(name, { type, original: originalErrorMessage });
