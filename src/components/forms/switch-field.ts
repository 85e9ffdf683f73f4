import { booleanAttribute, Component, input } from '@angular/core';
import { FieldTree } from '@angular/forms/signals';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { FieldBox } from './field-box';

/** A switch, with its label before it. */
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
      <span [class.visually-hidden]="inTable()">{{ label() }}</span>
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
  /** A smaller line under the label. */
  readonly note = input<string>();
  /** Only screen readers get the label: the table around the switch shows what it is. */
  readonly inTable = input(false, { transform: booleanAttribute });
}
