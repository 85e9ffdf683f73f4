import { Component, computed, input, output, signal } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { homeOutline, trashOutline } from 'ionicons/icons';
import { Seen } from '../../components/ui/seen.directive';
import type { Apartment } from './building';

const RUN = 20;

/** The apartments of a block, thousands if need be. All rows are equally high, so only those near the screen are drawn. */
@Component({
  selector: 'apartment-rows',
  imports: [IonIcon, Seen],
  template: `
    @for (run of runs(); track $index; let place = $index) {
      <div class="run" within="600px" [style.--rows]="run.length" (seen)="see(place, $event)">
        @if (near().has(place)) {
          @for (apartment of run; track apartment.number) {
            <div class="row">
              <ion-icon [icon]="icons.homeOutline" aria-hidden="true" />
              <span>Apartamento: {{ apartment.identification }}</span>
              <button
                type="button"
                class="bare"
                [attr.aria-label]="'Remover ' + apartment.identification"
                (click)="remove.emit(apartment)"
              >
                <ion-icon [icon]="icons.trashOutline" aria-hidden="true" />
              </button>
            </div>
          }
        }
      </div>
    }
  `,
  styles: `
    :host {
      display: block;
    }
    .run {
      height: calc(var(--rows) * 3.25rem);
      contain: strict;
    }
    .row {
      display: flex;
      align-items: center;
      gap: 12px;
      height: 3.25rem;
      padding-inline: 16px 4px;
      border-bottom: 1px solid var(--line);
    }
    span {
      flex: 1;
      font-size: var(--text-s);
      line-height: 1.15;
    }
    ion-icon {
      color: var(--quiet);
      font-size: 20px;
    }
    button {
      display: grid;
      place-items: center;
      width: 44px;
      height: 44px;
      border-radius: 50%;
    }
    button:active {
      background: var(--pressed);
    }
    button ion-icon {
      color: var(--ion-color-danger);
    }
  `,
})
export class ApartmentRows {
  readonly apartments = input.required<readonly Apartment[]>();
  readonly remove = output<Apartment>();

  protected readonly runs = computed(() => {
    const all = this.apartments();
    return Array.from({ length: Math.ceil(all.length / RUN) }, (_, run) =>
      all.slice(run * RUN, (run + 1) * RUN),
    );
  });
  protected readonly near = signal<ReadonlySet<number>>(new Set([0]));
  protected readonly icons = { homeOutline, trashOutline };

  protected see(run: number, isNear: boolean) {
    if (this.near().has(run) === isNear) return;
    this.near.update(runs => new Set(isNear ? [...runs, run] : [...runs].filter(other => other !== run)));
  }
}
