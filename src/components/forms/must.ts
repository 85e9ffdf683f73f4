import { FieldContext, SchemaPath, validate } from '@angular/forms/signals';

/** A rule of a form with the words shown under the field while it is broken: `must(path.email, validEmail, '* Email inválido.')`. */
export function must<T>(
  path: SchemaPath<T>,
  test: (value: T, form: FieldContext<T>) => boolean,
  message: string,
) {
  validate(path, context => (test(context.value(), context) ? undefined : { kind: 'rule', message }));
}
