/*
 * Edits a form field whose value is an array of strings. The text being typed lives in a small
 * form of its own, so it is no part of the list until Enter or the button moves it to the end.
 * Both adding and removing write a new array to the caller's field, and the template draws the
 * rows from that value again. Rows are tracked by position, so the same text may occur twice.
 */
import { Component, input, signal } from '@angular/core';
import { FieldTree, form } from '@angular/forms/signals';
import { IonButton } from '@ionic/angular/ion-button';
import { add, addCircle, close } from 'ionicons/icons';
import { IconButton } from '../icon-button';
import { ItemRow } from '../pieces/item-row';
import { FieldGroup } from './field-group';
import { TextField } from './text-field';

/** A numbered list of short texts, and the box that adds one more. */
@Component({
  selector: 'lines-field',
  imports: [FieldGroup, IconButton, IonButton, ItemRow, TextField],
  template: `
    @let lines = field()().value();
    <field-group [field]="field()" [label]="label()">
      <div class="stack">
        @if (lines.length) {
          <div class="rows">
            @for (line of lines; track $index) {
              <item-row heading="{{ $index + 1 }} - {{ line }}">
                <icon-button end label="Remover {{ line }}" [icon]="icons.close" (click)="remove($index)" />
              </item-row>
            }
          </div>
        } @else if (empty()) {
          <div class="quiet small">{{ empty() }}</div>
        }
        <text-field
          [placeholder]="placeholder()"
          [icon]="next().value() || button() ? undefined : icons.add"
          [field]="next"
          (keydown.enter)="$event.preventDefault(); pushItem()"
        >
          @if (button()) {
            <ion-button
              slot="end"
              fill="clear"
              size="small"
              [disabled]="!next().value()"
              (click)="pushItem()"
              >{{ button() }}</ion-button
            >
          } @else if (next().value()) {
            <icon-button slot="end" label="Adicionar item" [icon]="icons.addCircle" (click)="pushItem()" />
          }
        </text-field>
      </div>
    </field-group>
  `,
})
export class LinesField {
  readonly field = input.required<FieldTree<string[]>>();
  readonly label = input<string>();
  readonly placeholder = input.required<string>();
  /** Words for the button that adds, in place of its drawing. */
  readonly button = input('');
  /** Said while there are no lines. */
  readonly empty = input('');

  /**
   * Created in an initializer because `form` needs an injection context.
   */
  protected readonly next = form(signal(''));
  protected readonly icons = { add, addCircle, close };

  /** Takes what stands in the box. A form calls it before it sends: people forget to. */
  pushItem() {
    const text = this.next().value();
    // An empty box adds nothing, so a second call straight after the first leaves the list
    // unchanged. The array is copied because a signal ignores an update that returns the same
    // object.
    if (text) this.field()().value.update(lines => [...lines, text]);
    // Also clears the touched and dirty marks, so the box starts afresh for the next text.
    this.next().reset('');
  }

  /**
   * Goes by position, not by text: with "a", "b", "a", place 2 removes only the last "a".
   */
  protected remove(place: number) {
    this.field()().value.update(lines => lines.toSpliced(place, 1));
  }
}
