import { booleanAttribute, Component, input, model, output, OutputEmitterRef } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';

/**
 * The fields that filter a list, with two buttons to apply and to reset the filter. Inside a `list-frame`, a button in the
 * page's bar opens and closes it.
 *
 *     <filter-panel (applied)="list.load()" (cleared)="reset()"><day-stepper label="Data inicial" … /></filter-panel>
 */
@Component({
  selector: 'filter-panel',
  imports: [IonButton],
  template: `
    @if (open()) {
      <form [class.box]="yes()" novalidate (submit)="$event.preventDefault(); end(applied)">
        <ng-content />
        @if (yes()) {
          <div class="pair">
            @if (no()) {
              <ion-button fill="outline" (click)="end(cleared)">{{ no() }}</ion-button>
            }
            <ion-button type="submit" [disabled]="disabled()">{{ yes() }}</ion-button>
          </div>
        }
      </form>
    }
  `,
  host: { '[hidden]': '!open()' },
})
export class FilterPanel {
  readonly open = model(false);
  /** The label of the button that applies the filter. Empty for fields without buttons, which take effect at once. */
  readonly yes = input('Buscar');
  /** The label of the button that resets the filter; empty for none. */
  readonly no = input('Resetar');
  /** The two buttons don't close the panel. */
  readonly staysOpen = input(false, { transform: booleanAttribute });
  /** The filter can't be applied as it is. */
  readonly disabled = input(false);
  readonly applied = output();
  readonly cleared = output();

  protected end(outcome: OutputEmitterRef<void>) {
    if (!this.staysOpen()) this.open.set(false);
    outcome.emit();
  }
}
