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

/** An attempt of `withTimeout` that is running. */
interface Call {
  /** Aborted when the call is given up. */
  readonly signal: AbortSignal;
  readonly restartTimer: () => void;
}

/** Sends a further request of a call, which then has the whole time again. It isn't sent if the call was given up. */
export type Step = <T>(send: () => Promise<T>) => Promise<T>;

/** The call or step that is starting. It is set only while that runs up to its first `await`. */
let current: Call | undefined;

/** The signal for a read that starts now. HttpService passes it to `fetch`. */
export const readSignal = () => current?.signal;

/**
 * Runs a call with a timeout. When it is given up, its reads are aborted; a write that is under way goes on. The whole time is
 * given again after the reply to its first requests, and to each `step`.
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
    const self: Call = { signal: over.signal, restartTimer };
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
    const late = () => giveUp(new ApiTimeoutError());
    const step: Step = async send => {
      over.signal.throwIfAborted();
      restartTimer();
      return within(self, send);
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

/** Sends a request. Its reply gives the call that has sent it the whole time again, for the request that needed this reply. */
export async function withFreshTime<T>(send: () => Promise<T>): Promise<T> {
  const call = current;
  try {
    return await send();
  } finally {
    call?.restartTimer();
  }
}
