import { Component, computed, input, output } from '@angular/core';
import { locationOutline } from 'ionicons/icons';
import { PictureCarousel } from '../../components/files/picture-carousel';
import { uiComponents } from '../../components/page-imports';
import { labelOf } from '../../models/read';
import { AdCategoryIcon, AdCategoryLabel, Advertise } from './advertise';

/** One ad of the list. */
@Component({
  selector: 'ad-card',
  imports: [uiComponents, PictureCarousel],
  template: `
    <item-card tappable [heading]="ad().title" (tap)="tap.emit()">
      <picture-carousel cover [small]="true" [pictures]="ad().pictures" />
      @if (ad().price; as price) {
        <span line class="strong">{{ price | currencyPipe }}</span>
      }
      <div line class="cluster quiet small">
        @if (ad().city) {
          <ion-icon [icon]="icons.locationOutline" aria-hidden="true" />{{ ad().city }} ∙
        }
        <span class="cluster"
          ><ion-icon [icon]="category().icon" aria-hidden="true" />{{ category().label }}</span
        >
      </div>
    </item-card>
  `,
})
export class AdCard {
  readonly ad = input.required<Advertise>();
  readonly tap = output();

  protected readonly icons = { locationOutline };
  protected readonly category = computed(() => ({
    icon: labelOf(AdCategoryIcon, this.ad().category),
    label: labelOf(AdCategoryLabel, this.ad().category),
  }));
}
