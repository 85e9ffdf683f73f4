import { computed, Directive, ElementRef, inject, input } from '@angular/core';
import { FieldTree } from '@angular/forms/signals';
import { problemOf } from './problem-of';

/** The greatest length of a label that surely fits on one line. An empty field has no space for a second one. */
const ONE_LINE = 20;

/**
 * Connects an Ionic input with a field of a signal form: its label for screen readers, its disabled state and its error
 * message. Each field component puts it on its `ion-input`, `ion-select` and so on.
 */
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
    // Ionic sets the two classes above anew from these after each blur and key.
    '[class.ng-invalid]': 'problem()',
    '[class.ng-touched]': 'problem()',
    '(ionBlur)': 'markAsTouched()',
  },
})
export class FieldBox {
  readonly fieldBox = input.required<FieldTree<unknown>>();
  readonly label = input<string>();
  /** The label of an input that shows it in a slot, and so must not have the attribute `label`. */
  readonly slotLabel = input<string>();
  readonly placeholder = input<string>();

  private readonly element: HTMLElement = inject(ElementRef).nativeElement;
  protected readonly problem = computed(() => problemOf(this.fieldBox()));
  protected readonly placement = computed(() => {
    const label = this.label() ?? this.slotLabel();
    if (!label) return null;
    return this.placeholder() || label.length > ONE_LINE ? 'stacked' : 'floating';
  });

  protected markAsTouched() {
    // While the field's own dialog is open, the user has not left the field.
    const isDialogOpen = this.element.matches('.select-expanded, [aria-expanded=true]');
    if (!isDialogOpen) this.fieldBox()().markAsTouched();
  }
}
