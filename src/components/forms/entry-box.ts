import { Component, DestroyRef, inject, InjectionToken, input, signal } from '@angular/core';
import { FieldState, FieldTree, form } from '@angular/forms/signals';
import { IonButton } from '@ionic/angular/ion-button';
import { add, addCircle } from 'ionicons/icons';
import { IconButton } from '../ui/icon-button';
import { TextField } from './text-field';

/** All entry boxes of a form, also those inside child components. Provided by the `form-frame`. */
export const ENTRY_BOXES = new InjectionToken<Set<Pick<EntryBox, 'finish'>>>('entry boxes');

/**
 * A text field that adds entries to a list, with Enter or with its button. If the user forgets both, the `form-frame` adds
 * the typed text before it sends the form. Its own content, such as a scan button, is shown in the field while it is empty.
 *
 *     <entry-box placeholder="Item do checklist" [into]="action.checklist" />
 */
@Component({
  selector: 'entry-box',
  imports: [IconButton, IonButton, TextField],
  template: `
    @let isEmpty = !typed()().value();
    <text-field
      [field]="typed()"
      [label]="label()"
      [placeholder]="placeholder()"
      [icon]="isEmpty && !button() ? icons.add : undefined"
      [maxlength]="maxlength()"
      [type]="type()"
      (keydown.enter)="$event.preventDefault(); add()"
    >
      <!-- Keep the focus in the field, so that the phone's keyboard stays open for the next entry. -->
      <span slot="end" (mousedown)="$event.preventDefault()">
        @if (button()) {
          <ion-button fill="clear" size="small" [disabled]="isEmpty" (click)="add()">{{
            button()
          }}</ion-button>
        } @else if (isEmpty) {
          <ng-content />
        } @else {
          <icon-button [label]="'Adicionar ' + name()" [icon]="icons.addCircle" (click)="add()" />
        }
      </span>
    </text-field>
  `,
  styles: `
    /* Leaves more space for the placeholder between the two icons on a narrow phone. */
    :host ::ng-deep ion-input ion-icon[slot='start'] {
      margin-inline-end: 4px !important;
    }
  `,
})
export class EntryBox<Entry = string> {
  /** The form field with the list of entries. */
  readonly into = input.required<() => Pick<FieldState<Entry[]>, 'value'>>();
  /** Converts the text to an entry; by default the text is the entry. If it returns undefined, the text is not added. */
  readonly read = input<(text: string) => NoInfer<Entry> | undefined>(text => text as Entry);
  /** The form field for the text itself, needed only if there are rules for it. */
  readonly typed = input<FieldTree<string>>(form(signal('')));
  /** Without a label, screen readers read the placeholder. */
  readonly label = input<string>();
  readonly placeholder = input.required<string>();
  /** What an entry is, for screen readers: "Adicionar item". */
  readonly name = input('item');
  /** A label for the button, in place of its icon. */
  readonly button = input('');
  readonly maxlength = input<number>();
  readonly type = input<'text' | 'capitals'>('text');

  protected readonly icons = { add, addCircle };

  constructor() {
    const boxes = inject(ENTRY_BOXES).add(this);
    inject(DestroyRef).onDestroy(() => boxes.delete(this));
  }

  /** Adds the text that is still in the field, unless it is blank. False if it is invalid. */
  finish(): boolean {
    return !this.typed()().value().trim() || this.add();
  }

  protected add(): boolean {
    const typed = this.typed()();
    if (!typed.value()) return true;
    typed.markAsTouched();
    const entry = typed.invalid() ? undefined : this.read()(typed.value());
    if (entry === undefined) return false;
    this.into()().value.update(entries => [...entries, entry]);
    typed.reset('');
    return true;
  }
}
