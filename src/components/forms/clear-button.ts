import { Component, input } from '@angular/core';
import { FieldTree } from '@angular/forms/signals';
import { closeCircle } from 'ionicons/icons';
import { IconButton } from '../ui/icon-button';

/** A button inside a text field that empties it: `<clear-button slot="end" name="título" [field]="form.title" />` */
@Component({
  selector: 'clear-button',
  imports: [IconButton],
  template: `
    @if (field()().value()) {
      <icon-button [label]="'Limpar ' + name()" [icon]="icon" (click)="field()().value.set('')" />
    }
  `,
  // Keep the focus in the field, so that the phone's keyboard stays open.
  host: { '(mousedown)': '$event.preventDefault()' },
})
export class ClearButton {
  readonly field = input.required<FieldTree<string>>();
  /** What the field holds, for screen readers: "Limpar título". */
  readonly name = input.required<string>();

  protected readonly icon = closeCircle;
}
