import { Component, DestroyRef, inject, InjectionToken, input, signal } from '@angular/core';
import { FieldState, FieldTree, form } from '@angular/forms/signals';
import { IonButton } from '@ionic/angular/ion-button';
import { add, addCircle } from 'ionicons/icons';
import { IconButton } from '../ui/icon-button';
import { TextField } from './text-field';

/** The boxes of one form, also those inside its own components. */
export const ENTRY_BOXES = new InjectionToken<Set<Pick<EntryBox, 'finish'>>>('entry boxes');

/**
 * Types the next entry of a list: the button or the keyboard's key adds it. People forget both, so the `form-frame`
 * around it adds what still stands there before it sends. What it holds is shown inside the empty box.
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
      <!-- The phone's keyboard stays open for the next one. -->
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
    /* Between two drawings, a narrow phone has little room for the placeholder. */
    :host ::ng-deep ion-input ion-icon[slot='start'] {
      margin-inline-end: 4px !important;
    }
  `,
})
export class EntryBox<Entry = string> {
  readonly into = input.required<() => Pick<FieldState<Entry[]>, 'value'>>();
  /** The entry that a text stands for, the text itself unless told. Nothing refuses it, and it stays in the box. */
  readonly read = input<(text: string) => NoInfer<Entry> | undefined>(text => text as Entry);
  /** Holds the text while it is typed: a field of the form, where there are rules for it. */
  readonly typed = input<FieldTree<string>>(form(signal('')));
  /** Without one, the placeholder names the field. */
  readonly label = input<string>();
  readonly placeholder = input.required<string>();
  /** What an entry is, for those who don't see the button. */
  readonly name = input('item');
  /** Words for the button, in place of its drawing. */
  readonly button = input('');
  readonly maxlength = input<number>();
  readonly type = input<'text' | 'capitals'>('text');

  protected readonly icons = { add, addCircle };

  constructor() {
    const boxes = inject(ENTRY_BOXES).add(this);
    inject(DestroyRef).onDestroy(() => boxes.delete(this));
  }

  /** Adds what was forgotten in the box, unless it is a stray blank. False when the text is refused. */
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
