import { Component, computed, inject, input } from '@angular/core';
import { pieces } from '../../../components/kits';
import { fullName } from '../../../models/person-name';
import type { Residence } from '../../../models/residence';
import type { User } from '../../../models/user';
import { OwnUnits } from './own-units';
import { UnitChanges } from './unit-changes';
import { UnitPerson } from './unit-person';
import { UnitRoles } from '../unit-roles';

/** The people who ask to join a unit. */
@Component({
  selector: 'unit-requests',
  imports: [pieces, UnitPerson],
  host: { class: 'parts' },
  template: `
    @let unit = residence();
    @if (unit.requesters.length && mayAnswer()) {
      <page-section heading="Solicitações:">
        @for (person of unit.requesters; track person._id) {
          <unit-person [person]="person"
            ><div class="cluster">
              <ion-button
                size="small"
                color="danger"
                fill="outline"
                (click)="changes.confirmRemoveResident(unit, person)"
              >
                Rejeitar
              </ion-button>
              <ion-button size="small" (click)="confirmAddResident(person)">Aceitar</ion-button>
            </div></unit-person
          >
        }
      </page-section>
    }
  `,
})
export class UnitRequests {
  readonly residence = input.required<Residence>();

  private readonly units = inject(OwnUnits);
  private readonly roles = new UnitRoles();
  protected readonly changes = inject(UnitChanges);

  /** An owner lets people in where the administration needn't. */
  protected readonly mayAnswer = computed(
    () => this.units.isAdmin || (!this.units.condoNeedsRequest && this.residence().isOwner(this.units.user)),
  );

  protected async confirmAddResident(person: User) {
    const unit = this.residence();
    const { resident } = this.changes;
    const who = `${resident} ${fullName(person)}`;
    await this.changes.run({
      ask: {
        title: 'Confirmação',
        message: `Você realmente deseja adicionar o ${who} na(o) ${this.changes.nameOf(unit)}?`,
      },
      cover: 'Adicionando...',
      send: () => this.roles.give(unit, person, 'RESIDENT_ONLY'),
      fetch: () => this.units.updateResidence(unit),
      failure: `Não foi possível aprovar o ${resident}, tente novamente.`,
    });
  }
}
