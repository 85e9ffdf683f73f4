import { afterNextRender, booleanAttribute, Component, inject, Injector, input } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { chevronForward } from 'ionicons/icons';
import { Item, itemDirective } from './item';
import { ItemFace } from './item-face';

/**
 * A row of a list or section. `Item` has the inputs for its content. Child elements are shown under the details, or where
 * their attribute says: `start`, `end` or `below` (under all of the text, over the full width).
 *
 *     <item-row tappable [person]="user" detail="Apartamento 302" (tap)="open(user)" />
 *     <item-row choice="radio" heading="Piscina" [checked]="chosen() === pool" (tap)="chosen.set(pool)" />
 */
@Component({
  selector: 'item-row',
  imports: [IonIcon, ItemFace],
  hostDirectives: [itemDirective],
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
        (change)="resetMark(mark)"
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
  /** Shows a radio button or checkbox. A tap anywhere on the row emits `tap`, and the page then updates `checked`. */
  readonly choice = input<'radio' | 'checkbox'>();
  readonly checked = input(false);
  /** Whether a tappable row shows an arrow; false if a tap opens no other page. */
  readonly arrow = input(true, { transform: booleanAttribute });

  protected readonly item = inject(Item);
  private readonly injector = inject(Injector);
  protected readonly icons = { chevronForward };

  /** The browser checks a tapped input by itself, even if the page leaves `checked` unchanged. */
  protected resetMark(mark: HTMLInputElement) {
    afterNextRender(() => (mark.checked = this.checked()), { injector: this.injector });
  }
}
