import { Component, computed, input } from '@angular/core';
import { linkify } from '../../text/linkify';

/** What somebody typed, with its line breaks, and its web and e-mail addresses as links. Never markup. */
@Component({
  selector: 'linked-text',
  template: `@for (stretch of stretches(); track $index) {
    @if (stretch.link) {
      <a target="_blank" rel="noopener noreferrer" [href]="stretch.link" [textContent]="stretch.text"></a>
    } @else {
      <span [class.strong]="stretch.isTag" [textContent]="stretch.text"></span>
    }
  }`,
  host: { class: 'typed', style: 'display: block' },
})
export class LinkedText {
  readonly text = input.required<string>();

  protected readonly stretches = computed(() => linkify(this.text()));
}
