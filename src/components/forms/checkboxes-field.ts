import { Component, input } from '@angular/core';
import { FieldTree } from '@angular/forms/signals';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { FieldGroup } from './field-group';
import { Option, sameValue } from './option';

/** A group of checkboxes. The value is the list of the checked options, in the order of `options`. */
@Component({
  selector: 'checkboxes-field',
  imports: [FieldGroup, IonCheckbox],
  template: `
    <field-group [field]="field()" [label]="label()">
      <div [style.--column-width]="columnWidth()">
        @for (option of options(); track $index) {
          <ion-checkbox
            labelPlacement="end"
            justify="start"
            [checked]="isChecked(option.value)"
            [disabled]="field()().disabled() || !!option.disabled"
            (ionChange)="check(option.value, $event.detail.checked)"
          >
            {{ option.text }}
            @if (option.note) {
              <small>{{ option.note }}</small>
            }
          </ion-checkbox>
        }
      </div>
    </field-group>
  `,
  styleUrl: './options.css',
  styles: `
    div {
      display: grid;
      grid-template-columns: repeat(auto-fill, minmax(min(var(--column-width), 100%), 1fr));
    }
  `,
})
export class CheckboxesField<Value> {
  readonly field = input.required<FieldTree<Value[]>>();
  readonly options = input.required<readonly Option<NoInfer<Value>>[]>();
  readonly label = input<string>();
  /** The least width of a column, such as "6rem": short options are shown in as many columns as fit. */
  readonly columnWidth = input('100%');

  protected isChecked(value: Value) {
    return this.field()()
      .value()
      .some(checked => sameValue(checked, value));
  }

  protected check(value: Value, isChecked: boolean) {
    const state = this.field()();
    const offered = this.options().map(option => option.value);
    const checked = offered.filter(each => (each === value ? isChecked : this.isChecked(each)));
    // Keep stored values that are not among the options: the user can't have unchecked them.
    const others = state.value().filter(stored => !offered.some(each => sameValue(each, stored)));
    state.controlValue.set([...checked, ...others]);
    state.markAsTouched();
  }
}
