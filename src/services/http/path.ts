declare const encoded: unique symbol;

/** An address below the service's base, with every value in it encoded once. `form` is what logs may show. */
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

/** A value stands for one whole segment: "." and ".." would climb out of it. */
function segment(value: string) {
  if (!value || value === '.' || value === '..') throw new Error('A part of the address is missing');
  return encodeURIComponent(value);
}

/** v1`users/${email}/reset/` */
export const v1 = version(1);
export const v2 = version(2);
export const v3 = version(3);

/** The address of one record in a collection. */
export function below(path: Path, id: string): Path {
  const end = path.text.endsWith('/') ? '' : '/';
  return { text: path.text + end + segment(id), form: `${path.form}${end}:` } as Path;
}
