import { Component, contentChild, input, output } from '@angular/core';
import { Row } from '../../components/lists/row.directive';
import type { SearchedList } from '../../components/lists/searched-list';
import { listPage } from '../../components/page-imports';
import { pictureAt } from '../../services/queries';

/** The query for all the dependents or pets of a condominium. */
export const WITH_UNITS = {
  $populate: [
    pictureAt(),
    { path: 'residence', select: 'identification condo block identification number address lot' },
  ],
  $sort: 'name',
};

/** The frame of the pages that list one kind of record of all households, for the gate and the administration. */
@Component({
  selector: 'household-list',
  imports: [listPage],
  template: `
    @let hasAny = list().all().length > 0;
    <list-frame
      loading=""
      error="Não foi possível obter os dados dos {{
        plural()
      }}, clique no botão abaixo para tentar novamente..."
      [heading]="heading()"
      [empty]="hasAny ? 'Nenhum ' + noun() + ' encontrado.' : empty()"
      [icon]="icon()"
      [row]="row()"
    >
      @if (hasAny || searchesAtOnce()) {
        <search-field
          bar
          waiting="Filtrando..."
          [placeholder]="placeholder()"
          [debounceMs]="debounceMs()"
          [text]="list().searchTerm()"
          (searched)="list().search($event)"
        />
      }
      @if (writable()) {
        <add-button label="Adicionar {{ noun() }}" (click)="add.emit()" />
      }
    </list-frame>
  `,
  host: { class: 'ion-page' },
})
export class HouseholdList<T extends { readonly _id: string }> {
  readonly list = input.required<SearchedList<T>>();
  readonly heading = input.required<string>();
  /** What one record is called, and several. */
  readonly noun = input.required<string>();
  readonly plural = input.required<string>();
  /** Said, under the icon, while the condominium has none. */
  readonly empty = input.required<string>();
  readonly icon = input.required<string>();
  readonly placeholder = input.required<string>();
  readonly debounceMs = input(600);
  /** False where the search field waits for something to search in. */
  readonly searchesAtOnce = input(true);
  readonly writable = input.required<boolean>();
  readonly add = output();

  protected readonly row = contentChild.required(Row);
}
