/*
 * Binds a form field that holds a unit to a picker. The template reads the field's current unit
 * for its text, and offers "Alterar" only once there is one; tapping runs the unit picker through
 * the function given as `pick`.
 */
import { Component, input } from '@angular/core';
import { FieldTree } from '@angular/forms/signals';
import { homeOutline } from 'ionicons/icons';
import { PickedField } from '../../components/forms/picked-field';
import { UnitPicker } from '../../components/units/unit-picker';
import type { Unit } from '../../models/residence';

/** The unit that a record belongs to, in a form that was opened without one. */
@Component({
  selector: 'home-field',
  imports: [PickedField],
  template: `
    @let unit = field()().value();
    <picked-field
      label="Residência:"
      placeholder="Selecionar residência..."
      [field]="field()"
      [text]="unit?.identification"
      [icon]="homeOutline"
      [pick]="selectResidence"
    >
      @if (unit) {
        <span slot="end" class="small strong">Alterar</span>
      }
    </picked-field>
  `,
})
export class HomeField {
  /**
   * Null stands for no unit chosen yet, which leaves the placeholder visible.
   */
  readonly field = input.required<FieldTree<Unit | null>>();

  private readonly units = new UnitPicker();

  protected readonly homeOutline = homeOutline;
  /**
   * An arrow function keeps `this` when the picked field calls it.
   */
  protected readonly selectResidence = () => this.units.one();
}
