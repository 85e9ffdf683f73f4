import { Component, contentChild, input, output } from '@angular/core';
import { Row } from '../../components/lists/row.directive';
import type { SearchedList } from '../../components/lists/searched-list';
import { listPage } from '../../components/page-imports';
import { pictureAt } from '../../services/queries';

/** The query for the dependents or pets of a condominium: by name, with their pictures and units. */
export const HOUSEHOLD_QUERY = {
  $populate: [
    pictureAt(),
    { path: 'residence', select: 'identification condo block identification number address lot' },
  ],
  $sort: 'name',
};

/** The frame of the pages that list the dependents, pets or vehicles of all units. */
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
      @if (hasAny || alwaysSearchable()) {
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
  /** What one record is called, and several: "pet", "pets". */
  readonly noun = input.required<string>();
  readonly plural = input.required<string>();
  /** The message while the condominium has no such records. */
  readonly empty = input.required<string>();
  readonly icon = input.required<string>();
  readonly placeholder = input.required<string>();
  readonly debounceMs = input(600);
  /** False if the search field appears only once there are records. */
  readonly alwaysSearchable = input(true);
  readonly writable = input.required<boolean>();
  readonly add = output();

  protected readonly row = contentChild.required(Row);
}
