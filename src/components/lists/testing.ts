import { ErrorHandler, Injector, runInInjectionContext } from '@angular/core';
import { Writes } from '../../services/http/writes';

/** Creates a list as the field of a page. */
export function onPage<T>(create: () => T) {
  const errors: unknown[] = [];
  const handler = { handleError: (error: unknown) => void errors.push(error) };
  const page = Injector.create({ providers: [Writes, { provide: ErrorHandler, useValue: handler }] });
  return { made: runInInjectionContext(page, create), writes: page.get(Writes), errors };
}
