import { inject, Injectable } from '@angular/core';
import { fullName } from '../../../models/person-name';
import type { Residence } from '../../../models/residence';
import type { User } from '../../../models/user';
import { type Action, Actions } from '../../../navigation/actions';
import type { Question } from '../../../navigation/dialogs';
import { limited } from '../../../services/http/limit';
import { ResidenceService } from '../../../services/residence.service';
import { OwnUnits } from './own-units';

interface Change {
  readonly ask?: Question;
  readonly cover: string;
  readonly send: () => Promise<unknown>;
  /** Fetches what the change has altered, under the same cover. */
  readonly fetch?: () => Promise<void> | void;
  readonly tell?: Action<unknown>['tell'];
  readonly title?: string;
  /** Said when the change was refused. */
  readonly failure: string;
  /** Said when it worked and only the fetch failed. */
  readonly missed?: string;
}

/** Changes to who owns a unit, who lives there and who waits to be let in. */
@Injectable()
export class UnitChanges {
  private readonly units = inject(OwnUnits);
  private readonly residences = inject(ResidenceService);
  private readonly actions = inject(Actions);

  readonly resident = this.units.condo.label('resident');
  readonly unit = this.units.condo.label('residence');

  /** "unidade 502B" */
  nameOf({ identification }: Residence): string {
    return `${this.unit} ${identification}`;
  }

  /** Sends the change, then fetches what it has altered; each has its own time. True when both worked. */
  async run({ send, fetch, title = 'Falha de comunicação', failure, missed, ...change }: Change) {
    let message = failure;
    const done = await this.actions.run({
      ...change,
      limit: 30_000,
      plain: 'always',
      send: async () => {
        await limited(send);
        message = missed ?? `Não foi possível atualizar os dados da(o) ${this.unit}.`;
        await limited(async () => fetch?.());
      },
      failure: () => ({ title, message, button: 'OK' }),
    });
    return !!done;
  }

  /** Takes out a resident, or refuses somebody who asked to join. */
  async confirmRemoveResident(unit: Residence, person: User) {
    const who = `${this.resident} ${fullName(person)}`;
    await this.run({
      ask: {
        destructive: true,
        title: `Remover ${this.resident}`,
        subtitle: 'Cuidado',
        message: `Você realmente deseja remover o ${who} da(o) ${this.nameOf(unit)}?`,
      },
      cover: 'Removendo...',
      send: () => this.residences.removeUserFromResidence(this.units.condo._id, unit._id, person._id),
      fetch: () => this.units.updateResidence(unit),
      failure: `Não foi possível remover este ${this.resident}, tente novamente.`,
    });
  }
}
