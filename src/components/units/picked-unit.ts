import { Component, input } from '@angular/core';
import { FieldTree } from '@angular/forms/signals';
import type { Unit } from '../../models/residence';
import { PickedField } from '../forms/picked-field';
import { UnitPicker } from './unit-picker';

/**
 * A field for any unit of the condominium, or none, for the filters of staff: `<picked-unit placeholder="Todas"
 * [field]="filter.unit" />`
 */
@Component({
  selector: 'picked-unit',
  imports: [PickedField],
  template: `
    <picked-field
      [label]="label()"
      [placeholder]="placeholder()"
      [field]="field()"
      [text]="field()().value()?.identification"
      [pick]="pick"
      [empty]="null"
    />
  `,
})
export class PickedUnit {
  readonly field = input.required<FieldTree<Unit | null>>();
  /** Without a label, the placeholder names the field for screen readers. */
  readonly label = input<string>();
  readonly placeholder = input.required<string>();

  private readonly units = new UnitPicker();
  protected readonly pick = () => this.units.one();
}
