import { Component, inject, input } from '@angular/core';
import { exitOutline, peopleOutline, trashOutline } from 'ionicons/icons';
import { uiComponents } from '../../../components/page-imports';
import { removalConfirmation, withResident } from '../../../components/units/unit-changes';
import { UnitPerson } from '../../../components/units/unit-person';
import { UnitSection } from '../../../components/units/unit-section';
import { idOf, sameId } from '../../../models/read';
import type { Residence } from '../../../models/residence';
import { User } from '../../../models/user';
import { Dialogs } from '../../../navigation/dialogs';
import { PageNavigator } from '../../../navigation/page-navigator';
import { ResidenceService } from '../../../services/residence.service';
import { UnitRoles } from '../unit-roles';
import { OwnUnits } from './own-units';

/** The people who live in a unit. */
@Component({
  selector: 'unit-residents',
  imports: [uiComponents, UnitPerson, UnitSection],
  template: `
    @let unit = residence();
    <unit-section
      heading="{{ 'resident' | customLabel: { plural: true, capital: true } }}:"
      [kind]="'resident' | customLabel: { plural: true }"
      [icon]="icons.peopleOutline"
      [isEmpty]="!unit.users.length"
      [action]="units.condoNeedsRequest ? 'Convidar' : 'Adicionar'"
      [writable]="units.canChoosePeople(unit)"
      (add)="addResident()"
    >
      @for (person of unit.users; track person._id) {
        <unit-person
          [person]="person"
          [hasOptions]="isSelf(person) || units.isVoterOrAdmin(unit)"
          (options)="showResidentOptions(person)"
        />
      }
    </unit-section>
  `,
})
export class UnitResidents {
  readonly residence = input.required<Residence>();

  protected readonly units = inject(OwnUnits);
  private readonly changes = this.units.changes;
  private readonly unitRoles = new UnitRoles();
  private readonly residences = inject(ResidenceService);
  private readonly pages = inject(PageNavigator);
  private readonly dialogs = inject(Dialogs);

  protected readonly icons = { peopleOutline };

  protected isSelf(person: User) {
    return sameId(person, this.units.user);
  }

  protected async addResident() {
    const unit = this.residence();
    // Somebody who is invited becomes a resident only when the administration approves it.
    const invite = this.units.condoNeedsRequest;
    const usersToHide = [...unit.users, ...unit.requesters].map(idOf);
    const person = await this.pages.openModal('ModalResidentPicker', { usersToHide, invite });
    if (!(person instanceof User)) return;
    const messages = invite ? this.invitationMessages() : this.additionMessages();
    await this.changes.run({
      ...messages,
      unit,
      outcome: invite ? undefined : withResident(person),
      send: () => this.unitRoles.assign(unit, person, 'RESIDENT_ONLY', { approve: !invite }),
      fetch: () => this.units.updateResidence(unit),
      fetchFailure: messages.failure,
    });
  }

  protected showResidentOptions(person: User) {
    const removal = this.isSelf(person)
      ? { text: 'Sair', icon: exitOutline, callback: () => this.leave() }
      : {
          text: 'Remover',
          icon: trashOutline,
          callback: () => this.units.confirmRemoveResident(this.residence(), person),
        };
    return this.dialogs.showActions([{ ...removal, destructive: true }]);
  }

  private async leave() {
    const unit = this.residence();
    const { resident } = this.changes;
    const left = await this.changes.run({
      confirm: removalConfirmation(
        'Deixar unidade',
        `Você realmente deseja deixar de ser ${resident} da(o) ${this.changes.nameOf(unit)}?`,
      ),
      loading: 'Saindo...',
      timeoutMs: 30_000,
      send: () =>
        this.residences.removeUserFromResidence(this.units.condo._id, unit._id, this.units.user._id),
      failure: `Não foi possível remover este ${resident}, tente novamente.`,
    });
    if (left) await this.units.userResidences.load();
  }

  private additionMessages() {
    return {
      loading: 'Adicionando',
      title: 'Falha na comunicação',
      failure: `Nâo foi possível adicionar o ${this.changes.resident}, tente novamente`,
    };
  }

  private invitationMessages() {
    return {
      loading: 'Carregando...',
      timeoutMs: 30_000,
      failure: `Não foi possível adicionar o ${this.changes.resident}, tente novamente.`,
      successToast: {
        message: 'Solicitação foi enviada para a administração do seu condominio',
        duration: 5000,
        button: 'OK',
      },
    };
  }
}
