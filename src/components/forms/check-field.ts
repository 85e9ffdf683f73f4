/*
 * Ties an Ionic checkbox to a boolean field of a signal form: the field's value decides whether it
 * is checked, and a change by the user goes back through `controlValue`. The label is the
 * checkbox's own content.
 */
import { Component, input } from '@angular/core';
import { FieldTree } from '@angular/forms/signals';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { FieldBox } from './field-box';

/** A checkbox for yes or no, with its label after it. */
@Component({
  selector: 'check-field',
  imports: [FieldBox, IonCheckbox],
  template: `
    <ion-checkbox
      labelPlacement="end"
      justify="start"
      [fieldBox]="field()"
      [checked]="field()().value()"
      (ionChange)="field()().controlValue.set($event.detail.checked)"
      >{{ label() }}</ion-checkbox
    >
  `,
  styleUrl: './options.css',
})
export class CheckField {
  readonly field = input.required<FieldTree<boolean>>();
  readonly label = input.required<string>();
}
