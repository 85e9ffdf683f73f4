import { Component, computed, input } from '@angular/core';
import { FieldTree } from '@angular/forms/signals';
import { problemOf } from './problem-of';

/** The label and the error message of a field that is not a single Ionic input, such as a group of radio buttons. */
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
      /* Aligned with the error messages of the other fields. */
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
