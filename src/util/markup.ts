const ENTITIES: Readonly<Record<string, string>> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;' };

export const escapeMarkup = (text: string) => text.replace(/[&<>"]/g, character => ENTITIES[character]);

/** HTML made by `markup`. */
export class Markup {
  constructor(private readonly html: string) {}

  toString() {
    return this.html;
  }
}

/**
 * HTML with escaped values: markup`<p>${name}</p>`. Only values made by `markup` itself are inserted as HTML, also in
 * an array.
 */
export function markup(html: TemplateStringsArray, ...values: (string | Markup | readonly Markup[])[]) {
  const written = values.map(value =>
    typeof value === 'string' ? escapeMarkup(value) : [value].flat().join(''),
  );
  return new Markup(String.raw(html, ...written));
}
