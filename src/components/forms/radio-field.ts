/*
 * Shows a form field as Ionic radio buttons, one for each option. The field's `value` goes down
 * into the group, and `ionChange` writes the user's selection to `controlValue`, from which signal
 * forms bring it into `value`, so the component keeps no selection of its own. A disabled field
 * disables each button, whatever its option says.
 */
import { Component, input } from '@angular/core';
import { FieldTree } from '@angular/forms/signals';
import { IonRadio } from '@ionic/angular/ion-radio';
import { IonRadioGroup } from '@ionic/angular/ion-radio-group';
import { FieldGroup } from './field-group';
import { Option, sameValue } from './option';

/** A group of radio buttons, one below the other. */
@Component({
  selector: 'radio-field',
  imports: [FieldGroup, IonRadio, IonRadioGroup],
  template: `
    @let state = field()();
    <field-group [field]="field()" [label]="label()">
      <ion-radio-group
        [compareWith]="same"
        [value]="state.value()"
        (ionChange)="state.controlValue.set($event.detail.value)"
      >
        @for (option of options(); track $index) {
          <!-- In iOS mode, Ionic shows nothing for a radio button that is not selected. -->
          <ion-radio
            mode="md"
            labelPlacement="end"
            justify="start"
            [value]="option.value"
            [disabled]="state.disabled() || !!option.disabled"
          >
            {{ option.text }}
            @if (option.note) {
              <small>{{ option.note }}</small>
            }
          </ion-radio>
        }
      </ion-radio-group>
    </field-group>
  `,
  styleUrl: './options.css',
})
export class RadioField<Value> {
  readonly field = input.required<FieldTree<Value>>();
  /**
   * `NoInfer` leaves `field` alone to decide `Value`: an option that the field can't hold is a
   * type error instead of widening the type.
   */
  readonly options = input.required<readonly Option<NoInfer<Value>>[]>();
  readonly label = input<string>();

  protected readonly same = sameValue;
}
