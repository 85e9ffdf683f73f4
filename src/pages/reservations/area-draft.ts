import { idOf } from '../../models/read';
import {
  ReservationLocal,
  type ReservationPenalty,
  type ReservationPeriod,
} from '../../models/reservation-local';
import { dayjs } from '../../util/dates';
import { DAY } from '../../util/days';

const toDays = (milliseconds?: number) => (milliseconds === undefined ? null : milliseconds / DAY);
/** Rounded down. The small addition makes up for inexact fractions: an unchanged time would lose a millisecond. */
const toMilliseconds = (days: number | null) => Math.floor((days ?? 0) * DAY + 0.001);

export const NEW_AREA = new ReservationLocal({
  params: {
    minTimeToReserve: 0,
    maxTimeToReserve: 180 * DAY,
    maxActiveReservations: 1,
    defaulterCannotReserve: true,
    residentCanReserve: true,
    needApproval: true,
    useCondoReservationQuota: true,
  },
});

/** The values of the area's form: times in days, and the periods in a list for each day of the week. */
export function draftOf(area: ReservationLocal) {
  const { params } = area;
  return {
    name: area.name,
    description: area.description,
    value: area._id ? area.value : null,
    capacity: area.capacity,
    checklist: area.checklist,
    rules: area.rules,
    minTimeToReserve: toDays(params.minTimeToReserve),
    maxTimeToReserve: toDays(params.maxTimeToReserve),
    maxActiveReservations: params.maxActiveReservations ?? null,
    defaulterCannotReserve: !!params.defaulterCannotReserve,
    residentCanReserve: !!params.residentCanReserve,
    needApproval: !!params.needApproval,
    useCondoReservationQuota: !!params.useCondoReservationQuota,
    blockedDays: [...new Set(params.blockedDays)],
    penalties: area.penalties.map(({ time, value }) => ({ time: time / DAY, value })),
    week: [0, 1, 2, 3, 4, 5, 6].map(day =>
      area.periods.filter(({ weekDay }) => weekDay === day).map(period => ({ ...period })),
    ),
  };
}

export type AreaDraft = ReturnType<typeof draftOf>;

/** What the form and the file pickers show, with the periods of all days in a single list. */
export function valuesOf(
  { week, ...draft }: AreaDraft,
  { pictures, rulesAttachments }: Pick<ReservationLocal, 'pictures' | 'rulesAttachments'>,
) {
  return { ...draft, periods: week.flat(), pictures, rulesAttachments };
}

/** The request body that saves these values. */
export function bodyOf({ pictures, rulesAttachments, ...values }: ReturnType<typeof valuesOf>) {
  const { name, rules, description, capacity, checklist, value, periods, penalties, ...params } = values;
  /** "25/12" becomes "1225", by which the days can be sorted. */
  const sortKey = (day: string) => day.slice(3) + day.slice(0, 2);
  return {
    name,
    rules,
    description,
    capacity,
    checklist,
    value: (value ?? 0).toFixed(2),
    periods: periods.toSorted((a, b) => a.weekDay - b.weekDay),
    pictures: pictures.map(idOf),
    rulesAttachments: rulesAttachments.map(idOf),
    penalties: penalties.map(({ value, time }) => ({ value, time: toMilliseconds(time) })),
    params: {
      ...params,
      minTimeToReserve: toMilliseconds(params.minTimeToReserve),
      maxTimeToReserve: toMilliseconds(params.maxTimeToReserve),
      blockedDays: params.blockedDays.toSorted((a, b) => sortKey(a).localeCompare(sortKey(b))),
    },
  };
}

/** Existing bookings refer to the area's periods, so the user has to confirm a change of them. */
export function periodsDiffer(draft: AreaDraft, stored: ReservationLocal): boolean {
  const describe = ({ week }: AreaDraft) =>
    week.flat().map(({ _id, weekDay, startHour, endHour }) => [_id, weekDay, startHour, endHour]);
  return String(describe(draft)) !== String(describe(draftOf(stored)));
}

/** What "Adicionar" adds to a weekday: a period that follows the last one, and is as long if the day allows it. */
export function nextPeriod(weekDay: number, last?: ReservationPeriod): ReservationPeriod {
  if (!last) return { weekDay, startHour: '08:00', endHour: '22:00' };
  return { weekDay, startHour: last.endHour, endHour: nextEndHour(last) };
}

/** 22:00 at the latest, but 23:59 if the period would pass midnight. */
function nextEndHour({ startHour, endHour }: ReservationPeriod): string {
  const [start, end] = [startHour, endHour].map(hour => dayjs(`2000-01-01T${hour}`));
  const nextEnd = end.add(end.diff(start)).format('HH:mm');
  const hasPassedMidnight = nextEnd < endHour;
  if (hasPassedMidnight) return '23:59';
  return nextEnd >= '06:00' && nextEnd <= '22:00' ? nextEnd : '22:00';
}

/** Why a day, typed as "25/12", can't be blocked; nothing if it can. */
export function blockedDayProblem(
  typed: string,
  blocked: readonly string[],
  year = new Date().getFullYear(),
) {
  const day = dayjs(new Date(year, Number(typed.slice(3)) - 1, Number(typed.slice(0, 2))));
  if (day.format('DD/MM') !== typed) return 'Data inválida';
  return blocked.includes(typed) ? 'Esta data já foi inserida' : undefined;
}

/** Why a penalty can't be added; nothing if it can. */
export function penaltyProblem({ time, value }: ReservationPenalty, others: readonly ReservationPenalty[]) {
  if (!(time > 0 && value > 0)) return 'Preencha o prazo e o valor';
  return others.some(other => other.time === time) ? 'Já existe uma multa para este prazo' : undefined;
}
