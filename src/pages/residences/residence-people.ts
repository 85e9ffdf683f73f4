import { Component, computed, inject, input, model } from '@angular/core';
import { keyOutline, peopleOutline, swapHorizontal, trashOutline } from 'ionicons/icons';
import { CustomLabelPipe } from '../../components/text/pipes';
import {
  removalConfirmation,
  UnitChanges,
  withOwner,
  withResident,
} from '../../components/units/unit-changes';
import { UnitPerson } from '../../components/units/unit-person';
import { UnitRequests } from '../../components/units/unit-requests';
import { UnitSection } from '../../components/units/unit-section';
import { idOf, sameId, withChanges } from '../../models/read';
import type { Residence } from '../../models/residence';
import { User } from '../../models/user';
import { Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { PageNavigator } from '../../navigation/page-navigator';
import { ResidenceService } from '../../services/residence.service';

/** The people of a unit as the administration sees them: those who ask to join, the owner and the residents. */
@Component({
  selector: 'residence-people',
  templateUrl: './residence-people.html',
  imports: [CustomLabelPipe, UnitPerson, UnitRequests, UnitSection],
  host: { class: 'parts' },
})
export class ResidencePeople {
  readonly residence = model.required<Residence>();
  /** Fetches the unit's people again after a change, and shows them. */
  readonly refetch = input.required<() => Promise<void>>();

  private readonly here = inject(Here);
  private readonly residences = inject(ResidenceService);
  private readonly pages = inject(PageNavigator);
  private readonly dialogs = inject(Dialogs);
  private readonly changes = new UnitChanges({
    show: (_, outcome) => this.residence.update(unit => withChanges(unit, outcome(unit))),
    refetch: () => this.refetch()(),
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

  /** What the person is called in this unit, such as "Inquilino". */
  protected userLabelOf({ condoResidenceAttributes }: User) {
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
    const person = await this.pickPerson([...users, ...requesters, voter]);
    if (!person) return;
    await this.changes.run({
      loading: 'Adicionando...',
      unit: this.residence(),
      outcome: withResident(person),
      send: () => this.residences.addUserToResidence(...this.path, person._id),
      fetch: this.refetch(),
      ...failureMessages(`adicionar o ${this.changes.resident}`),
    });
  }

  /** Accepts a request. In a unit without an owner, the person becomes the owner instead of a resident. */
  protected confirmAddResident(person: User) {
    const failure = 'Não foi possível confirmar a solicitação. Tente novamente!';
    let isOwner = false;
    return this.changes.accept(this.residence(), person, {
      send: async step => {
        // Somebody else may have accepted an owner since the page was loaded.
        const { voter } = await this.residences.getResidenceById(...this.path, { $select: 'voter' });
        isOwner = !voter;
        const { changeResidenceVoter, approveUserOnResidence } = this.residences;
        await step(() => (isOwner ? changeResidenceVoter : approveUserOnResidence)(...this.path, person._id));
      },
      outcome: unit => (isOwner ? withOwner(person) : withResident(person))(unit),
      failure: error => (isOwner && error.message) || failure,
      successToast: {
        message: `${this.here.label('resident', { capital: true })} adicionado com sucesso.`,
        duration: 3000,
      },
      fetchFailure: error => error.message || this.changes.defaultFetchFailure,
    });
  }

  protected confirmRemoveResident(person: User) {
    return this.changes.remove(this.residence(), person, {
      verb: 'excluir',
      loading: 'Excluindo...',
      ...failureMessages(`remover o ${this.changes.resident}`),
    });
  }

  protected async addVoter() {
    const person = await this.pickPerson([this.residence().voter]);
    if (person) await this.setVoter(person);
  }

  private setVoter(person: User) {
    const { failure } = failureMessages(
      this.residence().voter ? 'alterar o proprietário' : 'adicionar um proprietário',
    );
    return this.changes.run({
      loading: 'Adicionando...',
      unit: this.residence(),
      outcome: withOwner(person),
      send: () => this.residences.changeResidenceVoter(...this.path, person._id),
      fetch: this.refetch(),
      failure,
    });
  }

  private confirmRemoveVoter({ fullName }: User) {
    const unit = this.changes.nameOf(this.residence());
    return this.changes.run({
      confirm: removalConfirmation(
        'Remover proprietário',
        `Você realmente deseja remover o proprietário ${fullName} da(o) ${unit}?`,
      ),
      loading: 'Removendo proprietário...',
      timeoutMs: 30_000,
      unit: this.residence(),
      outcome: withOwner(null),
      send: () => this.residences.removeVoterFromResidence(...this.path),
      fetch: this.refetch(),
      ...failureMessages('remover o proprietário'),
    });
  }

  private async pickPerson(hidden: readonly (User | null)[]) {
    const usersToHide = hidden.map(idOf).filter(Boolean);
    const person = await this.pages.openModal('ModalResidentPicker', { usersToHide });
    return person instanceof User ? person : undefined;
  }
}

/** The same message, whether the change itself failed or only the fetch after it. */
function failureMessages(attempt: string) {
  const failure = `Não foi possível ${attempt}. Tente novamente!`;
  return { failure, fetchFailure: failure };
}
