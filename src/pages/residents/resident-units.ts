/*
 * Renders a user's units as rows and lets the label of each unit lived in be edited. The labels
 * come from the user's `condoResidenceAttributes`, not from the units. An edit goes from a prompt
 * to the service and, once saved, into the `user` model, so the row changes without a reload and a
 * two-way bound parent receives the changed user.
 */
import { Component, DestroyRef, inject, model } from '@angular/core';
import { homeOutline, pencilOutline } from 'ionicons/icons';
import { uiComponents } from '../../components/page-imports';
import { idOf, sameId, withChanges } from '../../models/read';
import { Unit } from '../../models/residence';
import { User } from '../../models/user';
import { Actions } from '../../navigation/actions';
import { Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { CondoService } from '../../services/condo.service';

/** The units where a user lives, each with the user's label there ("Locatária"), and the units that the user owns. */
@Component({
  selector: 'resident-units',
  imports: [uiComponents],
  host: { class: 'parts' },
  template: `
    @let person = user();
    @let resident = 'resident' | customLabel: { capital: true };
    @if (person.residencesUser.length) {
      <page-section [heading]="'residence' | customLabel: { plural: true, capital: true }">
        @for (unit of person.residencesUser; track unit) {
          <item-row
            [icon]="icons.homeOutline"
            [heading]="unit.identification"
            [detail]="userLabelIn(unit) || resident"
          >
            <icon-button
              end
              [label]="'Editar tipo de usuário: ' + unit.identification"
              [icon]="icons.pencilOutline"
              (click)="editResidenceUserLabel(unit)"
            />
          </item-row>
        }
      </page-section>
    }
    @if (person.residencesVoter.length) {
      <page-section heading="Proprietário">
        @for (unit of person.residencesVoter; track unit) {
          <item-row [icon]="icons.homeOutline" [heading]="unit.identification" />
        }
      </page-section>
    }
    @if (!person.hasResidence()) {
      <page-section
        ><state-row [icon]="icons.homeOutline" [text]="resident + ' sem ' + ('residence' | customLabel)"
      /></page-section>
    }
  `,
})
export class ResidentUnits {
  readonly user = model.required<User>();

  private readonly here = inject(Here);
  private readonly condos = inject(CondoService);
  private readonly dialogs = inject(Dialogs);
  private readonly actions = inject(Actions);
  private readonly destroyRef = inject(DestroyRef);

  protected readonly icons = { homeOutline, pencilOutline };

  protected userLabelIn(unit: Unit) {
    // An entry's `residence` can be a bare id, as in those that an edit adds, and is compared with
    // a whole unit here. The first match wins.
    return this.user().condoResidenceAttributes.find(({ residence }) => sameId(residence, unit))?.userLabel;
  }

  protected async editResidenceUserLabel(unit: Unit) {
    const userLabel = await this.dialogs.prompt({
      title: 'Digite o tipo de usuário',
      placeholder: 'Funcionário, locatário, etc',
      yes: 'Salvar',
    });
    // Only undefined ends the edit. An empty text would be sent on, and the row would then show
    // the general resident label.
    if (userLabel === undefined) return;
    const condo = this.here.condoId;
    const attributes = { condo, residence: idOf(unit), userLabel };
    const saved = await this.actions.run({
      concurrent: true,
      send: () => this.condos.updateUserCondoResidenceAttributes(condo, this.user()._id, attributes),
      failure: 'Não foi possível salvar o tipo de usuário, tente novamente.',
    });
    // The page can be left while the request runs. Updating a model also emits to the parent,
    // which Angular refuses after the component is destroyed.
    if (!saved || this.destroyRef.destroyed) return;
    // The new entry must come first, because the old one for the same unit stays in the list. With
    // "Locatária" stored and "Funcionário" just saved, `find` reaches "Funcionário" first.
    this.user.update(user =>
      withChanges<User>(user, { condoResidenceAttributes: [attributes, ...user.condoResidenceAttributes] }),
    );
  }
}
