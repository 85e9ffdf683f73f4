import { booleanAttribute, Component, input } from '@angular/core';
import { FieldTree } from '@angular/forms/signals';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { FieldBox } from './field-box';

/** On or off, with the switch after its words. */
@Component({
  selector: 'switch-field',
  imports: [FieldBox, IonToggle],
  template: `
    <ion-toggle
      justify="space-between"
      [fieldBox]="field()"
      [checked]="field()().value()"
      (ionChange)="field()().controlValue.set($event.detail.checked)"
    >
      <span [class.unseen]="inTable()">{{ label() }}</span>
      @if (note()) {
        <small>{{ note() }}</small>
      }
    </ion-toggle>
  `,
  styleUrl: './options.css',
})
export class SwitchField {
  readonly field = input.required<FieldTree<boolean>>();
  readonly label = input.required<string>();
  /** A quiet line that explains it. */
  readonly note = input<string>();
  /** Its row and column say what it is: the label is only for those who don't see them. */
  readonly inTable = input(false, { transform: booleanAttribute });
}
