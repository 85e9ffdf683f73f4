import { Component, input } from '@angular/core';
import { uiComponents } from '../../components/page-imports';
import { thisPage } from '../../navigation/this-page';
import { AdFilterValues } from './ad-filter';

/** The menu of the list: changes between the user's own ads and all public ones. */
@Component({
  selector: 'classificados-popover',
  imports: [uiComponents],
  template: `
    <item-row
      tappable
      arrow="false"
      [heading]="isFilteringMyAds() ? 'Todos anúncios' : 'Meus anúncios'"
      (tap)="page.close(isFilteringMyAds() ? 'PUBLIC_ADS' : 'MY_ADS')"
    />
  `,
  host: { class: 'rows' },
})
export class ClassificadosPopoverPage {
  readonly isFilteringMyAds = input(false);

  readonly page = thisPage<AdFilterValues['adType']>();
}
