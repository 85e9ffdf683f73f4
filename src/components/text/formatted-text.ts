import { Component, computed, inject, input } from '@angular/core';
import { DomSanitizer } from '@angular/platform-browser';
import DOMPurify from 'dompurify';

/**
 * Formatted text that somebody wrote: notices, terms of use. Scripts, handlers, forms and frames are taken out; what
 * stays can't reach beyond its own box.
 */
@Component({
  selector: 'formatted-text',
  template: '<div [innerHTML]="clean()"></div>',
  styles: `
    :host {
      display: block;
      contain: layout paint;
      overflow-wrap: anywhere;
    }
  `,
})
export class FormattedText {
  readonly html = input.required<string>();

  private readonly sanitizer = inject(DomSanitizer);
  protected readonly clean = computed(() =>
    this.sanitizer.bypassSecurityTrustHtml(sanitizeHtml(this.html())),
  );
}

const purify = DOMPurify(window);

purify.addHook('afterSanitizeAttributes', element => {
  if (element.tagName !== 'A') return;
  element.setAttribute('target', '_blank');
  element.setAttribute('rel', 'noopener noreferrer');
});

export function sanitizeHtml(markup: string): string {
  return purify.sanitize(markup, {
    USE_PROFILES: { html: true },
    FORBID_TAGS: ['style', 'form', 'input', 'button', 'textarea', 'select', 'dialog'],
    FORBID_ATTR: ['id', 'name', 'class'],
    ALLOWED_URI_REGEXP: /^(?:https?|mailto|tel):/i,
  });
}
