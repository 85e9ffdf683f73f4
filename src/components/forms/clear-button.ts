import { Component, input } from '@angular/core';
import { FieldTree } from '@angular/forms/signals';
import { closeCircle } from 'ionicons/icons';
import { IconButton } from '../ui/icon-button';

/** Empties the box that it stands in: `<clear-button slot="end" name="título" [field]="f.title" />` */
@Component({
  selector: 'clear-button',
  imports: [IconButton],
  template: `
    @if (field()().value()) {
      <icon-button [label]="'Limpar ' + name()" [icon]="icon" (click)="field()().value.set('')" />
    }
  `,
  // The phone's keyboard stays open.
  host: { '(mousedown)': '$event.preventDefault()' },
})
export class ClearButton {
  readonly field = input.required<FieldTree<string>>();
  readonly name = input.required<string>();

  protected readonly icon = closeCircle;
}
