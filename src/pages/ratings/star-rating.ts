import { Component, computed, input } from '@angular/core';
import { FieldTree } from '@angular/forms/signals';
import { IonIcon } from '@ionic/angular/ion-icon';
import { star, starHalf, starOutline } from 'ionicons/icons';
import { choose } from '../../components/forms/option';
import { starsOf } from './ratings';

const DRAWINGS = { full: star, half: starHalf, none: starOutline };

/** Five stars that show a `value`, with halves, or are tapped to give a `field` its mark. */
@Component({
  selector: 'star-rating',
  imports: [IonIcon],
  template: `
    @for (fill of stars(); track $index) {
      @if (field(); as field) {
        <button
          type="button"
          class="bare"
          role="radio"
          [attr.aria-checked]="mark() === $index + 1"
          [attr.aria-label]="$index ? $index + 1 + ' estrelas' : '1 estrela'"
          (click)="choose(field, $index + 1)"
        >
          <ion-icon [class]="fill" [icon]="DRAWINGS[fill]" aria-hidden="true" />
        </button>
      } @else {
        <ion-icon [icon]="DRAWINGS[fill]" aria-hidden="true" />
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
    .none {
      color: var(--edge);
    }
  `,
  host: {
    '[attr.role]': 'field() ? "radiogroup" : "img"',
    '[attr.aria-label]': 'label() ?? said()',
  },
})
export class StarRating {
  readonly value = input(0);
  readonly field = input<FieldTree<number>>();
  /** What is rated, for those who don't see it. */
  readonly label = input<string>();

  protected readonly mark = computed(() => this.field()?.().value() ?? this.value());
  protected readonly stars = computed(() => starsOf(this.mark()));
  protected readonly said = computed(
    () => `${(Math.ceil(this.mark() * 2) / 2).toLocaleString('pt-BR')} de 5 estrelas`,
  );
  protected readonly DRAWINGS = DRAWINGS;
  protected readonly choose = choose;
}
