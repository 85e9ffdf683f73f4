import { inject } from '@angular/core';
import type { ApiError } from '../../models/api-error';
import { without } from '../../models/read';
import type { Residence } from '../../models/residence';
import type { User } from '../../models/user';
import { type Action, Actions } from '../../navigation/actions';
import type { ConfirmOptions } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { withTimeout } from '../../services/http/timeout';
import { ResidenceService } from '../../services/residence.service';

type Words = string | ((error: ApiError) => string);

interface Change {
  readonly confirm?: ConfirmOptions;
  readonly loading: string;
  readonly send: () => Promise<unknown>;
  /** What it makes of the unit's people, shown even if the fetch fails. */
  readonly unit?: Residence;
  readonly outcome?: Outcome;
  /** Fetches what the change has altered, under the same cover. */
  readonly fetch?: () => Promise<void> | void;
  readonly successToast?: Action<unknown>['successToast'];
  readonly title?: string;
  /** Said when the change was refused. */
  readonly failure: Words;
  /** Said when it worked and only the fetch failed. */
  readonly missed?: Words;
}

type Outcome = (before: Residence) => Partial<Residence>;

interface Settings {
  readonly show: (unit: Residence, outcome: Outcome) => void;
  /** Fetches the people of a unit again, and shows them. */
  readonly refetch: (unit: Residence) => Promise<void>;
  /** Where failures are told. */
  readonly failures: 'alert' | 'toast';
}

/** Changes to who owns a unit, who lives there and who waits to be let in. Create it as a field. */
export class UnitChanges {
  private readonly here = inject(Here);
  private readonly residences = inject(ResidenceService);
  private readonly actions = inject(Actions);

  constructor(private readonly settings: Settings) {}

  get resident() {
    return this.here.label('resident');
  }

  get unit() {
    return this.here.label('residence');
  }

  /** What is usually said when only the fetch failed. */
  get missed() {
    return `Não foi possível atualizar os dados da(o) ${this.unit}.`;
  }

  /** "unidade 502B" */
  nameOf({ identification }: Residence): string {
    return `${this.unit} ${identification}`;
  }

  /** Sends the change, then fetches what it has altered; each has its own time. True when both worked. */
  async run({
    send,
    unit,
    outcome,
    fetch,
    title = 'Falha de comunicação',
    failure,
    missed,
    ...change
  }: Change) {
    const inAlert = this.settings.failures === 'alert';
    let words = failure;
    const done = await this.actions.run({
      ...change,
      timeoutMs: 30_000,
      ignoreServiceMessage: inAlert,
      send: async () => {
        await withTimeout(send);
        if (unit && outcome) this.settings.show(unit, outcome);
        words = missed ?? this.missed;
        await withTimeout(async () => fetch?.());
      },
      failure: error => {
        const message = typeof words === 'string' ? words : words(error);
        return inAlert ? { title, message, button: 'OK' } : { toast: message };
      },
    });
    return !!done;
  }

  /** Lets in somebody who asked to join. */
  accept(unit: Residence, person: User, change: Omit<Change, 'loading'>) {
    const who = `${this.resident} ${person.fullName}`;
    return this.run({
      confirm: {
        title: 'Confirmação',
        message: `Você realmente deseja adicionar o ${who} na(o) ${this.nameOf(unit)}?`,
      },
      loading: 'Adicionando...',
      unit,
      outcome: joined(person),
      fetch: () => this.settings.refetch(unit),
      ...change,
    });
  }

  /** Takes out a resident, or refuses somebody who asked to join. */
  remove(
    unit: Residence,
    person: User,
    { verb, ...change }: Omit<Change, 'send'> & { readonly verb: string },
  ) {
    const who = `${this.resident} ${person.fullName}`;
    return this.run({
      confirm: warning(
        `Remover ${this.resident}`,
        `Você realmente deseja ${verb} o ${who} da(o) ${this.nameOf(unit)}?`,
      ),
      send: () => this.residences.removeUserFromResidence(this.here.condoId, unit._id, person._id),
      unit,
      outcome: left(person),
      fetch: () => this.settings.refetch(unit),
      ...change,
    });
  }
}

export const joined =
  (person: User): Outcome =>
  ({ requesters, users }) => ({
    requesters: without(requesters, person),
    users: [...without(users, person), person],
  });

const left =
  (person: User): Outcome =>
  ({ requesters, users }) => ({ requesters: without(requesters, person), users: without(users, person) });

export const owned =
  (voter: User | null): Outcome =>
  ({ requesters }) => ({ voter, requesters: without(requesters, voter) });

/** The question before somebody or something is taken out of a unit. */
export function warning(title: string, message: string): ConfirmOptions {
  return { title, subtitle: 'Cuidado', message, destructive: true };
}
