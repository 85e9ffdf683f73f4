/*
 * Draws one place and turns taps into events, leaving the pages and requests to its parent. The
 * current user decides two things separately: managers get the options menu, and the role decides
 * whether the ratings button works. A place without ratings shows "Novo!" in that button instead
 * of an average.
 */
import { Component, computed, inject, input, output } from '@angular/core';
import { star } from 'ionicons/icons';
import { uiComponents } from '../../components/page-imports';
import { Here } from '../../navigation/here';
import { CondoRatingLocal } from './ratings';

/** One place of the list: its average rating, which opens all ratings, and the button to rate it. */
@Component({
  selector: 'condo-rating-local-card',
  imports: [uiComponents],
  template: `
    @let place = ratingLocal();
    <item-card [heading]="place.title" [hasOptions]="here.user().isManager()" (options)="actionSheet.emit()">
      <p class="typed">{{ place.description }}</p>
      <ion-button
        footer
        fill="outline"
        size="small"
        [disabled]="!maySeeRatings()"
        (click)="ratingDetails.emit()"
      >
        <ion-icon slot="start" [icon]="icons.star" aria-hidden="true" />
        @if (place.totalOfRatings) {
          {{ place.rating }} ({{ place.totalOfRatings }})
        } @else {
          Novo!
        }
      </ion-button>
      <ion-button footer size="small" (click)="rate.emit()">Avaliar</ion-button>
    </item-card>
  `,
  styles: `
    :host {
      display: grid;
    }
    /* Those who may not open the ratings still read the average on the disabled button. */
    .button-disabled::part(native) {
      border-color: transparent;
    }
    ion-button.button-disabled {
      opacity: 1;
    }
    ion-icon {
      color: var(--brand-deep);
    }
  `,
})
export class CondoRatingLocalCard {
  readonly ratingLocal = input.required<CondoRatingLocal>();
  /**
   * The three events carry no value, so the parent must bind its handlers to the place of this
   * card.
   */
  readonly actionSheet = output();
  readonly ratingDetails = output();
  readonly rate = output();

  protected readonly here = inject(Here);

  protected readonly icons = { star };
  /** Residents, janitors and gatekeepers don't see who gave which rating, even when they are managers too. */
  protected readonly maySeeRatings = computed(() => {
    const user = this.here.user();
    // One matching role is enough to refuse. For a manager who is also a resident, isUser() makes
    // this false: the options menu is there, but the ratings button stays disabled.
    return !user.isUser() && !user.isJanitor() && !user.isGatekeeper();
  });
}
