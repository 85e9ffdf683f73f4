/*
 * Shows a row for each dependent, and runs the create, edit and delete dialogs for those with
 * write access. It never changes the array itself: a finished action is emitted, and the row
 * changes when the parent passes a new array. `RecordOptions` provides the menu, the wait for the
 * form and the confirmed removal, while this class supplies the texts, the request and the choice
 * of output.
 */
import { Component, computed, inject, input, output } from '@angular/core';
import { callOutline, peopleOutline } from 'ionicons/icons';
import type { Dependent } from '../../models/dependent';
import type { Residence } from '../../models/residence';
import { Here } from '../../navigation/here';
import { PageNavigator } from '../../navigation/page-navigator';
import { ResidenceService } from '../../services/residence.service';
import { uiComponents } from '../page-imports';
import { PictureButton } from '../people/picture-button';
import { wheelchair } from '../ui/more-icons';
import { UnitSection } from '../units/unit-section';
import { RecordOptions } from './record-options';

/** The dependents of a unit. The parent keeps the array, and changes it on the outputs. */
@Component({
  selector: 'app-dependent-list',
  imports: [PictureButton, uiComponents, UnitSection],
  template: `
    <unit-section
      heading="{{ 'dependent' | customLabel: { plural: true, capital: true } }}:"
      [kind]="'dependent' | customLabel: { plural: true }"
      [icon]="icons.peopleOutline"
      [isEmpty]="!dependents().length"
      [writable]="hasWriteAccess()"
      (add)="edit()"
    >
      @for (dependent of dependents(); track dependent._id) {
        <item-row
          [heading]="dependent.name"
          [tappable]="hasWriteAccess()"
          (tap)="showDependentOptions(dependent)"
        >
          <picture-button start [picture]="dependent.picture" [name]="dependent.name" />
          <icon-line class="quiet" label="Telefone" [icon]="icons.callOutline">{{
            dependent.phoneLabel
          }}</icon-line>
          @for (line of linesOf(dependent); track $index) {
            <div class="quiet">{{ line }}</div>
          }
          @if (dependent.specialNeeds) {
            <status-chip tone="info"
              ><ion-icon [icon]="icons.wheelchair" aria-hidden="true" />Necessidades especiais</status-chip
            >
          }
        </item-row>
      }
    </unit-section>
  `,
})
export class DependentListComponent {
  readonly residence = input.required<Residence>();
  readonly dependents = input.required<readonly Dependent[]>();
  readonly dependentCreated = output<Dependent>();
  readonly dependentUpdated = output<Dependent>();
  readonly dependentDeleted = output<Dependent>();
  /** The list must be loaded again: a save that got no answer in time may have been stored. */
  readonly outdated = output();

  private readonly here = inject(Here);
  private readonly residences = inject(ResidenceService);
  private readonly pages = inject(PageNavigator);
  private readonly options = new RecordOptions();

  protected readonly hasWriteAccess = computed(() => this.residence().isWritableBy(this.here.user()));
  protected readonly icons = { callOutline, peopleOutline, wheelchair };

  /**
   * The first line joins kinship and age, each document label follows as its own line. The age
   * gets non-breaking spaces: in `Parentesco: Filho - Idade: 7 anos` the text may wrap around the
   * dash, but not between `7` and `anos`. A missing or empty kinship is shown as `Não informado`.
   */
  protected linesOf({ kinship, ageLabel, documentLabels }: Dependent) {
    const age = `Idade: ${ageLabel}`.replaceAll(' ', '\u00a0');
    return [`Parentesco: ${kinship || 'Não informado'} - ${age}`, ...documentLabels];
  }

  protected showDependentOptions(dependent: Dependent) {
    return this.options.offer(this.here.label('dependent'), {
      edit: () => this.edit(dependent),
      remove: () => this.delete(dependent),
    });
  }

  /**
   * Serves both cases: the section's add button calls it without an argument to create, the row's
   * menu passes the dependent to edit.
   */
  protected async edit(dependent?: Dependent) {
    const form = this.pages.openModal('CreateDependentPage', {
      dependent,
      dependentResidence: this.residence(),
    });
    // The second argument is how a save with an unknown outcome reaches the parent, through
    // `outdated` instead of a record.
    const saved = await this.options.saved(form, () => this.outdated.emit());
    // The output depends on whether a dependent was passed in, not on the saved record. Without a
    // record, for example, neither is emitted.
    if (saved) (dependent ? this.dependentUpdated : this.dependentCreated).emit(saved);
  }

  private async delete(dependent: Dependent) {
    const noun = this.here.label('dependent');
    const message = `Você realmente deseja excluir este ${noun} da ${this.here.label('residence')}?`;
    // Passed on as a function, so the request isn't started here. The ids of the condo and the
    // unit are read when it is called.
    const send = () =>
      this.residences.removeDependent(this.here.condoId, this.residence()._id, dependent._id);
    // Emits the dependent from the row after a truthy result, so the parent can find it in its
    // array by `_id`.
    if (await this.options.remove(noun, send, { message })) this.dependentDeleted.emit(dependent);
  }
}
