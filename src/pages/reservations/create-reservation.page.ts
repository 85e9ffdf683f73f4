import { Component, computed, inject, input, signal } from '@angular/core';
import { form } from '@angular/forms/signals';
import { homeOutline } from 'ionicons/icons';
import { Loaded } from '../../components/lists/loaded';
import { formPage } from '../../components/page-imports';
import { UnitPicker } from '../../components/units/unit-picker';
import { ReservationPeriod } from '../../models/reservation-local';
import { Residence } from '../../models/residence';
import { Actions } from '../../navigation/actions';
import { Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { thisPage } from '../../navigation/this-page';
import { dayjs, formatDate } from '../../util/dates';
import { Availability } from './availability';
import { LotmiraCalendarComponent } from './calendar/lotmira-calendar';
import { CalendarDay } from './calendar/month';
import { AREAS_LOAD_ERROR, ReservationService } from './reservation.service';

/** Books an area: the user chooses day, period and unit, and accepts the terms. Gives the opener `true` once booked. */
@Component({
  selector: 'create-reservation-page',
  templateUrl: './create-reservation.page.html',
  imports: [formPage, LotmiraCalendarComponent],
})
export class CreateReservationPage {
  /** The area's identifier. */
  readonly local = input.required<string>();

  private readonly here = inject(Here);
  private readonly reservations = inject(ReservationService);
  private readonly actions = inject(Actions);
  private readonly dialogs = inject(Dialogs);
  private readonly units = new UnitPicker();
  readonly page = thisPage<true>();

  protected readonly icons = { homeOutline };
  protected readonly loadError = AREAS_LOAD_ERROR;
  protected readonly formatDate = formatDate;
  protected readonly loaded = new Loaded({ timeoutMs: Infinity, load: () => this.load() });
  protected readonly day = signal<Date | undefined>(undefined);
  protected readonly period = signal<ReservationPeriod | undefined>(undefined);
  protected readonly ownUnits = computed(() => {
    const user = this.here.user();
    return (user.isUser() ? user.getResidences() : []).map(value => ({ value, text: value.identification }));
  });
  protected readonly booksForOthers = computed(() => this.here.user().keepsGate());
  protected readonly booking = form(
    signal({ unit: (this.ownUnits()[0]?.value ?? null) as Residence | null, observation: '', agreed: false }),
  );

  protected readonly pickUnit = () => this.units.one();
  protected readonly periodText = ({ startHour, endHour }: ReservationPeriod) => `${startHour} às ${endHour}`;
  /** "2 dias" */
  protected readonly durationText = (milliseconds: number) => dayjs(milliseconds).from(0, true);

  /** Disables the days without a free period, and colours those that have periods. */
  protected markDays(days: CalendarDay[], availability: Availability) {
    for (const day of days) {
      if (day.disabled) continue;
      day.disabled = !availability.freePeriodsOn(day.date).length;
      // A day of the previous or next month only leads to that month: it gets no colour.
      if (day.isThisMonth && availability.periodsOn(day.date).length)
        day.cssClass += day.disabled ? ' reserved' : ' available';
    }
  }

  /** Without a day, the user chooses another one. The only free period of a day is chosen at once. */
  protected chooseDay(day?: Date) {
    const freePeriods = day && this.loaded.value()?.freePeriodsOn(day);
    this.day.set(day);
    this.period.set(freePeriods?.length === 1 ? freePeriods[0] : undefined);
  }

  protected async book() {
    const day = this.day();
    const period = this.period();
    const { unit, observation, agreed } = this.booking().value();
    if (!day) return this.dialogs.toast('Selecione uma data', { duration: 2500 });
    if (!period) return this.dialogs.toast('Selecione um período', { duration: 2500 });
    if (!unit) return this.dialogs.toast('Selecione a residência que irá locar', { duration: 2500 });
    if (!agreed) {
      const message = 'Você tem de concordar com os termos de locação.';
      return this.dialogs.alert({ title: 'Leia os termos de locação', message });
    }
    const booked = await this.actions.run({
      loading: 'Reservando...',
      send: () =>
        this.reservations.createReservation(this.here.condoId, {
          date: day.toISOString(),
          period: period._id,
          reservationLocal: this.local(),
          observation: this.booking.observation().dirty() ? observation : undefined,
          residence: unit._id,
        }),
      successToast: { message: 'Reserva solicitada com sucesso', duration: 2500 },
      failure: ({ type }) => {
        // The service gives no known reason when somebody else has booked the period meanwhile: show what is free now.
        if (type === 'UNKNOW_ERROR') void this.loaded.load();
        return {
          title: 'Problema ao submeter',
          message: 'Não foi possível reservar este local.\nTente novamente.',
        };
      },
    });
    if (booked) await this.page.close(true);
  }

  private async load() {
    const [area, { items }] = await Promise.all([
      this.reservations.getWholeLocal(this.here.condoId, this.local()),
      this.reservations.getReservations(this.here.condoId, {
        reservationLocal: this.local(),
        status: { $in: ['APPROVED', 'PENDING', 'DONE'] },
        startDate: { $gte: dayjs().startOf('day').toDate() },
        $sort: '-createdAt',
      }),
    ]);
    return new Availability(area, items);
  }
}
