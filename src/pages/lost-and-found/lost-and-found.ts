/*
 * Defines the shape of a found item and turns the search form into a query for the service.
 * `readLostAndFound` is the source of the item's type, so a field added there appears in the type
 * too. `movedTo` serves the form, which edits only the day of an instant.
 */
import { File } from '../../models/file';
import { nested, reply, text, word } from '../../models/read';
import type { Query } from '../../services/http/query';
import { containing } from '../../services/queries';
import { dayjs, formatDate } from '../../util/dates';
import { dateToSave } from '../../util/days';

export type LostAndFoundStatus = 'PENDING' | 'CLOSED';

/** An item that was found in the condominium. Its status is PENDING until somebody has collected it. */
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

/** Moves an instant to another day, at the same time of day, but never into the future. */
export function movedTo(day: string, instant: string): string {
  // Handed over as a function, so the new instant is computed only if `dateToSave` asks for it.
  const changed = () => {
    // An item found at 14:30 and moved to 2025-05-10 gets 2025-05-10T14:30. Noon is used when the
    // instant gives no time.
    const moved = dayjs(`${day}T${formatDate(instant, 'HH:mm') || '12:00'}`);
    // Moving an item from yesterday at 18:00 to today at 09:00 would give a later hour today, so
    // the present moment is taken instead.
    return new Date(Math.min(+moved, Date.now())).toISOString();
  };
  return dateToSave(day, instant, { changed });
}

export const PERIODS = {
  '': 'Todo o período',
  LAST_WEEK: 'Última semana',
  LAST_15DAYS: 'Últimos 15 dias',
  LAST_MONTH: 'Último mês',
  LAST_YEAR: 'Último ano',
};

/**
 * Needs an entry for each key of `PERIODS` except the empty one, as `searchQuery` looks the length
 * up by that key.
 */
const PERIOD_LENGTHS = {
  LAST_WEEK: { count: 7, unit: 'day' },
  LAST_15DAYS: { count: 15, unit: 'day' },
  LAST_MONTH: { count: 1, unit: 'month' },
  LAST_YEAR: { count: 1, unit: 'year' },
} as const;

export interface Search {
  searchText: string;
  searchStatus: LostAndFoundStatus | '';
  searchDate: keyof typeof PERIODS;
}

export const NO_SEARCH: Search = { searchText: '', searchStatus: 'PENDING', searchDate: '' };

/** Residents see only the items that nobody has collected yet. */
export function searchQuery({ searchText, searchStatus, searchDate }: Search, isResident: boolean): Query {
  const period = searchDate && PERIOD_LENGTHS[searchDate];
  // On 20 May, LAST_WEEK gives 13 May at 00:00, so that whole first day counts. An empty
  // `searchDate` stays empty here and leaves `foundAt` unrestricted.
  const firstDay = period && dayjs().subtract(period.count, period.unit).startOf('day').toDate();
  return {
    title: containing(searchText),
    status: isResident ? 'PENDING' : searchStatus || undefined,
    foundAt: firstDay ? { $gte: firstDay } : undefined,
    $populate: 'picture',
    $sort: '-status -createdAt',
  };
}
