/*
 * Edits a quota that is stored as a count, a length of time and a flag, but shown with the time in
 * months; quotaOf and paramsOf convert between the two shapes. The form starts from the session's
 * values and takes over the stored ones when they arrive. Saving hands the form's values and the
 * opened ones to Changes, merges the changes it gets back into a fresh read of the record, and
 * puts the result into the session.
 */
import { Component, inject, linkedSignal, signal } from '@angular/core';
import { form } from '@angular/forms/signals';
import { must } from '../../components/forms/must';
import { Loaded } from '../../components/lists/loaded';
import { formPage } from '../../components/page-imports';
import { Changes } from '../../models/changes';
import type { Condo } from '../../models/condo';
import { Actions } from '../../navigation/actions';
import { Here } from '../../navigation/here';
import { thisPage } from '../../navigation/this-page';
import { CondoService } from '../../services/condo.service';
import { DAY } from '../../util/days';

/** The average: the calendar repeats after 146,097 days, which are 4800 months. */
const DAYS_IN_MONTH = 146_097 / 4800;

/** The condominium's quota: how many bookings a unit may have at the same time, in all areas that follow the quota. */
@Component({
  selector: 'condo-reservation-config-page',
  imports: [formPage],
  template: `
    <form-frame heading="Configurações" [form]="quota" (send)="save()">
      <number-field
        label="Número máximo de reservas simultâneas"
        placeholder="Ex: 3"
        [maxlength]="4"
        [field]="quota.bookings"
      />
      <number-field
        label="Período das reservas simultâneas (em meses)"
        placeholder="Número de meses"
        [maxlength]="4"
        [field]="quota.months"
      />
      <switch-field label="Período de reservas simultâneas é fixo?" [field]="quota.isFixed" />
    </form-frame>
  `,
})
export class CondoReservationConfigModalPage {
  private readonly here = inject(Here);
  private readonly condos = inject(CondoService);
  private readonly actions = inject(Actions);
  private readonly changes = new Changes();
  readonly page = thisPage();

  /**
   * The values the form was last filled with. They feed the form and are also the base that save()
   * compares with, so both must come from this one signal.
   */
  private readonly opened = signal(quotaOf(this.here.condo().reservationParams));
  protected readonly quota = form(
    linkedSignal(() => this.opened()),
    path => {
      must(path.bookings, bookings => (bookings ?? 0) >= 1, 'Obrigatório ser maior ou igual a 1 (um).');
      must(
        path.months,
        months => !!months && months >= 1 && months <= 12,
        'O valor deve ser maior ou igual a 1 e menor ou igual a 12.',
      );
    },
  );

  constructor() {
    // The quota in the session may be as old as the log-in. The form shows the stored one, unless the user is typing already.
    const arrived = (params: Condo['reservationParams']) => {
      // Setting the signal recomputes the linked one and so replaces everything in the form.
      if (!this.quota().dirty()) this.opened.set(quotaOf(params));
    };
    new Loaded({ load: () => this.read(), arrived }).start();
  }

  protected async save() {
    const params = paramsOf(this.quota().value());
    const saved = await this.actions.run({
      loading: true,
      // The opened values pass through the same rounding as the form's, so an untouched period is
      // equal on both sides: 90 stored days show as 3 months, and 3 months give 91 days twice.
      send: step =>
        this.changes.save(params, paramsOf(this.opened()), async changes => {
          // The service replaces the whole record.
          const stored = await this.read();
          // Later spreads win: defaults fill what the stored record lacks, the stored values stay
          // exact (90 days don't become 91), and the changes go on top.
          const reservationParams = { ...paramsOf(quotaOf(stored)), ...stored, ...changes };
          await step(() => this.condos.updateCondo(this.here.condoId, { reservationParams }));
          return reservationParams;
        }),
      successToast: { message: 'Dados atualizados com sucesso', duration: 2500 },
      failure: { title: 'Ops...', message: 'Não foi possível atualizar os parâmetros, tente novamente' },
    });
    if (!saved) return;
    if (saved.result) this.here.store({ reservationParams: saved.result });
    await this.page.close();
  }

  private async read() {
    const query = { $select: 'reservationParams' };
    return (await this.condos.getCondoById(this.here.condoId, query)).reservationParams;
  }
}

interface Quota {
  readonly bookings: number | null;
  readonly months: number | null;
  readonly isFixed: boolean;
}

/**
 * A missing period gives 0 months and a missing count gives null; the form's rules reject both.
 */
function quotaOf(params: Condo['reservationParams']): Quota {
  return {
    bookings: params.numberOfSimultaneousReservations ?? null,
    months: Math.round((params.timeOfSimultaneousReservations ?? 0) / DAY / DAYS_IN_MONTH),
    isFixed: !!params.simultaneousReservationsPeriodIsFixed,
  };
}

/**
 * Rounds to whole days, from which quotaOf gets the same 1 to 12 months back: 12 × 30.436875 =
 * 365.24 gives 365 days, and 365 / 30.436875 = 11.99 gives 12.
 */
function paramsOf({ bookings, months, isFixed }: Quota): Condo['reservationParams'] {
  return {
    numberOfSimultaneousReservations: Number(bookings),
    timeOfSimultaneousReservations: Math.round(Number(months) * DAYS_IN_MONTH) * DAY,
    simultaneousReservationsPeriodIsFixed: isFixed,
  };
}
