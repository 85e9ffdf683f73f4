import { Component, input } from '@angular/core';
import { FieldTree } from '@angular/forms/signals';
import { closeCircle } from 'ionicons/icons';
import { IconButton } from '../icon-button';

/** Inside a box that comes filled in, it makes room for other words: `<clear-button slot="end" name="título" [field]="f.title" />` */
@Component({
  selector: 'clear-button',
  imports: [IconButton],
  template: `
    @if (field()().value()) {
      <icon-button [label]="'Limpar ' + name()" [icon]="icon" (click)="field()().value.set('')" />
    }
  `,
})
export class ClearButton {
  readonly field = input.required<FieldTree<string>>();
  readonly name = input.required<string>();

  protected readonly icon = closeCircle;
}
