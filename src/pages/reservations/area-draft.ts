import { idOf } from '../../models/read';
import {
  ReservationLocal,
  type ReservationPenalty,
  type ReservationPeriod,
} from '../../models/reservation-local';
import { dayjs } from '../../util/dates';
import { DAY } from '../../util/days';

const inDays = (time?: number) => (time === undefined ? null : time / DAY);
/** Rounded down; the small addition keeps a stored time that was shown in days from losing a millisecond. */
const inMilliseconds = (days: number | null) => Math.floor((days ?? 0) * DAY + 0.001);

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

/** An area as its editor holds it: times in days, the periods by day of the week. */
export function draftOf(area: ReservationLocal) {
  const { params } = area;
  return {
    name: area.name,
    description: area.description,
    value: area._id ? area.value : null,
    capacity: area.capacity,
    checklist: area.checklist,
    rules: area.rules,
    minTimeToReserve: inDays(params.minTimeToReserve),
    maxTimeToReserve: inDays(params.maxTimeToReserve),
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

export function bodyOf(draft: AreaDraft, files: Pick<ReservationLocal, 'pictures' | 'rulesAttachments'>) {
  const { name, rules, description, capacity, checklist, value, week, penalties, ...params } = draft;
  const dayOfYear = (day: string) => day.slice(3) + day.slice(0, 2);
  return {
    name,
    rules,
    description,
    capacity,
    checklist,
    value: (value ?? 0).toFixed(2),
    periods: week.flat(),
    pictures: files.pictures.map(idOf),
    rulesAttachments: files.rulesAttachments.map(idOf),
    penalties: penalties.map(({ value, time }) => ({ value, time: inMilliseconds(time) })),
    params: {
      ...params,
      minTimeToReserve: inMilliseconds(params.minTimeToReserve),
      maxTimeToReserve: inMilliseconds(params.maxTimeToReserve),
      blockedDays: params.blockedDays.toSorted((a, b) => dayOfYear(a).localeCompare(dayOfYear(b))),
    },
  };
}

/** Bookings name their periods, so a change of these is asked about. */
export function periodsDiffer(draft: AreaDraft, stored: ReservationLocal): boolean {
  const hours = ({ week }: AreaDraft) =>
    week.flat().map(({ _id, weekDay, startHour, endHour }) => [_id, weekDay, startHour, endHour]);
  return String(hours(draft)) !== String(hours(draftOf(stored)));
}

/** Follows the day's last period and is as long, but ends at 22:00, or at 23:59 where it would pass midnight. */
export function nextPeriod(weekDay: number, last?: ReservationPeriod): ReservationPeriod {
  if (!last) return { weekDay, startHour: '08:00', endHour: '22:00' };
  const [from, until] = [last.startHour, last.endHour].map(hour => dayjs(`2000-01-01T${hour}`));
  const end = until.add(until.diff(from)).format('HH:mm');
  const endHour = end < last.endHour ? '23:59' : end < '06:00' || end > '22:00' ? '22:00' : end;
  return { weekDay, startHour: last.endHour, endHour };
}

/** Why a typed day can't be blocked. */
export function blockedDayProblem(
  typed: string,
  blocked: readonly string[],
  year = new Date().getFullYear(),
) {
  const day = dayjs(new Date(year, Number(typed.slice(3)) - 1, Number(typed.slice(0, 2))));
  if (day.format('DD/MM') !== typed) return 'Data inválida';
  return blocked.includes(typed) ? 'Esta data já foi inserida' : undefined;
}

export function penaltyProblem({ time, value }: ReservationPenalty, others: readonly ReservationPenalty[]) {
  if (!(time > 0 && value > 0)) return 'Preencha o prazo e o valor';
  return others.some(other => other.time === time) ? 'Já existe uma multa para este prazo' : undefined;
}
