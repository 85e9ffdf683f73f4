/*
 * Renders up to two chips from its inputs, and neither when both are empty. It holds no state of
 * its own: the parent passes a unit name and a spot, and a falsy value drops that chip.
 */
import { Component, input } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { homeOutline, locationOutline } from 'ionicons/icons';
import { StatusChip } from '../../components/ui/status-chip';

/** The unit that a dependent, pet or vehicle belongs to, and a vehicle's parking spot. */
@Component({
  selector: 'unit-line',
  imports: [IonIcon, StatusChip],
  template: `
    @if (unit()) {
      <status-chip tone="accent"
        ><ion-icon [icon]="icons.homeOutline" aria-label="Residência" />{{ unit() }}</status-chip
      >
    }
    @if (spot()) {
      <status-chip><ion-icon [icon]="icons.locationOutline" aria-label="Vaga" />{{ spot() }}</status-chip>
    }
  `,
  host: { class: 'cluster' },
})
export class UnitLine {
  readonly unit = input<string>();
  readonly spot = input('');

  /**
   * A template reaches members of its class but not imports, so the icons are exposed here.
   */
  protected readonly icons = { homeOutline, locationOutline };
}
