import { Component, computed, input } from '@angular/core';
import { linkify } from '../../util/linkify';

/** Shows typed text with its line breaks, and with links for web and e-mail addresses. HTML in it is shown as text. */
@Component({
  selector: 'linked-text',
  template: `@for (part of parts(); track $index) {
    @if (part.link) {
      <a target="_blank" rel="noopener noreferrer" [href]="part.link" [textContent]="part.text"></a>
    } @else if (part.isTag && openTag(); as open) {
      <button type="button" class="link" [textContent]="part.text" (click)="open(part.text)"></button>
    } @else {
      <span [class.strong]="part.isTag" [textContent]="part.text"></span>
    }
  }`,
  host: { class: 'typed', style: 'display: block' },
})
export class LinkedText {
  readonly text = input.required<string>();
  /** Called with the tapped tag, such as "#obra" or "@sindico". Without it, tags are only bold. */
  readonly openTag = input<(tag: string) => void>();

  protected readonly parts = computed(() => linkify(this.text()));
}
