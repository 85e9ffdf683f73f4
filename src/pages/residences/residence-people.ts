import { Component, computed, inject, input, model } from '@angular/core';
import { keyOutline, peopleOutline, swapHorizontal, trashOutline } from 'ionicons/icons';
import { CustomLabelPipe } from '../../components/text/pipes';
import { joined, owned, UnitChanges, warning } from '../../components/units/unit-changes';
import { UnitPerson } from '../../components/units/unit-person';
import { UnitRequests } from '../../components/units/unit-requests';
import { UnitSection } from '../../components/units/unit-section';
import type { ApiError } from '../../models/api-error';
import { changed, idOf, sameId } from '../../models/read';
import type { Residence } from '../../models/residence';
import { User } from '../../models/user';
import { Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { PageNavigator } from '../../navigation/page-navigator';
import { ResidenceService } from '../../services/residence.service';

/** The people of a unit as the administration sees them: who asks to join, who owns it, who lives there. */
@Component({
  selector: 'residence-people',
  templateUrl: './residence-people.html',
  imports: [CustomLabelPipe, UnitPerson, UnitRequests, UnitSection],
  host: { class: 'parts' },
})
export class ResidencePeople {
  readonly residence = model.required<Residence>();
  /** Fetches the unit again after a change, and shows it. */
  readonly refetch = input.required<() => Promise<void>>();

  private readonly here = inject(Here);
  private readonly residences = inject(ResidenceService);
  private readonly pages = inject(PageNavigator);
  private readonly dialogs = inject(Dialogs);
  private readonly fetch = () => this.refetch()();
  private readonly changes = new UnitChanges({
    show: (_, outcome) => this.residence.update(unit => changed(unit, outcome(unit))),
    refetch: this.fetch,
    failures: 'toast',
  });

  protected readonly isManager = computed(() => this.here.user().isManager());
  protected readonly isVoterOrAdmin = computed(
    () => this.isManager() || this.residence().isOwner(this.here.user()),
  );
  protected readonly icons = { keyOutline, peopleOutline, swapHorizontal };

  private get path() {
    return [this.here.condoId, this.residence()._id] as const;
  }

  /** What the person is called in this unit. */
  protected labelOf({ condoResidenceAttributes }: User) {
    return condoResidenceAttributes.find(({ residence }) => sameId(residence, this.residence()))?.userLabel;
  }

  protected showResidentOptions(person: User) {
    return this.dialogs.showActions([
      { text: 'Definir como proprietário', icon: keyOutline, callback: () => this.setVoter(person) },
      {
        text: `Excluir ${this.changes.resident}`,
        icon: trashOutline,
        destructive: true,
        callback: () => this.confirmRemoveResident(person),
      },
    ]);
  }

  protected showVoterOptions(voter: User) {
    return this.dialogs.showActions([
      { text: 'Alterar proprietário', icon: swapHorizontal, callback: () => this.addVoter() },
      {
        text: 'Excluir proprietário',
        icon: trashOutline,
        destructive: true,
        callback: () => this.confirmRemoveVoter(voter),
      },
    ]);
  }

  protected async addResident() {
    const { users, requesters, voter } = this.residence();
    const person = await this.pick([...users, ...requesters, voter]);
    if (!person) return;
    await this.changes.run({
      loading: 'Adicionando...',
      unit: this.residence(),
      outcome: joined(person),
      send: () => this.residences.addUserToResidence(...this.path, person._id),
      fetch: this.fetch,
      ...saying(`adicionar o ${this.changes.resident}`),
    });
  }

  /** The first who is let into a unit without an owner becomes its owner. */
  protected confirmAddResident(person: User) {
    const unit = this.residence();
    const { approveUserOnResidence, changeResidenceVoter } = this.residences;
    const { failure } = saying('confirmar a solicitação');
    const ownWords = (otherwise: string) => (error: ApiError) => error.message || otherwise;
    return this.changes.accept(unit, person, {
      outcome: unit.voter ? joined(person) : owned(person),
      send: () => (unit.voter ? approveUserOnResidence : changeResidenceVoter)(...this.path, person._id),
      successToast: {
        message: `${this.here.label('resident', { capital: true })} adicionado com sucesso.`,
        duration: 3000,
      },
      failure: unit.voter ? failure : ownWords(failure),
      missed: ownWords(this.changes.missed),
    });
  }

  protected confirmRemoveResident(person: User) {
    const words = saying(`remover o ${this.changes.resident}`);
    return this.changes.remove(this.residence(), person, {
      verb: 'excluir',
      loading: 'Excluindo...',
      ...words,
    });
  }

  protected async addVoter() {
    const person = await this.pick([this.residence().voter]);
    if (person) await this.setVoter(person);
  }

  private setVoter(person: User) {
    return this.changes.run({
      loading: 'Adicionando...',
      unit: this.residence(),
      outcome: owned(person),
      send: () => this.residences.changeResidenceVoter(...this.path, person._id),
      fetch: this.fetch,
      failure: saying(this.residence().voter ? 'alterar o proprietário' : 'adicionar um proprietário')
        .failure,
    });
  }

  private confirmRemoveVoter({ fullName }: User) {
    const unit = this.changes.nameOf(this.residence());
    return this.changes.run({
      confirm: warning(
        'Remover proprietário',
        `Você realmente deseja remover o proprietário ${fullName} da(o) ${unit}?`,
      ),
      loading: 'Removendo proprietário...',
      unit: this.residence(),
      outcome: owned(null),
      send: () => this.residences.removeVoterFromResidence(...this.path),
      fetch: this.fetch,
      ...saying('remover o proprietário'),
    });
  }

  private async pick(hidden: readonly (User | null)[]) {
    const usersToHide = hidden.map(idOf).filter(Boolean);
    const person = await this.pages.openModal('ModalResidentPicker', { usersToHide });
    return person instanceof User ? person : undefined;
  }
}

/** The same words whether the change failed or the fetch after it. */
function saying(deed: string) {
  const failure = `Não foi possível ${deed}. Tente novamente!`;
  return { failure, missed: failure };
}
