import { computed, Directive, ElementRef, inject, input } from '@angular/core';
import { FieldTree } from '@angular/forms/signals';
import { problemOf } from './problem-of';

/** A longer label may need a second line, for which an empty box has no room. */
const ONE_LINE = 20;

/** What Ionic's boxes do alike in every field of a form: name themselves, and say what is wrong with the value. */
@Directive({
  selector: '[fieldBox]',
  host: {
    fill: 'solid',
    '[attr.label-placement]': 'placement()',
    '[attr.aria-label]': 'placement() ? null : placeholder() || null',
    '[attr.disabled]': 'fieldBox()().disabled() || null',
    '[class.locked]': 'fieldBox()().readonly()',
    '[attr.error-text]': 'problem()',
    '[class.ion-invalid]': 'problem()',
    '[class.ion-touched]': 'problem()',
    // After each blur and keystroke Ionic derives the two classes above from these.
    '[class.ng-invalid]': 'problem()',
    '[class.ng-touched]': 'problem()',
    '(ionBlur)': 'leave()',
  },
})
export class FieldBox {
  readonly fieldBox = input.required<FieldTree<unknown>>();
  readonly label = input<string>();
  /** In place of `label`, where the box is given it in a slot. */
  readonly slotLabel = input<string>();
  readonly placeholder = input<string>();

  private readonly element: HTMLElement = inject(ElementRef).nativeElement;
  protected readonly problem = computed(() => problemOf(this.fieldBox()));
  protected readonly placement = computed(() => {
    const label = this.label() ?? this.slotLabel();
    if (!label) return null;
    return this.placeholder() || label.length > ONE_LINE ? 'stacked' : 'floating';
  });

  /** Whoever is choosing in the field's own dialog has not left it yet. */
  protected leave() {
    if (!this.element.matches('.select-expanded, [aria-expanded=true]')) this.fieldBox()().markAsTouched();
  }
}
