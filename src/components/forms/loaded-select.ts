import { Component, input } from '@angular/core';
import { FieldTree } from '@angular/forms/signals';
import { IonInput } from '@ionic/angular/ion-input';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { Loaded } from '../lists/loaded';
import { FAILED, StateRow } from '../lists/state-row';
import { FieldBox } from './field-box';
import { FieldGroup } from './field-group';
import { Option } from './option';
import { SelectField } from './select-field';

/**
 * A select field whose options are loaded from the service. While they are loading, and if that fails, the field keeps its
 * value. The page starts the load.
 */
@Component({
  selector: 'loaded-select',
  imports: [FieldBox, FieldGroup, IonInput, IonSpinner, IonTextarea, SelectField, StateRow],
  template: `
    @let status = loaded().status;
    @let options = loaded().value() ?? [];
    @if (status.isError()) {
      <field-group [label]="label()" [field]="field()">
        <state-row class="rows" retry slim [text]="error()" (again)="loaded().load()" />
      </field-group>
    } @else if (!status.isSuccess()) {
      <ion-input readonly placeholder="Carregando..." [fieldBox]="field()" [label]="label()">
        <ion-spinner slot="end" name="crescent" aria-hidden="true" />
      </ion-input>
    } @else if (options.length) {
      <select-field
        yes="Selecionar"
        [label]="label()"
        [placeholder]="placeholder()"
        [field]="field()"
        [options]="options"
      />
    } @else {
      <ion-textarea
        readonly
        [autoGrow]="true"
        [rows]="1"
        [fieldBox]="field()"
        [label]="label()"
        [value]="none()"
      />
    }
  `,
})
export class LoadedSelect {
  readonly field = input.required<FieldTree<string>>();
  /** The options; the values are identifiers of records. */
  readonly loaded = input.required<Loaded<Option<string>[]>>();
  readonly label = input.required<string>();
  readonly placeholder = input('Selecione');
  /** The text if there are no options. */
  readonly none = input('');
  readonly error = input(FAILED);
}
