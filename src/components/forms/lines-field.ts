import { Component, input, signal } from '@angular/core';
import { FieldTree, form } from '@angular/forms/signals';
import { add, addCircle, close } from 'ionicons/icons';
import { IconButton } from '../icon-button';
import { ItemRow } from '../pieces/item-row';
import { FieldGroup } from './field-group';
import { TextField } from './text-field';

/** A numbered list of short texts, and the box that adds one more. */
@Component({
  selector: 'lines-field',
  imports: [FieldGroup, IconButton, ItemRow, TextField],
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
        }
        <text-field
          [placeholder]="placeholder()"
          [icon]="next().value() ? undefined : icons.add"
          [field]="next"
          (keydown.enter)="$event.preventDefault(); pushItem()"
        >
          @if (next().value()) {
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

  protected readonly next = form(signal(''));
  protected readonly icons = { add, addCircle, close };

  /** Takes what stands in the box. A form calls it before it sends: people forget to. */
  pushItem() {
    const text = this.next().value();
    if (text) this.field()().value.update(lines => [...lines, text]);
    this.next().reset('');
  }

  protected remove(place: number) {
    this.field()().value.update(lines => lines.toSpliced(place, 1));
  }
}
