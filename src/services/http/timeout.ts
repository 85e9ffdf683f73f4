import { ApiError, ApiTimeoutError } from '../../models/api-error';
import { SIGNED_OUT } from './credentials';

export interface TimeoutOptions {
  /** For each attempt; 10 seconds by default, `Infinity` for none. */
  readonly timeoutMs?: number;
  /** How many times a failed attempt is repeated. */
  readonly retries?: number;
  /** Aborts the reads that `call` has started, for example when their page closes. */
  readonly signal?: AbortSignal;
}

let current: AbortSignal | undefined;

/** The signal for a read that starts now. HttpService passes it to `fetch`. */
export const readSignal = () => current;

/**
 * Runs a call with a timeout. Reads that it starts before its first `await` are aborted by the timeout and by
 * `signal`; later ones run on.
 */
export async function withTimeout<T>(
  call: () => Promise<T>,
  { retries = 0, signal = current, ...options }: TimeoutOptions = {},
): Promise<T> {
  for (let left = retries; ; left--) {
    try {
      return await attempt(call, { ...options, signal });
    } catch (error) {
      // Don't retry after an abort or a log-out.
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
    // The signal is only set while the call runs synchronously, so reads after its first `await` don't get it.
    return call();
  } finally {
    current = outer;
  }
}
