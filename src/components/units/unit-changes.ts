import { inject } from '@angular/core';
import type { ApiError } from '../../models/api-error';
import { without } from '../../models/read';
import type { Residence } from '../../models/residence';
import type { User } from '../../models/user';
import { type Action, Actions } from '../../navigation/actions';
import type { ConfirmOptions } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { ResidenceService } from '../../services/residence.service';
import type { Step } from '../../services/http/timeout';

type FailureMessage = string | ((error: ApiError) => string);

/** How a change alters the people of a unit. */
type Outcome = (unit: Residence) => Partial<Residence>;

interface Change {
  readonly confirm?: ConfirmOptions;
  readonly loading: string;
  /** For each request; 10 seconds by default. */
  readonly timeoutMs?: number;
  readonly send: (step: Step) => Promise<unknown>;
  /** The page shows the `outcome` in this unit as soon as `send` has succeeded, even if `fetch` fails. */
  readonly unit?: Residence;
  readonly outcome?: Outcome;
  /** Fetches what has changed, under the same loading overlay. */
  readonly fetch?: () => Promise<void> | void;
  readonly successToast?: Action<unknown>['successToast'];
  /** Title of the failure alert. */
  readonly title?: string;
  /** Shown when `send` fails. */
  readonly failure: FailureMessage;
  /** Shown when `send` has succeeded and only `fetch` fails. */
  readonly fetchFailure?: FailureMessage;
}

interface Settings {
  /** Changes the people of a unit on the page. */
  readonly show: (unit: Residence, outcome: Outcome) => void;
  /** Fetches the people of a unit again and shows them. */
  readonly refetch: (unit: Residence) => Promise<void>;
  /** How failures are shown. */
  readonly failures: 'alert' | 'toast';
}

/**
 * Changes the people of a unit: its owner, its residents and those who ask to join. Create it as a field of the page.
 */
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

  /** The usual message when only `fetch` has failed. */
  get defaultFetchFailure() {
    return `Não foi possível atualizar os dados da(o) ${this.unit}.`;
  }

  /** "unidade 502B" */
  nameOf({ identification }: Residence): string {
    return `${this.unit} ${identification}`;
  }

  /** Sends the change, then fetches what has changed. True if both succeeded. */
  async run({
    send,
    unit,
    outcome,
    fetch,
    title = 'Falha de comunicação',
    failure,
    fetchFailure = this.defaultFetchFailure,
    ...change
  }: Change) {
    const inAlert = this.settings.failures === 'alert';
    let failureMessage = failure;
    const done = await this.actions.run({
      ...change,
      ignoreServiceMessage: inAlert,
      send: async step => {
        await send(step);
        if (unit && outcome) this.settings.show(unit, outcome);
        failureMessage = fetchFailure;
        if (fetch) await step(async () => fetch());
      },
      failure: error => {
        const message = typeof failureMessage === 'string' ? failureMessage : failureMessage(error);
        return inAlert ? { title, message, button: 'OK' } : { toast: message };
      },
    });
    return !!done;
  }

  /** Accepts a person's request to join a unit. */
  accept(unit: Residence, person: User, change: Omit<Change, 'loading'>) {
    const who = `${this.resident} ${person.fullName}`;
    return this.run({
      confirm: {
        title: 'Confirmação',
        message: `Você realmente deseja adicionar o ${who} na(o) ${this.nameOf(unit)}?`,
      },
      loading: 'Adicionando...',
      unit,
      outcome: withResident(person),
      fetch: () => this.settings.refetch(unit),
      ...change,
    });
  }

  /** Removes a resident, or rejects a request to join. `verb` is the one in the confirmation. */
  remove(
    unit: Residence,
    person: User,
    { verb, ...change }: Omit<Change, 'send'> & { readonly verb: string },
  ) {
    const who = `${this.resident} ${person.fullName}`;
    return this.run({
      confirm: removalConfirmation(
        `Remover ${this.resident}`,
        `Você realmente deseja ${verb} o ${who} da(o) ${this.nameOf(unit)}?`,
      ),
      timeoutMs: 30_000,
      send: () => this.residences.removeUserFromResidence(this.here.condoId, unit._id, person._id),
      unit,
      outcome: left(person),
      fetch: () => this.settings.refetch(unit),
      ...change,
    });
  }
}

/** The person is now a resident. */
export const withResident =
  (person: User): Outcome =>
  ({ requesters, users }) => ({
    requesters: without(requesters, person),
    users: [...without(users, person), person],
  });

/** The person is no longer a resident, and no longer asks to join. */
const left =
  (person: User): Outcome =>
  ({ requesters, users }) => ({ requesters: without(requesters, person), users: without(users, person) });

/** The person is now the owner (`voter`); with null, the unit has none. */
export const withOwner =
  (voter: User | null): Outcome =>
  ({ requesters }) => ({ voter, requesters: without(requesters, voter) });

/** The confirmation before a person or a record is removed from a unit. */
export function removalConfirmation(title: string, message: string): ConfirmOptions {
  return { title, subtitle: 'Cuidado', message, destructive: true };
}
