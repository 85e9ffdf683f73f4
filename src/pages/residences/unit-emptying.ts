/*
 * Empties a unit after a confirmation: the household is loaded afresh, a removal starts for each
 * person, the owner, each record and each document, and the number of requests becomes the result.
 * Each removal takes its item out of the page's state once its own request has succeeded, so after
 * a partial failure the residence signal and the household lists still hold what is left. The load
 * has to come before the removals, because they are built from the household's lists.
 */
import { inject, WritableSignal } from '@angular/core';
import type { Household } from '../../components/household/household';
import type { HouseholdRecords } from '../../components/household/household-records';
import { removalConfirmation } from '../../components/units/unit-changes';
import { ApiError } from '../../models/api-error';
import type { File } from '../../models/file';
import { idOf, withChanges, without } from '../../models/read';
import type { Residence } from '../../models/residence';
import { Actions } from '../../navigation/actions';
import { Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { type Step, withTimeout } from '../../services/http/timeout';
import { ResidenceService } from '../../services/residence.service';
import { capitalizeFirstLetter } from '../../util/words';

/**
 * Removes all people, household records and documents of a unit, with one request for each. Create it as a field of the
 * unit's page.
 */
export class UnitEmptying {
  private readonly here = inject(Here);
  private readonly residences = inject(ResidenceService);
  private readonly actions = inject(Actions);
  private readonly dialogs = inject(Dialogs);

  constructor(
    private readonly residence: WritableSignal<Residence>,
    private readonly household: Household,
  ) {}

  async run() {
    const unit = this.here.label('residence');
    const name = `${unit} ${this.residence().identification}`;
    const residents = this.here.label('resident', { plural: true });
    const dependents = this.here.label('dependent', { plural: true });
    const emptied = await this.actions.run({
      confirm: removalConfirmation(
        `Esvaziar ${unit}`,
        `Esta ação removerá o proprietário, todos ${residents}, veículos, ${dependents}, pets e documentos da(o) ${unit}. Deseja realmente esvaziar a(o) ${name}?`,
      ),
      loading: 'Excluindo...',
      timeoutMs: 30_000,
      send: step => this.removeAll(step),
      failure: { toast: `Não foi possível esvaziar a(o) ${unit}. Tente novamente!` },
    });
    // The result comes wrapped in an object, so a count of 0 passes this check and reaches the
    // next one, which says that there was nothing to remove.
    if (!emptied) return;
    const removedCount = emptied.result;
    if (!removedCount) {
      return this.dialogs.toast(`Não existem dados a serem removidos da(o) ${unit}`, { duration: 2500 });
    }
    // Not awaited, so the reload below starts without waiting for the toast.
    void this.dialogs.toast(`${capitalizeFirstLetter(name)} esvaziada(o) com sucesso!`, {
      duration: 2500,
      color: 'success',
    });
    await this.household.load();
  }

  /** Returns how many people and records were removed. */
  private async removeAll(step: Step): Promise<number> {
    // The page may lack something: its last load can have failed, or somebody else may have added something since.
    await this.household.load();
    // Stops before the first removal. After a failed load the lists could lack vehicles,
    // dependents or pets, and the unit would be reported as emptied although some remain.
    if (!this.household.status.isSuccess()) throw new ApiError('The unit could not be read', {});
    return step(async () => {
      const requests = this.sendRemovals();
      // One failure doesn't stop the others. All have to end before it is reported, so that the page shows what is left.
      await Promise.allSettled(requests);
      // Everything has settled by now, so this adds no real wait. It rejects with the first
      // failure in list order, so the count below is returned only when all removals have
      // succeeded.
      await Promise.all(requests);
      return requests.length;
    });
  }

  /**
   * The requests start as soon as this is called, not when the promises are awaited, so they run
   * side by side.
   */
  private sendRemovals(): Promise<void>[] {
    const { vehicles, dependents, pets } = this.household;
    const { removeVehicle, removeDependent, removePet } = this.residences;
    const { requesters, users, voter, documents } = this.residence();
    // Somebody in both lists gets one request: requesters [a] and users [a, b] give two people.
    // The owner is counted apart, even if they are also a user.
    const people = new Set([...requesters, ...users].map(idOf));
    return [
      ...[...people].map(person => this.removePerson(person)),
      ...(voter ? [this.removeOwner()] : []),
      ...this.removeRecords(vehicles, removeVehicle),
      ...this.removeRecords(dependents, removeDependent),
      ...this.removeRecords(pets, removePet),
      ...documents.map(document => this.removeDocument(document)),
    ];
  }

  private async removePerson(person: string) {
    await withTimeout(() => this.residences.removeUserFromResidence(...this.path, person));
    // Updates from the current value, because other removals may finish while this request runs.
    // Writing back a unit that was read earlier would restore what they have taken out.
    this.residence.update(unit =>
      withChanges(unit, {
        requesters: without(unit.requesters, person),
        users: without(unit.users, person),
      }),
    );
  }

  private async removeOwner() {
    await withTimeout(() => this.residences.removeVoterFromResidence(...this.path));
    this.residence.update(unit => withChanges(unit, { voter: null }));
  }

  private async removeDocument(document: File) {
    await this.residences.removeDocument(...this.path, document._id);
    this.residence.update(unit => withChanges(unit, { documents: without(unit.documents, document) }));
  }

  private removeRecords<T extends { readonly _id: string }>(
    records: HouseholdRecords<T>,
    remove: (condo: string, unit: string, id: string) => Promise<unknown>,
  ) {
    return records.items().map(async record => {
      await remove(...this.path, record._id);
      records.remove(record);
    });
  }

  /**
   * The tuple type lets callers spread this as the first two arguments; a plain array would not
   * compile there.
   */
  private get path() {
    return [this.here.condoId, this.residence()._id] as const;
  }
}
