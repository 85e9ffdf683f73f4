import { Component, input, output } from '@angular/core';
import { FieldTree } from '@angular/forms/signals';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { FieldBox } from './field-box';
import { choose, Option, sameValue } from './option';

/** A select field. If the value of the field is an array, several options can be selected. */
@Component({
  selector: 'select-field',
  imports: [FieldBox, IonIcon, IonSelect, IonSelectOption],
  template: `
    @let value = field()().value();
    <ion-select
      [fieldBox]="field()"
      [slotLabel]="label()"
      [placeholder]="placeholder()"
      [okText]="yes()"
      [cancelText]="no()"
      [interfaceOptions]="{ header: label() ?? placeholder() }"
      [multiple]="isList(value)"
      [compareWith]="same"
      [value]="value"
      [selectedText]="text()"
      (ionChange)="choose(field(), $event.detail.value); isChanged = true"
      (ionDismiss)="emitIfChanged()"
    >
      @if (label()) {
        <div slot="label">{{ label() }}</div>
      }
      @if (icon(); as icon) {
        <ion-icon slot="start" [icon]="icon" aria-hidden="true" />
      }
      @for (option of options(); track option) {
        <ion-select-option [value]="option.value" [disabled]="option.disabled">{{
          option.text
        }}</ion-select-option>
      }
    </ion-select>
  `,
  styles: `
    ion-select::part(container) {
      flex: 1;
    }
    [slot='label'],
    ion-select::part(text),
    ion-select::part(placeholder) {
      white-space: normal;
    }
  `,
})
export class SelectField<Value> {
  readonly field = input.required<FieldTree<Value>>();
  readonly options = input.required<readonly Option<Value extends readonly (infer One)[] ? One : Value>[]>();
  /** Without a label, screen readers read the placeholder. */
  readonly label = input<string>();
  readonly placeholder = input('Selecione');
  /** From ionicons/icons. */
  readonly icon = input<string>();
  /** Replaces the texts of the selected options in the closed field, if they would be too long. */
  readonly text = input<string>();
  readonly yes = input('Ok');
  readonly no = input('Cancelar');
  /** The user has changed the value. It is emitted when the list of options has closed, so that another dialog can open. */
  readonly chosen = output<Value>();

  protected readonly isList = Array.isArray;
  protected readonly same = sameValue;
  protected readonly choose = choose;
  protected isChanged = false;

  protected emitIfChanged() {
    if (this.isChanged) this.chosen.emit(this.field()().value());
    this.isChanged = false;
  }
}
