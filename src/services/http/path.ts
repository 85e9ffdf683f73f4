declare const encoded: unique symbol;

/** A path on the service, with its values encoded. `form` is the path without its values, for logs. */
export interface Path {
  readonly [encoded]: true;
  readonly text: string;
  readonly form: string;
}

function version(number: 1 | 2 | 3) {
  return (texts: TemplateStringsArray, ...values: string[]) =>
    ({
      text: `/api/v${number}/` + String.raw({ raw: texts.raw }, ...values.map(segment)),
      form: texts.raw.join(':'),
    }) as Path;
}

/** Encodes one segment. "." and ".." would lead to another path. */
function segment(value: string) {
  if (!value || value === '.' || value === '..') throw new Error('A part of the address is missing');
  return encodeURIComponent(value);
}

/** v1`users/${email}/reset/` */
export const v1 = version(1);
export const v2 = version(2);
export const v3 = version(3);

/** The path of one record in a collection. */
export function below(path: Path, id: string): Path {
  const end = path.text.endsWith('/') ? '' : '/';
  return { text: path.text + end + segment(id), form: `${path.form}${end}:` } as Path;
}
