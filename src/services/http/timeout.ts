import { ApiError, ApiTimeoutError } from '../../models/api-error';
import { SIGNED_OUT } from './credentials';

export interface TimeoutOptions {
  /** For each request, and for anything else that the call waits for; 10 seconds by default, `Infinity` for none. */
  readonly timeoutMs?: number;
  /** How many times a failed attempt is repeated. */
  readonly retries?: number;
  /** Gives the call up, for example when its page closes. */
  readonly signal?: AbortSignal;
}

/**
 * Does a further part of a call, usually its next request. It has the whole time again, and isn't done once the call was given
 * up.
 */
export type Step = <T>(part: () => Promise<T>) => Promise<T>;

/** An attempt of `withTimeout`. */
interface Call {
  /** Aborted when the call is given up. */
  readonly signal: AbortSignal;
  readonly step: Step;
  readonly restartTimer: () => void;
}

/** The call whose code is running. Browsers can't keep track of it over an `await`, so it is known only up to the first one. */
let current: Call | undefined;

/** The signal for a read that starts now. HttpService passes it to `fetch`. */
export const readSignal = () => current?.signal;

/** The `step` of the call that is running now, for a request that may have to be sent again. */
export const currentStep = (): Step => current?.step ?? (part => part());

/**
 * Runs a call with a timeout. When it is given up, its reads are aborted; a write that is under way goes on.
 *
 * A request that the call sends after an `await` must be a `step`: `await step(() => this.service.update(...))`. Otherwise it
 * isn't known to belong to the call.
 */
export async function withTimeout<T>(
  call: (step: Step) => Promise<T>,
  { retries = 0, signal, timeoutMs = 10_000 }: TimeoutOptions = {},
): Promise<T> {
  // A call within another is given up with that one, too.
  const outer = current;
  const signals = [signal, outer?.signal].filter(each => each !== undefined);
  for (let left = retries; ; left--) {
    try {
      return await attempt(call, timeoutMs, signals, outer);
    } catch (error) {
      // Don't retry after an abort or a log-out.
      const isOver = signals.some(isAborted) || (error instanceof ApiError && error.type === SIGNED_OUT);
      if (left <= 0 || isOver) throw error;
    }
  }
}

const isAborted = ({ aborted }: AbortSignal) => aborted;

function attempt<T>(
  call: (step: Step) => Promise<T>,
  timeoutMs: number,
  signals: AbortSignal[],
  outer?: Call,
): Promise<T> {
  return new Promise((resolve, reject) => {
    const over = new AbortController();
    let timer: ReturnType<typeof setTimeout> | undefined;
    let isSettled = false;
    const restartTimer = () => {
      if (isSettled) return;
      clearTimeout(timer);
      if (timeoutMs !== Infinity) timer = setTimeout(late, timeoutMs);
      outer?.restartTimer();
    };
    const settle = () => {
      isSettled = true;
      clearTimeout(timer);
      for (const signal of signals) signal.removeEventListener('abort', stop);
    };
    const giveUp = (error: unknown) => {
      settle();
      reject(error);
      over.abort(error);
    };
    const stop = () => giveUp(signals.find(isAborted)?.reason);
    const late = () => {
      giveUp(new ApiTimeoutError());
      outer?.restartTimer();
    };
    const step: Step = async part => {
      over.signal.throwIfAborted();
      restartTimer();
      try {
        return await within({ signal: over.signal, step, restartTimer }, part);
      } finally {
        restartTimer();
      }
    };
    if (signals.some(isAborted)) return stop();
    for (const signal of signals) signal.addEventListener('abort', stop);
    step(() => call(step))
      .finally(settle)
      .then(resolve, reject);
  });
}

async function within<T>(call: Call, run: () => Promise<T>) {
  const outer = current;
  current = call;
  try {
    return run();
  } finally {
    current = outer;
  }
}
