/*
 * Lists the chosen units inside a form and lets the user remove them one by one. It keeps no copy:
 * it reads the units from the form field it is given and writes removals straight back to it.
 * Adding is left to the parent, which hears `choose`, opens its own picker and updates the same
 * field.
 */
import { Component, input, output } from '@angular/core';
import { FieldTree } from '@angular/forms/signals';
import { close, homeOutline } from 'ionicons/icons';
import { formFields, uiComponents } from '../../components/page-imports';
import { Unit } from '../../models/residence';

/** The units that a delivery or notice goes to. */
@Component({
  selector: 'addressed-units',
  imports: [formFields, uiComponents],
  template: `
    <field-group [field]="field()">
      <page-section heading="Enviar aviso para..." [layout]="field()().value().length ? 'rows' : 'stack'">
        <ion-button end fill="clear" (click)="choose.emit()">
          <ion-icon slot="start" [icon]="icons.homeOutline" aria-hidden="true" />
          Selecionar
        </ion-button>
        @for (unit of field()().value(); track unit._id) {
          <item-row [heading]="unit.identification" [icon]="icons.homeOutline">
            <icon-button
              end
              color="danger"
              [label]="'Remover ' + unit.identification"
              [icon]="icons.close"
              (click)="remove($index)"
            />
          </item-row>
        }
      </page-section>
    </field-group>
  `,
})
export class AddressedUnits {
  /**
   * The input yields the field tree, and calling that yields the field's state, hence `field()()`
   * in front of `value`.
   */
  readonly field = input.required<FieldTree<Unit[]>>();
  readonly choose = output();

  protected readonly icons = { close, homeOutline };

  protected remove(index: number) {
    // Builds a new array, because a signal compares by reference and would not notice a splice in
    // place. Removing index 1 from A, B, C leaves A, C.
    this.field()().value.update(units => units.toSpliced(index, 1));
  }
}
