import { ApiError, ApiTimeoutError } from '../../models/api-error';
import { SIGNED_OUT } from './credentials';

export interface TimeoutOptions {
  /** Milliseconds for each attempt: ten seconds unless told otherwise, `Infinity` for none. */
  readonly timeoutMs?: number;
  /** How often a failed attempt is repeated. */
  readonly retries?: number;
  /** Ends the reads that `call` has started, for example when their page closes. */
  readonly signal?: AbortSignal;
}

let current: AbortSignal | undefined;

/** The signal that ends a read started just now; HttpService asks for it. */
export const readSignal = () => current;

/** Runs a call with its limit of time. The reads it starts at once are given up together with it. */
export async function withTimeout<T>(
  call: () => Promise<T>,
  { retries = 0, signal = current, ...options }: TimeoutOptions = {},
): Promise<T> {
  for (let left = retries; ; left--) {
    try {
      return await attempt(call, { ...options, signal });
    } catch (error) {
      // What has been given up from outside is not repeated.
      const isOver = signal?.aborted || (error instanceof ApiError && error.type === SIGNED_OUT);
      if (left <= 0 || isOver) throw error;
    }
  }
}

function attempt<T>(call: () => Promise<T>, { timeoutMs = 10_000, signal }: TimeoutOptions): Promise<T> {
  return new Promise((resolve, reject) => {
    const over = new AbortController();
    const giveUp = (error: unknown) => {
      settle();
      reject(error);
      over.abort();
    };
    const stop = () => giveUp(signal?.reason);
    const late = () => giveUp(new ApiTimeoutError());
    const timer = timeoutMs === Infinity ? undefined : setTimeout(late, timeoutMs);
    const settle = () => {
      clearTimeout(timer);
      signal?.removeEventListener('abort', stop);
    };
    if (signal?.aborted) return stop();
    signal?.addEventListener('abort', stop, { once: true });
    within(over.signal, call).finally(settle).then(resolve, reject);
  });
}

async function within<T>(signal: AbortSignal, call: () => Promise<T>) {
  const outer = current;
  current = signal;
  try {
    // Only what the call starts at once is covered: the signal is put back before anything is awaited.
    return call();
  } finally {
    current = outer;
  }
}
