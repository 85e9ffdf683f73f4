import { booleanAttribute, Component, input, model, output, OutputEmitterRef } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';

/**
 * The fields that narrow a list, over its two buttons. Inside a `list-frame` it gets its button in the bar.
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
  /** Empty for bare fields without buttons: each then takes effect by itself. */
  readonly yes = input('Buscar');
  readonly no = input('Resetar');
  /** Its buttons don't close it. */
  readonly staysOpen = input(false, { transform: booleanAttribute });
  /** What is chosen can't be applied. */
  readonly disabled = input(false);
  readonly applied = output();
  readonly cleared = output();

  protected end(outcome: OutputEmitterRef<void>) {
    if (!this.staysOpen()) this.open.set(false);
    outcome.emit();
  }
}
