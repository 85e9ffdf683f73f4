/*
 * Turns the values of the filter panel into the query for the ticket list. `initialFilter`
 * supplies the panel's starting values, and `ticketQuery` adds the conditions of a filter, or none
 * when it gets no filter. An empty field adds no condition, while the period adds both its bounds.
 */
import { Unit } from '../../models/residence';
import type { Query } from '../../services/http/query';
import { containing, filesAt, personAt, unitAt } from '../../services/queries';
import { dayOf, instantsOf, type Period } from '../../util/days';
import { LimitOptions } from './limit-options';
import { MAINTENANCE_TICKET_STATUS } from './ticket';

/**
 * Serves both the panel's choices and the translation of the chosen ones into a limit, so the two
 * can't drift apart.
 */
export const STATUSES = new LimitOptions(MAINTENANCE_TICKET_STATUS, 'Todos');

export interface TicketFilter extends Period {
  readonly text: string;
  readonly protocol: string;
  readonly unit: Unit | null;
  readonly statuses: string[];
  readonly type: string;
}

/** The initial values of the filter panel: this year until today. */
export function initialFilter(today = dayOf()): TicketFilter {
  // The first four characters of `today` are the year, so the period starts on the first of
  // January of that same year.
  const startDate = `${today.slice(0, 4)}-01-01`;
  return { text: '', protocol: '', unit: null, statuses: [], type: '', startDate, endDate: today };
}

/** Sorted by their last change, the latest first. */
export function ticketQuery(filter?: TicketFilter): Query {
  return {
    $populate: [filesAt('files'), personAt('createdBy'), personAt('closedBy'), unitAt()],
    $sort: '-updatedAt',
    $and: filter && filterConditions(filter),
  };
}

/**
 * A ticket must meet all of these conditions, but the text may be in either its title or its
 * description. What is left after the named fields is the period, and both its ends are inclusive.
 */
function filterConditions({ text, protocol, unit, statuses, type, ...period }: TicketFilter): Query[] {
  const { from, until } = instantsOf(period);
  const containsText = containing(text);
  const statusLimit = STATUSES.limitFor(statuses);
  return [
    { createdAt: { $gte: from } },
    { createdAt: { $lte: until } },
    ...(text ? [{ $or: [{ title: containsText }, { description: containsText }] }] : []),
    ...(statusLimit ? [{ status: { $in: statusLimit } }] : []),
    ...(type ? [{ type }] : []),
    ...(unit ? [{ residence: unit._id }] : []),
    ...(protocol ? [{ protocolSequence: protocol }] : []),
  ];
}
