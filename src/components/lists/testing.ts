import { ErrorHandler, Injector, runInInjectionContext } from '@angular/core';
import { Actions } from '../../navigation/actions';
import { Writes } from '../../services/http/writes';

/** Creates a list as the field of a page. */
export function onPage<T>(create: () => T) {
  const errors: unknown[] = [];
  const reloads: (() => unknown)[] = [];
  const actions = { hasForm: false, onFailedWrite: (reload: () => unknown) => reloads.push(reload) };
  const page = Injector.create({
    providers: [
      Writes,
      { provide: ErrorHandler, useValue: { handleError: (error: unknown) => errors.push(error) } },
      { provide: Actions, useValue: actions },
    ],
  });
  return {
    made: runInInjectionContext(page, create),
    writes: page.get(Writes),
    errors,
    page: actions,
    /** What the page does when a write got no answer in time. */
    reloadInDoubt: () => reloads.forEach(reload => reload()),
  };
}
