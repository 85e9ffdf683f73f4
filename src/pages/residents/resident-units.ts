import { Component, DestroyRef, inject, model } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { homeOutline, pencilOutline } from 'ionicons/icons';
import { IconButton } from '../../components/icon-button';
import { StateRow } from '../../components/lists/state-row';
import { CustomLabelPipe } from '../../components/text/pipes';
import { changed, idOf, sameId } from '../../models/read';
import { Unit } from '../../models/residence';
import { User } from '../../models/user';
import { Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { CondoService } from '../../services/condo.service';
import { limited } from '../../services/http/limit';
import { UnitSection } from './unit-section';

/** Where somebody lives, and as what; which units the person owns. */
@Component({
  selector: 'resident-units',
  imports: [CustomLabelPipe, IconButton, IonIcon, IonItem, IonLabel, StateRow, UnitSection],
  template: `
    @let person = user();
    @let resident = 'resident' | customLabel: { capital: true };
    @if (person.residencesUser.length) {
      <unit-section [title]="'residence' | customLabel: { plural: true, capital: true }">
        @for (unit of person.residencesUser; track unit) {
          <ion-item>
            <ion-icon slot="start" [icon]="icons.homeOutline" aria-hidden="true" />
            <ion-label class="ion-text-wrap">
              {{ unit.identification }}
              <p>{{ labelIn(unit) || resident }}</p>
            </ion-label>
            <icon-button
              slot="end"
              [label]="'Editar tipo de usuário: ' + unit.identification"
              [icon]="icons.pencilOutline"
              (click)="editResidenceUserLabel(unit)"
            />
          </ion-item>
        }
      </unit-section>
    }
    @if (person.residencesVoter.length) {
      <unit-section title="Proprietário">
        @for (unit of person.residencesVoter; track unit) {
          <ion-item>
            <ion-icon slot="start" [icon]="icons.homeOutline" aria-hidden="true" />
            <ion-label class="ion-text-wrap">{{ unit.identification }}</ion-label>
          </ion-item>
        }
      </unit-section>
    }
    @if (!person.hasResidence()) {
      <state-row [text]="resident + ' sem ' + ('residence' | customLabel)" />
    }
  `,
})
export class ResidentUnits {
  readonly user = model.required<User>();

  private readonly here = inject(Here);
  private readonly condos = inject(CondoService);
  private readonly dialogs = inject(Dialogs);
  private readonly page = inject(DestroyRef);

  protected readonly icons = { homeOutline, pencilOutline };

  protected labelIn(unit: Unit) {
    return this.user().condoResidenceAttributes.find(({ residence }) => sameId(residence, unit))?.userLabel;
  }

  protected async editResidenceUserLabel(unit: Unit) {
    const userLabel = await this.dialogs.prompt({
      title: 'Digite o tipo de usuário',
      placeholder: 'Funcionário, locatário, etc',
      yes: 'Salvar',
    });
    if (userLabel === undefined) return;
    const condo = this.here.condoId;
    const attributes = { condo, residence: idOf(unit), userLabel };
    try {
      await limited(() => this.condos.updateUserCondoResidenceAttributes(condo, this.user()._id, attributes));
    } catch {
      return; // The row keeps its words.
    }
    if (this.page.destroyed) return;
    this.user.update(user =>
      changed<User>(user, { condoResidenceAttributes: [attributes, ...user.condoResidenceAttributes] }),
    );
  }
}
