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
