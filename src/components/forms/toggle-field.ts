/*
 * Binds a boolean form field to an Ionic toggle. The field's `value` sets `checked`, and
 * `ionChange` writes the new state to `controlValue`, the signal meant for input from the user, so
 * the switch follows the field in both directions.
 */
import { Component, input } from '@angular/core';
import { FieldTree } from '@angular/forms/signals';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { FieldBox } from './field-box';

/** On or off, with the switch at the end of the line. */
@Component({
  selector: 'toggle-field',
  imports: [FieldBox, IonToggle],
  template: `
    <ion-toggle
      justify="space-between"
      [fieldBox]="field()"
      [checked]="field()().value()"
      (ionChange)="field()().controlValue.set($event.detail.checked)"
      >{{ label() }}</ion-toggle
    >
  `,
  styles: ':host { display: block; } ion-toggle { width: 100%; min-height: 48px; }',
})
export class ToggleField {
  readonly field = input.required<FieldTree<boolean>>();
  readonly label = input.required<string>();
}
