/*
 * Lets the user edit the conditions and the order of the ad list as a form. The values come in as
 * an input, are edited in a form of their own, and go back through the page's close result, which
 * is typed as a whole set of filter values.
 */
import { Component, inject, input, linkedSignal } from '@angular/core';
import { form } from '@angular/forms/signals';
import { optionsOf } from '../../components/forms/option';
import { formPage } from '../../components/page-imports';
import { Here } from '../../navigation/here';
import { thisPage } from '../../navigation/this-page';
import { AdFilterValues, NO_FILTER } from './ad-filter';
import { AdCategoryLabel, AdConditionLabel } from './advertise';

/** The filter and the order of the list of ads. */
@Component({ selector: 'classificados-filter', templateUrl: './ads-filter.page.html', imports: [formPage] })
export class ClassificadosFilterComponent {
  readonly filterValues = input(NO_FILTER);

  readonly page = thisPage<AdFilterValues>();

  /**
   * The linked signal takes its value from the input but can be written to, so typing here leaves
   * the opener's filter as it was.
   */
  protected readonly filter = form(linkedSignal(this.filterValues));
  protected readonly orders = optionsOf({
    price: 'Menor preço',
    '-createdAt': 'Recentes',
    '-price': 'Maior preço',
  });
  protected readonly adTypes = optionsOf({
    MY_CONDO_ADS: inject(Here).label('condo', { capital: true }),
    MY_ADS: 'Meus anúncios',
    PUBLIC_ADS: 'Todos',
  });
  protected readonly categories = optionsOf({ '': 'Todas as categorias', ...AdCategoryLabel });
  protected readonly conditions = optionsOf({ '': 'Todos', ...AdConditionLabel });

  protected resetFilter() {
    // This puts back the list choice (`adType`) too, whereas the reset on the ads page keeps it.
    this.filter().reset(NO_FILTER);
  }
}
