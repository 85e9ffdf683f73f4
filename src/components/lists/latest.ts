import { DestroyRef, inject } from '@angular/core';
import { Limit, limited } from '../../services/http/limit';

/**
 * Runs loads of which only the latest counts: the one before is given up, and so is the last one when its page closes.
 * Resolves with nothing when a load was overtaken.
 */
export function latest({ limit, retries }: Pick<Limit, 'limit' | 'retries'> = {}) {
  let running: AbortController | undefined;
  const stop = () => running?.abort();
  inject(DestroyRef).onDestroy(stop);

  async function run<T>(load: () => Promise<T>): Promise<{ readonly value: T } | undefined> {
    stop();
    const own = (running = new AbortController());
    try {
      const value = await limited(load, { limit, retries, signal: own.signal });
      return own.signal.aborted ? undefined : { value };
    } catch (error) {
      if (own.signal.aborted) return undefined;
      throw error;
    }
  }
  return { run, stop };
}
