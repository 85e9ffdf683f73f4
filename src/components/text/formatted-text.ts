import { Component, computed, inject, input } from '@angular/core';
import { DomSanitizer } from '@angular/platform-browser';
import DOMPurify from 'dompurify';
import { safeLink } from '../../util/links';

/**
 * Shows HTML that a user has written, such as notices and terms of use. Scripts, event handlers, forms and frames are
 * removed, nothing plays automatically, and styles can't draw outside this component.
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
  // An address that begins with "//" would get the scheme of the app itself instead of https.
  if (attrValue.startsWith('//')) attribute.attrValue = `https:${attrValue}`;
  if (attrName === 'href') attribute.keepAttr = !!safeLink(attribute.attrValue);
});
purify.addHook('afterSanitizeAttributes', element => {
  if (element.tagName === 'A') {
    element.setAttribute('target', '_blank');
    element.setAttribute('rel', 'noopener noreferrer');
  }
  // Since `autoplay` is removed, the user needs a play button.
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

/** For an editor, which finds its elements by `id`: that attribute is kept. */
export function sanitizedFragment(markup: string): DocumentFragment {
  const clean = purify.sanitize(asMarkup(markup), {
    ...RULES,
    FORBID_ATTR: FORBIDDEN,
    RETURN_DOM_FRAGMENT: true,
  });
  return clean ? document.importNode(clean, true) : new DocumentFragment();
}

/**
 * Converts plain text to HTML, and returns HTML as it is. People also type "<sem luz>" or "<a combinar>", so only a
 * closing tag or a tag that needs none, of an element that exists, makes a text HTML.
 */
function asMarkup(text: string) {
  const tags = text.matchAll(/<\/([a-z][a-z\d]*)\s*>|<(br|hr|img)\b/gi);
  const names = [...tags].map(([, closingTag, voidTag]) => closingTag ?? voidTag);
  const isHtml = names.some(name => !(document.createElement(name) instanceof HTMLUnknownElement));
  return isHtml ? text : text.replaceAll('<', '&lt;').replaceAll('\n', '<br>');
}
