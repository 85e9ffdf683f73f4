import { FieldContext, SchemaPath, validate } from '@angular/forms/signals';

/** A validation rule, with the message shown under the field if it fails: `must(path.email, validEmail, '* Email inválido.')`. */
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

/** A required field: `message` is shown while it is empty. */
export function mustBeFilled<T>(path: SchemaPath<T>, message: string): void;
/** A required text of at least `minLength` characters. */
export function mustBeFilled(
  path: SchemaPath<string>,
  message: string,
  minLength: number,
  tooShortMessage?: string,
): void;
export function mustBeFilled(
  path: SchemaPath<string>,
  message: string,
  minLength = 0,
  tooShortMessage = message,
) {
  must(path, Boolean, message);
  if (minLength) must(path, text => text.length >= minLength, tooShortMessage);
}
