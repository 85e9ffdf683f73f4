const ENTITIES: Readonly<Record<string, string>> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;' };

export const escapeMarkup = (text: string) => text.replace(/[&<>"]/g, character => ENTITIES[character]);

/** HTML that `markup` has made. */
export class Markup {
  constructor(private readonly html: string) {}

  toString() {
    return this.html;
  }
}

/** HTML in which every value is text: markup`<p>${name}</p>`. Only what `markup` has made stays HTML, also in a list. */
export function markup(html: TemplateStringsArray, ...values: (string | Markup | readonly Markup[])[]) {
  const written = values.map(value =>
    typeof value === 'string' ? escapeMarkup(value) : [value].flat().join(''),
  );
  return new Markup(String.raw(html, ...written));
}
