import { Component, input, output } from '@angular/core';
import { add } from 'ionicons/icons';
import { uiComponents } from '../page-imports';

/**
 * A section of a unit's page for one kind of people or records: its heading, a button to add one, and the rows or an
 * empty message.
 */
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
  /** What the section lists, in the plural, for the empty message. */
  readonly kind = input('');
  /** Shown with the empty message; from ionicons/icons. */
  readonly icon = input<string>();
  /** Shows the button. */
  readonly writable = input.required<boolean>();
  /** The text of the button. */
  readonly action = input('Adicionar');
  readonly actionIcon = input(add);
  readonly add = output();
}
