import { Component, input, output } from '@angular/core';
import { add } from 'ionicons/icons';
import { pieces } from '../kits';

/** One kind of record on a unit's page: its heading, the button that adds one, and its rows or the news that there are none. */
@Component({
  selector: 'household-section',
  imports: [pieces],
  template: `
    <page-section [heading]="heading()">
      @if (writable()) {
        <ion-button end fill="clear" (click)="add.emit()">
          <ion-icon slot="start" [icon]="icons.add" aria-hidden="true" />
          Adicionar
        </ion-button>
      }
      @if (isEmpty()) {
        <state-row text="Esta(e) {{ 'residence' | customLabel }} não possui {{ kind() }}" [icon]="icon()" />
      }
      <ng-content />
    </page-section>
  `,
  styles: ':host { display: block; }',
})
export class HouseholdSection {
  readonly heading = input.required<string>();
  /** The records' name in the plural. */
  readonly kind = input.required<string>();
  /** Drawn while there are none, from ionicons/icons. */
  readonly icon = input.required<string>();
  readonly isEmpty = input.required<boolean>();
  readonly writable = input.required<boolean>();
  readonly add = output();

  protected readonly icons = { add };
}
