/*
 * Shows one dependent from a local copy of the input, which revealing, editing and refetching all
 * update, so that the rows are recomputed from one place. Revealing replaces a single masked field
 * in that copy, while a finished edit replaces the whole of it. The page closes itself after a
 * removal, and also when the state after an unanswered save can't be fetched.
 */
import { Component, computed, inject, input, linkedSignal } from '@angular/core';
import { pencil, trashOutline } from 'ionicons/icons';
import { RecordOptions } from '../../components/household/record-options';
import { plainPage } from '../../components/page-imports';
import type { Dependent, PersonalField } from '../../models/dependent';
import { withChanges } from '../../models/read';
import { Here } from '../../navigation/here';
import { PageNavigator } from '../../navigation/page-navigator';
import { thisPage } from '../../navigation/this-page';
import { DependentService } from '../../services/dependent.service';
import { withTimeout } from '../../services/http/timeout';
import { HOUSEHOLD_QUERY } from './household-list';

/** One dependent. Masked data is fetched on request, and stays readable until the user leaves the page. */
@Component({
  selector: 'dependent-details-page',
  imports: [plainPage],
  template: `
    <page-frame heading="Detalhes do {{ 'dependent' | customLabel }}">
      <icon-button end label="Editar" [icon]="icons.pencil" (click)="editDependent()" />
      <icon-button end label="Remover" [icon]="icons.trashOutline" (click)="deleteDependent()" />
      <div class="box centered">
        <person-picture [picture]="shown().picture" [size]="96" />
        <h2>{{ shown().name }}</h2>
      </div>
      <page-section>
        @for (row of rows(); track $index) {
          <value-row [label]="row.label" [value]="row.value || 'Não disponível'">
            @if (row.field; as field) {
              <unmask-button end [name]="row.label" [value]="row.value" [unmask]="revealData(field)" />
            }
          </value-row>
        }
      </page-section>
    </page-frame>
  `,
})
export class DependentDetailsPage {
  readonly dependent = input.required<Dependent>();

  readonly page = thisPage();
  private readonly here = inject(Here);
  private readonly service = inject(DependentService);
  private readonly pages = inject(PageNavigator);
  private readonly options = new RecordOptions();

  /**
   * A writable copy: revealed and edited values live here and leave the input as it was. A new
   * input value would replace them.
   */
  protected readonly shown = linkedSignal(this.dependent);
  /**
   * Only rows with a `field` get an unmask button, so kinship and unit have none. The age row asks
   * for `birthDate`, yet still displays `ageLabel`.
   */
  protected readonly rows = computed((): { label: string; value: string; field?: PersonalField }[] => {
    const { ageLabel, phone, kinship, cpf, rg, residence } = this.shown();
    return [
      { label: 'Idade', value: ageLabel, field: 'birthDate' },
      { label: 'Telefone', value: phone, field: 'phone' },
      { label: 'Parentesco', value: kinship },
      { label: 'CPF', value: cpf, field: 'cpf' },
      { label: 'RG', value: rg, field: 'rg' },
      { label: this.here.label('residence', { capital: true }), value: residence?.identification ?? '' },
    ];
  });
  protected readonly icons = { pencil, trashOutline };

  /**
   * The outer call happens in the template and only binds the field; the request starts when the
   * button runs the inner function.
   */
  protected readonly revealData = (field: PersonalField) => async () => {
    const value = await this.service.getDependentUnmaskedField(this.here.condoId, this.shown()._id, field);
    // If the dependent was edited meanwhile, the field is no longer masked, and its value is newer.
    this.shown.update(shown => (shown.isDataMasked[field] ? withChanges(shown, { [field]: value }) : shown));
  };

  protected async editDependent() {
    // The promise is deliberately not awaited here: `options.saved` receives it together with the
    // refetch to use for a save without an answer. The form starts from the copy, so fields
    // already revealed are readable there too.
    const form = this.pages.openModal('CreateDependentPage', { dependent: this.shown() });
    const saved = await this.options.saved(form, () => this.refetch());
    // Without a saved dependent the copy stays as it is, including anything that `refetch` has
    // just put into it.
    if (saved) this.shown.set(saved);
  }

  /** For a save that got no answer in time. If fetching fails too, the page closes rather than show old data. */
  private async refetch() {
    try {
      const fetch = () => this.service.getById(this.here.condoId, this.shown()._id, HOUSEHOLD_QUERY);
      // The copy is set only after the fetch has succeeded within the time limit; a failure or
      // timeout leads to the catch below.
      this.shown.set(await withTimeout(fetch));
    } catch {
      await this.page.close();
    }
  }

  protected async deleteDependent() {
    const send = () => this.service.delete(this.here.condoId, this.shown()._id);
    // The page closes only if the removal is reported as done. Otherwise it stays open with the
    // dependent still shown.
    if (await this.options.removeFromCondo(this.here.label('dependent'), send)) await this.page.close();
  }
}
