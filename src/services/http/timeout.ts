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

/**
 * The call that the running code belongs to, so that requests don't have to be told. Browsers can't keep track of it over an
 * `await` yet (`AsyncContext` will), so `asStep` does.
 */
let current: Call | undefined;

/** The signal for a read that starts now. HttpService passes it to `fetch`. */
export const readSignal = () => current?.signal;

/**
 * Runs a call with a timeout. Each request that it sends has the whole time, also one that needs the reply of another.
 * When the call is given up, its reads are aborted and its next steps fail before they are sent; a write that is under
 * way goes on.
 */
export async function withTimeout<T>(
  call: () => Promise<T>,
  { retries = 0, signal, timeoutMs = 10_000 }: TimeoutOptions = {},
): Promise<T> {
  // A call within another is given up with that one, too.
  const signals = [signal, readSignal()].filter(each => each !== undefined);
  for (let left = retries; ; left--) {
    try {
      return await attempt(call, timeoutMs, signals);
    } catch (error) {
      // Don't retry after an abort or a log-out.
      const isOver = signals.some(isAborted) || (error instanceof ApiError && error.type === SIGNED_OUT);
      if (left <= 0 || isOver) throw error;
    }
  }
}

const isAborted = ({ aborted }: AbortSignal) => aborted;

function attempt<T>(call: () => Promise<T>, timeoutMs: number, signals: AbortSignal[]): Promise<T> {
  const outer = current;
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
      if (current === self) current = outer;
    };
    const giveUp = (error: unknown) => {
      settle();
      reject(error);
      over.abort(error);
    };
    const stop = () => giveUp(signals.find(isAborted)?.reason);
    const late = () => {
      giveUp(new ApiTimeoutError());
      endStep(outer);
    };
    if (signals.some(isAborted)) return stop();
    for (const signal of signals) signal.addEventListener('abort', stop);
    restartTimer();
    within(self, call).finally(settle).then(resolve, reject);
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

/**
 * Sends a request as a step of the current call, which then has the whole time again. What the call does after the reply
 * belongs to it, too.
 */
export async function asStep<T>(send: () => Promise<T>): Promise<T> {
  const call = current;
  call?.signal.throwIfAborted();
  try {
    return await send();
  } finally {
    // Whoever waited for a call that was given up goes on right now, and may send other requests. Those don't belong to this
    // call, so what is left of it runs later.
    if (call?.signal.aborted) await new Promise(resolve => setTimeout(resolve));
    endStep(call);
  }
}

function endStep(call?: Call) {
  call?.restartTimer();
  void continueAs(call);
}

/** A reply passes a few microtasks for each function that awaits it. This is more than all of them together need. */
const MICROTASKS = 200;
let replies = 0;

/**
 * The code that awaits a reply runs in the microtasks after it, and the browser runs these before any other event. So all
 * code that runs until they have ended belongs to the call that sent the request.
 */
async function continueAs(call?: Call) {
  const reply = ++replies;
  current = call;
  for (let passed = 0; passed < MICROTASKS; passed++) await undefined;
  if (reply === replies) current = undefined;
}
