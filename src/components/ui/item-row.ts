import { afterNextRender, booleanAttribute, Component, inject, Injector, input } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { chevronForward } from 'ionicons/icons';
import { Item, item } from './item';
import { ItemFace } from './item-face';

/**
 * One line of a list or section; see `Item` for what it shows. What it holds stands under the details, unless it is
 * marked `start`, `end` or `below` (under the words and the end, as wide as both).
 *
 *     <item-row tappable [person]="user" detail="Apartamento 302" (tap)="open(user)" />
 *     <item-row choice="radio" heading="Piscina" [checked]="chosen() === pool" (tap)="chosen.set(pool)" />
 */
@Component({
  selector: 'item-row',
  imports: [IonIcon, ItemFace],
  hostDirectives: [item],
  template: `
    <item-face>
      <ng-content select="[start]" ngProjectAs="[start]" />
      <ng-content select="[end]" ngProjectAs="[end]" />
      <ng-content select="[below]" ngProjectAs="[below]" />
      <ng-content />
    </item-face>
    @if (choice(); as choice) {
      <input
        #mark
        class="mark"
        [type]="choice"
        [checked]="checked()"
        (change)="obey(mark)"
        [attr.aria-label]="item.name()"
      />
    } @else if ((item.tappable() || item.href()) && arrow() && !item.hasOptions()) {
      <ion-icon class="arrow" [icon]="icons.chevronForward" aria-hidden="true" />
    }
  `,
  styleUrl: './item-row.css',
  host: { '[class.choice]': 'choice()' },
})
export class ItemRow {
  /** It is one of several to choose from. A tap anywhere on it is told by `tap`; the page says what is `checked`. */
  readonly choice = input<'radio' | 'checkbox'>();
  readonly checked = input(false);
  /** False where a tap leads to no other page. */
  readonly arrow = input(true, { transform: booleanAttribute });

  protected readonly item = inject(Item);
  private readonly injector = inject(Injector);
  protected readonly icons = { chevronForward };

  /** A browser ticks what is tapped, also where the page thinks otherwise. */
  protected obey(mark: HTMLInputElement) {
    afterNextRender(() => (mark.checked = this.checked()), { injector: this.injector });
  }
}
