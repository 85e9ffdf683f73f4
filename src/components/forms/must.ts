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

/** A text that can't be left empty, nor, where a `least` length is given, be shorter. */
export function mustHold<Text extends string>(
  path: SchemaPath<Text>,
  missing: string,
  least = 1,
  short = missing,
) {
  must(path, text => !!text, missing);
  must(path, text => text.length >= least, short);
}
