/*
 * Lists the dependents of the current condominium in a searchable list, and gives managers an
 * action sheet for each row. One `SearchedList` holds the records: entering the page calls on it,
 * the form hands its result back to it, and a successful deletion takes the record out of it. The
 * frame component draws the search field and the add button around the rows defined here, and
 * reports the button through its `add` event, which opens the form without a dependent.
 */
import { Component, computed, inject } from '@angular/core';
import { peopleOutline, personOutline } from 'ionicons/icons';
import { RecordOptions } from '../../components/household/record-options';
import { SearchedList } from '../../components/lists/searched-list';
import { uiComponents } from '../../components/page-imports';
import { PictureButton } from '../../components/people/picture-button';
import type { Dependent } from '../../models/dependent';
import { Here } from '../../navigation/here';
import { PageNavigator } from '../../navigation/page-navigator';
import { DependentService } from '../../services/dependent.service';
import { HouseholdList, HOUSEHOLD_QUERY } from './household-list';
import { dependentFilter } from './searches';
import { UnitLine } from './unit-line';

/** The dependents of all units; in a condominium of businesses, their employees. */
@Component({
  selector: 'condo-dependents-page',
  imports: [HouseholdList, PictureButton, uiComponents, UnitLine],
  template: `
    <household-list
      empty="Nenhum {{ noun() }} cadastrado."
      placeholder="Pesquise aqui..."
      [heading]="'dependent' | customLabel: { plural: true, capital: true }"
      [noun]="noun()"
      [plural]="'dependent' | customLabel: { plural: true }"
      [icon]="peopleOutline"
      [list]="dependents"
      [writable]="isAdmin()"
      (add)="edit()"
    >
      <item-row
        *row="let dependent of dependents"
        [heading]="dependent.name"
        [detail]="[dependent.phoneLabel, ...dependent.documentLabels]"
        [tappable]="isAdmin()"
        (tap)="showActionSheet(dependent)"
      >
        <picture-button
          start
          placeholder="assets/img/empty-user-picture.png"
          [picture]="dependent.picture"
          [name]="dependent.name"
        />
        <unit-line [unit]="dependent.residence?.identification" />
      </item-row>
    </household-list>
  `,
})
export class CondoDependentsPage {
  private readonly here = inject(Here);
  private readonly service = inject(DependentService);
  private readonly pages = inject(PageNavigator);
  private readonly options = new RecordOptions();

  protected readonly dependents = new SearchedList({
    // The condominium is read inside the function, so each load uses the one that is current at
    // that time.
    load: () => this.service.get(this.here.condoId, HOUSEHOLD_QUERY),
    timeoutMs: 20_000,
    matches: dependentFilter,
    firstRows: 200,
  });
  protected readonly noun = computed(() => this.here.label('dependent'));
  /**
   * Governs both the add button and whether rows can be tapped, so other users can reach neither
   * the form nor the action sheet from here.
   */
  protected readonly isAdmin = computed(() => this.here.user().isManager());
  protected readonly peopleOutline = peopleOutline;

  /**
   * Ionic calls this before each time the page comes into view, also on the way back from the
   * details page, not just once as with a constructor.
   */
  ionViewWillEnter() {
    this.dependents.enter();
  }

  protected showActionSheet(dependent: Dependent) {
    return this.options.offer(this.noun(), {
      first: {
        text: `Ver detalhes do ${this.noun()}`,
        icon: personOutline,
        // Details are a pushed page, unlike the form, which is a modal whose result is awaited.
        callback: () => this.pages.push('DependentDetailsPage', { dependent }),
      },
      edit: () => this.edit(dependent),
      remove: () => this.delete(dependent),
    });
  }

  /**
   * Serves both cases: the add button passes nothing and gets a blank form, the action sheet
   * passes the dependent to edit.
   */
  protected async edit(dependent?: Dependent) {
    // The modal's result goes to the list as it is, whatever the form was closed with.
    await this.dependents.resume(await this.pages.openModal('CreateDependentPage', { dependent }));
  }

  private async delete(dependent: Dependent) {
    const send = () => this.service.delete(this.here.condoId, dependent._id);
    // The row leaves the local list only once the removal is reported as done, so a declined or
    // failed one keeps it visible, and no reload is needed.
    if (await this.options.removeFromCondo(this.noun(), send)) this.dependents.remove(dependent);
  }
}
