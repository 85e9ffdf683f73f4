import { Component, computed, input } from '@angular/core';
import { FieldTree } from '@angular/forms/signals';
import { IonIcon } from '@ionic/angular/ion-icon';
import { star, starHalf, starOutline } from 'ionicons/icons';
import { choose } from '../../components/forms/option';
import { starsOf } from './ratings';

/**
 * Five stars. Given a `value`, they only show it, with half stars. Given a `field`, they are buttons: a tap on the third one
 * sets the field to 3.
 */
@Component({
  selector: 'star-rating',
  imports: [IonIcon],
  template: `
    @for (star of stars(); track $index) {
      @if (field(); as field) {
        <button
          type="button"
          class="bare"
          role="radio"
          [attr.aria-checked]="rating() === $index + 1"
          [attr.aria-label]="$index === 0 ? '1 estrela' : $index + 1 + ' estrelas'"
          (click)="choose(field, $index + 1)"
        >
          <ion-icon [class.empty]="star === 'empty'" [icon]="icons[star]" aria-hidden="true" />
        </button>
      } @else {
        <ion-icon [icon]="icons[star]" aria-hidden="true" />
      }
    }
  `,
  styles: `
    :host {
      display: inline-flex;
      flex: none;
      vertical-align: middle;
      color: var(--brand-deep);
      font-size: 20px;
    }
    button {
      display: grid;
      place-items: center;
      width: 44px;
      height: 44px;
      font-size: 30px;
    }
    .empty {
      color: var(--edge);
    }
  `,
  host: {
    '[attr.role]': 'field() ? "radiogroup" : "img"',
    '[attr.aria-label]': 'label() ?? ratingText()',
  },
})
export class StarRating {
  readonly value = input(0);
  readonly field = input<FieldTree<number>>();
  /** What is rated, for screen readers. */
  readonly label = input<string>();

  protected readonly icons = { full: star, half: starHalf, empty: starOutline };
  protected readonly choose = choose;
  protected readonly rating = computed(() => this.field()?.().value() ?? this.value());
  protected readonly stars = computed(() => starsOf(this.rating()));
  /** For screen readers: "3,5 de 5 estrelas", rounded as the stars are. */
  protected readonly ratingText = computed(() => {
    const rounded = Math.ceil(this.rating() * 2) / 2;
    return `${rounded.toLocaleString('pt-BR')} de 5 estrelas`;
  });
}
