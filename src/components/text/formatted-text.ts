import { Component, computed, inject, input } from '@angular/core';
import { DomSanitizer } from '@angular/platform-browser';
import DOMPurify from 'dompurify';
import { safeLink } from '../../util/links';

/**
 * Formatted text that somebody wrote: notices, terms of use. Scripts, handlers, forms and frames are taken out; what
 * stays can't reach beyond its own box, and nothing in it starts by itself.
 */
@Component({
  selector: 'formatted-text',
  template: '<div class="written" [innerHTML]="clean()"></div>',
  styleUrl: './written.css',
})
export class FormattedText {
  readonly html = input.required<string>();

  private readonly sanitizer = inject(DomSanitizer);
  protected readonly clean = computed(() =>
    this.sanitizer.bypassSecurityTrustHtml(sanitizeHtml(this.html())),
  );
}

const purify = DOMPurify(window);

purify.addHook('uponSanitizeAttribute', (_, attribute) => {
  const { attrName, attrValue } = attribute;
  if (!/^(href|src)$/.test(attrName)) return;
  // The app's own scheme is not the web's.
  if (attrValue.startsWith('//')) attribute.attrValue = `https:${attrValue}`;
  if (attrName === 'href') attribute.keepAttr = !!safeLink(attribute.attrValue);
});
purify.addHook('afterSanitizeAttributes', element => {
  if (element.tagName === 'A') {
    element.setAttribute('target', '_blank');
    element.setAttribute('rel', 'noopener noreferrer');
  }
  // What doesn't start by itself needs a button.
  if (/^(AUDIO|VIDEO)$/.test(element.tagName)) element.setAttribute('controls', '');
});

const FORBIDDEN = ['name', 'class', 'autoplay'];

const RULES = {
  USE_PROFILES: { html: true },
  FORBID_TAGS: ['style', 'form', 'input', 'button', 'textarea', 'select', 'dialog', 'marquee'],
  FORBID_ATTR: [...FORBIDDEN, 'id'],
  ALLOW_DATA_ATTR: false,
};

export function sanitizeHtml(markup: string): string {
  return purify.sanitize(asMarkup(markup), RULES);
}

/** For an editor: elements keep the names by which they are found again. */
export function sanitizedFragment(markup: string): DocumentFragment {
  const clean = purify.sanitize(asMarkup(markup), {
    ...RULES,
    FORBID_ATTR: FORBIDDEN,
    RETURN_DOM_FRAGMENT: true,
  });
  return clean ? document.importNode(clean, true) : new DocumentFragment();
}

/**
 * What was typed into a plain box has no form but its line breaks, and "<sem luz>" and "<a combinar>" are a part of its
 * words: they are never closed.
 */
function asMarkup(text: string) {
  const names = [...text.matchAll(/<\/([a-z][a-z\d]*)\s*>|<(br|hr|img)\b/gi)].map(
    ([, closed, empty]) => closed ?? empty,
  );
  const hasTags = names.some(name => !(document.createElement(name) instanceof HTMLUnknownElement));
  return hasTags ? text : text.replaceAll('<', '&lt;').replaceAll('\n', '<br>');
}
