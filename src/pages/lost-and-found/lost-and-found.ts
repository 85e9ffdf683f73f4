import { File } from '../../models/file';
import { nested, reply, text, word } from '../../models/read';
import type { Query } from '../../services/http/query';
import { containing } from '../../services/queries';
import { dayjs, formatDate } from '../../util/dates';
import { dayOf } from '../../util/days';

export type LostAndFoundStatus = 'PENDING' | 'CLOSED';

/** Something that was found on the premises, and waits for its owner or has been handed over. */
export type LostAndFound = Readonly<ReturnType<typeof readLostAndFound>>;

export function readLostAndFound(value: unknown) {
  const sent = reply(value);
  return {
    _id: text(sent._id),
    title: text(sent.title),
    foundAt: text(sent.foundAt),
    local: text(sent.local),
    picture: nested(File, sent.picture),
    status: word<LostAndFoundStatus>(sent.status, 'PENDING'),
    withdrawBy: text(sent.withdrawBy),
    withdrawAt: text(sent.withdrawAt),
  };
}

/** The same time of day on the picked one of the device's calendar, and never later than now. */
export function movedTo(day: string, instant: string): string {
  if (day === dayOf(instant)) return instant;
  const moved = dayjs(`${day}T${formatDate(instant, 'HH:mm') || '12:00'}`);
  return new Date(Math.min(+moved, Date.now())).toISOString();
}

export const PERIODS = {
  '': 'Todo o período',
  LAST_WEEK: 'Última semana',
  LAST_15DAYS: 'Últimos 15 dias',
  LAST_MONTH: 'Último mês',
  LAST_YEAR: 'Último ano',
};

const SPANS = {
  LAST_WEEK: [7, 'day'],
  LAST_15DAYS: [15, 'day'],
  LAST_MONTH: [1, 'month'],
  LAST_YEAR: [1, 'year'],
} as const;

export interface Search {
  searchText: string;
  searchStatus: LostAndFoundStatus | '';
  searchDate: keyof typeof PERIODS;
}

export const NO_SEARCH: Search = { searchText: '', searchStatus: 'PENDING', searchDate: '' };

/** Residents are shown only what still waits. */
export function searchQuery({ searchText, searchStatus, searchDate }: Search, isResident: boolean): Query {
  const span = searchDate && SPANS[searchDate];
  return {
    title: containing(searchText),
    status: isResident ? 'PENDING' : searchStatus || undefined,
    foundAt: span ? { $gte: dayjs().subtract(span[0], span[1]).startOf('day').toDate() } : undefined,
    $populate: 'picture',
    $sort: '-status -createdAt',
  };
}
