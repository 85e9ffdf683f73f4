import { Component, computed, input } from '@angular/core';
import { linkify } from '../../util/linkify';

/** What somebody typed, with its line breaks, and its web and e-mail addresses as links. Never markup. */
@Component({
  selector: 'linked-text',
  template: `@for (stretch of stretches(); track $index) {
    @if (stretch.link) {
      <a target="_blank" rel="noopener noreferrer" [href]="stretch.link" [textContent]="stretch.text"></a>
    } @else if (stretch.isTag && openTag(); as open) {
      <button type="button" class="link" [textContent]="stretch.text" (click)="open(stretch.text)"></button>
    } @else {
      <span [class.strong]="stretch.isTag" [textContent]="stretch.text"></span>
    }
  }`,
  host: { class: 'typed', style: 'display: block' },
})
export class LinkedText {
  readonly text = input.required<string>();
  /** What a tap on "#obra" or "@sindico" does; without it they are only bold. */
  readonly openTag = input<(tag: string) => void>();

  protected readonly stretches = computed(() => linkify(this.text()));
}
