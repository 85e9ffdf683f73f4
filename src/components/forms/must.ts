import { FieldContext, SchemaPath, validate } from '@angular/forms/signals';

/** A rule of a form with the words shown under the field while it is broken: `must(path.email, validEmail, '* Email inválido.')`. */
export function must<T>(
  path: SchemaPath<T>,
  test: (value: T, form: FieldContext<T>) => boolean,
  message: string | (() => string),
) {
  validate(path, context => {
    if (test(context.value(), context)) return undefined;
    return { kind: 'rule', message: typeof message === 'string' ? message : message() };
  });
}

/** A field that can't be left empty. */
export function mustBeFilled<T>(path: SchemaPath<T>, missing: string): void;
/** A text that can't be left empty, nor be shorter than `least`. */
export function mustBeFilled(path: SchemaPath<string>, missing: string, least: number, short?: string): void;
export function mustBeFilled(path: SchemaPath<string>, missing: string, least = 0, short = missing) {
  must(path, Boolean, missing);
  if (least) must(path, text => text.length >= least, short);
}
