/*
 * Splits the list into groups of 20 and keeps an element for each, but fills only those reported
 * as near the visible part. A group's height is computed from its row count, so an empty one takes
 * the same space and scrolling stays steady. The seen event calls setRendered, which updates the
 * set the template reads. A removal is only announced; the parent has to supply the shorter list.
 */
import { Component, computed, input, output, signal } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { homeOutline, trashOutline } from 'ionicons/icons';
import { Seen } from '../../components/ui/seen.directive';
import type { Apartment } from './building';

const ROWS_PER_GROUP = 20;

/**
 * The apartments of a block, of which there may be thousands. All rows have the same height, so only the groups of rows near
 * the visible part of the page are rendered.
 */
@Component({
  selector: 'apartment-rows',
  imports: [IonIcon, Seen],
  template: `
    @for (group of groups(); track $index; let index = $index) {
      <div class="group" within="600px" [style.--rows]="group.length" (seen)="setRendered(index, $event)">
        @if (renderedGroups().has(index)) {
          @for (apartment of group; track apartment.number) {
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
    .group {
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
  /**
   * Needs a new array for each change: one altered in place is the same reference, and the groups
   * wouldn't be recomputed.
   */
  readonly apartments = input.required<readonly Apartment[]>();
  readonly remove = output<Apartment>();

  /**
   * 45 apartments give groups of 20, 20 and 5, the last 5 × 3.25 = 16.25rem high. No apartments
   * give no groups.
   */
  protected readonly groups = computed(() => {
    const all = this.apartments();
    return Array.from({ length: Math.ceil(all.length / ROWS_PER_GROUP) }, (_, index) =>
      all.slice(index * ROWS_PER_GROUP, (index + 1) * ROWS_PER_GROUP),
    );
  });
  /**
   * The first group is filled from the start, before any seen event.
   */
  protected readonly renderedGroups = signal<ReadonlySet<number>>(new Set([0]));
  protected readonly icons = { homeOutline, trashOutline };

  protected setRendered(index: number, isRendered: boolean) {
    if (this.renderedGroups().has(index) === isRendered) return;
    // A copy, because a signal compares by reference: adding to the current set would notify
    // nobody.
    const rendered = new Set(this.renderedGroups());
    if (isRendered) rendered.add(index);
    else rendered.delete(index);
    this.renderedGroups.set(rendered);
  }
}
