import { Component, computed, input } from '@angular/core';
import { FieldTree } from '@angular/forms/signals';
import { problemOf } from './problem-of';

/** Gives what has no box of its own, such as radios or a list of rows, the label and the refusal of a field. */
@Component({
  selector: 'field-group',
  template: `
    @if (label()) {
      <p class="label" aria-hidden="true">{{ label() }}</p>
    }
    <ng-content />
    @if (problem()) {
      <p class="problem" role="alert">{{ problem() }}</p>
    }
  `,
  styles: `
    :host {
      display: block;
    }
    p {
      margin: 4px 0;
    }
    .label {
      color: var(--quiet);
      font-size: var(--text-s);
    }
    .problem {
      /* In line with those under the boxes. */
      padding-inline: 16px;
      color: var(--ion-color-danger);
      font-size: var(--text-xs);
    }
  `,
  host: {
    role: 'group',
    '[attr.aria-label]': 'label()',
    '[class.ion-invalid]': 'problem()',
    '[class.ion-touched]': 'problem()',
  },
})
export class FieldGroup {
  readonly field = input.required<FieldTree<unknown>>();
  readonly label = input<string>();

  protected readonly problem = computed(() => problemOf(this.field()));
}
