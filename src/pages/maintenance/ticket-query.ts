import { Unit } from '../../models/residence';
import type { Query } from '../../services/http/query';
import { containing, filesAt, personAt, unitAt } from '../../services/queries';
import { type Day, instantsOf, type Period } from '../../util/days';
import { LimitOptions } from './limit-options';
import { MAINTENANCE_TICKET_STATUS } from './ticket';

export const STATUSES = new LimitOptions(MAINTENANCE_TICKET_STATUS, 'Todos');

export interface TicketFilter extends Period {
  readonly text: string;
  readonly protocol: string;
  readonly unit: Unit | null;
  readonly statuses: string[];
  readonly type: string;
}

/** The panel as it opens: this year until today. */
export function untouchedFilter(today: Day): TicketFilter {
  const startDate = `${today.slice(0, 4)}-01-01`;
  return { text: '', protocol: '', unit: null, statuses: [], type: '', startDate, endDate: today };
}

/** The tickets that a filter leaves, those changed last first. */
export function ticketQuery(filter?: TicketFilter): Query {
  return {
    $populate: [filesAt('files'), personAt('createdBy'), personAt('closedBy'), unitAt()],
    $sort: '-updatedAt',
    $and: filter && conditionsOf(filter),
  };
}

function conditionsOf({ text, protocol, unit, statuses, type, ...period }: TicketFilter): Query[] {
  const { from, until } = instantsOf(period);
  const holding = containing(text);
  const $in = STATUSES.limit(statuses);
  return [
    { createdAt: { $gte: from } },
    { createdAt: { $lte: until } },
    ...(text ? [{ $or: [{ title: holding }, { description: holding }] }] : []),
    ...($in ? [{ status: { $in } }] : []),
    ...(type ? [{ type }] : []),
    ...(unit ? [{ residence: unit._id }] : []),
    ...(protocol ? [{ protocolSequence: protocol }] : []),
  ];
}
