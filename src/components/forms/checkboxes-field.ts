import { Component, input } from '@angular/core';
import { FieldTree } from '@angular/forms/signals';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { FieldGroup } from './field-group';
import { Option, sameValue } from './option';

/** Any number of choices that are all on show. The field holds them in the order of the options. */
@Component({
  selector: 'checkboxes-field',
  imports: [FieldGroup, IonCheckbox],
  template: `
    <field-group [field]="field()" [label]="label()">
      <div [style.--narrowest]="columnWidth()">
        @for (option of options(); track $index) {
          <ion-checkbox
            labelPlacement="end"
            justify="start"
            [checked]="isTicked(option.value)"
            [disabled]="field()().disabled() || !!option.disabled"
            (ionChange)="tick(option.value, $event.detail.checked)"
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
      grid-template-columns: repeat(auto-fill, minmax(min(var(--narrowest), 100%), 1fr));
    }
  `,
})
export class CheckboxesField<Value> {
  readonly field = input.required<FieldTree<Value[]>>();
  readonly options = input.required<readonly Option<NoInfer<Value>>[]>();
  readonly label = input<string>();
  /** Short options stand in as many columns of this width as fit: "6rem". */
  readonly columnWidth = input('100%');

  protected isTicked(value: Value) {
    return this.field()()
      .value()
      .some(held => sameValue(held, value));
  }

  protected tick(value: Value, ticked: boolean) {
    const state = this.field()();
    const offered = this.options().map(option => option.value);
    // What the list holds and does not offer was never taken away by anybody.
    const unseen = state.value().filter(held => !offered.some(one => sameValue(one, held)));
    state.controlValue.set([
      ...offered.filter(one => (one === value ? ticked : this.isTicked(one))),
      ...unseen,
    ]);
    state.markAsTouched();
  }
}
