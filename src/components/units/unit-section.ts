import { Component, input, output } from '@angular/core';
import { add } from 'ionicons/icons';
import { uiComponents } from '../page-imports';

/** One kind of people or records on a unit's page: heading, the button that adds one, and the rows or the news that there are none. */
@Component({
  selector: 'unit-section',
  imports: [uiComponents],
  template: `
    <page-section [heading]="heading()">
      @if (writable()) {
        <ion-button end fill="clear" (click)="add.emit()">
          <ion-icon slot="start" [icon]="actionIcon()" aria-hidden="true" />
          {{ action() }}
        </ion-button>
      }
      @if (isEmpty()) {
        <state-row text="Esta(e) {{ 'residence' | customLabel }} não possui {{ kind() }}" [icon]="icon()" />
      }
      <ng-content />
    </page-section>
  `,
  host: { class: 'parts' },
})
export class UnitSection {
  readonly heading = input.required<string>();
  readonly isEmpty = input(false);
  /** What an empty one lacks, and the drawing beside those words, from ionicons/icons. */
  readonly kind = input('');
  readonly icon = input<string>();
  readonly writable = input.required<boolean>();
  readonly action = input('Adicionar');
  readonly actionIcon = input(add);
  readonly add = output();
}
