import { inject, Signal } from '@angular/core';
import type { Household } from '../../components/household/household';
import type { HouseholdRecords } from '../../components/household/household-records';
import { warning } from '../../components/units/unit-changes';
import { ApiError } from '../../models/api-error';
import { idOf, without } from '../../models/read';
import type { Residence } from '../../models/residence';
import { Actions } from '../../navigation/actions';
import { Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { withTimeout } from '../../services/http/timeout';
import { ResidenceService } from '../../services/residence.service';
import { capitalizeFirstLetter } from '../../util/words';

type Remove = (condo: string, unit: string, id: string) => Promise<unknown>;

/** Takes everybody and everything out of a unit, one request for each. Create it as a field of the page. */
export class UnitEmptying {
  private readonly here = inject(Here);
  private readonly residences = inject(ResidenceService);
  private readonly actions = inject(Actions);
  private readonly dialogs = inject(Dialogs);

  constructor(
    private readonly residence: Signal<Residence>,
    private readonly household: Household,
  ) {}

  async run() {
    const unit = this.here.label('residence');
    const name = `${unit} ${this.residence().identification}`;
    const [residents, dependents] = (['resident', 'dependent'] as const).map(key =>
      this.here.label(key, { plural: true }),
    );
    const removed = await this.actions.run({
      confirm: warning(
        `Esvaziar ${unit}`,
        `Esta ação removerá o proprietário, todos ${residents}, veículos, ${dependents}, pets e documentos da(o) ${unit}. Deseja realmente esvaziar a(o) ${name}?`,
      ),
      loading: 'Excluindo...',
      timeoutMs: 30_000,
      send: () => this.removeAll(),
      failure: { toast: `Não foi possível esvaziar a(o) ${unit}. Tente novamente!` },
    });
    if (!removed) return;
    if (!removed.result)
      return this.dialogs.toast(`Não existem dados a serem removidos da(o) ${unit}`, { duration: 2500 });
    void this.dialogs.toast(`${capitalizeFirstLetter(name)} esvaziada(o) com sucesso!`, {
      duration: 2500,
      color: 'success',
    });
    await this.household.load();
  }

  /** Goes by what the unit holds now, not by what the page has shown. Answers how much there was. */
  private async removeAll() {
    await this.household.load();
    if (!this.household.status.isSuccess()) throw new ApiError('The unit could not be read', {});
    const removals = this.removals();
    // Each has ended, and the page shows what is left, before a failure is told.
    await Promise.allSettled(removals);
    return (await Promise.all(removals)).length;
  }

  private removals() {
    const { residences, household } = this;
    const { _id, requesters, users, voter, documents } = this.residence();
    const send = (remove: Remove, record: unknown) =>
      withTimeout(() => remove(this.here.condoId, _id, idOf(record)));
    const ofUnit = async (remove: Remove, record: unknown, left: (unit: Residence) => Partial<Residence>) => {
      await send(remove, record);
      household.keeper.change(_id, left);
    };
    const ofList = <T extends { readonly _id: string }>(remove: Remove, list: HouseholdRecords<T>) =>
      list.items().map(record => send(remove, record).then(() => list.drop(record)));
    const people = new Set([...requesters, ...users].map(idOf));
    return [
      ...[...people].map(person =>
        ofUnit(residences.removeUserFromResidence, person, unit => ({
          requesters: without(unit.requesters, person),
          users: without(unit.users, person),
        })),
      ),
      ...(voter ? [ofUnit(residences.removeVoterFromResidence, voter, () => ({ voter: null }))] : []),
      ...ofList(residences.removeVehicle, household.vehicles),
      ...ofList(residences.removeDependent, household.dependents),
      ...ofList(residences.removePet, household.pets),
      ...documents.map(file =>
        ofUnit(residences.removeDocument, file, unit => ({ documents: without(unit.documents, file) })),
      ),
    ];
  }
}
