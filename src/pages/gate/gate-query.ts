import { OccurrenceStatus } from '../../models/occurrence';
import { idOf } from '../../models/read';
import { Unit } from '../../models/residence';
import { User } from '../../models/user';
import { VISITORS_FOR_THE_GATE } from '../../services/contact-queries';
import { Query, QueryValue } from '../../services/http/query';
import { nameAt, personAt, pictureAt, unitAt } from '../../services/queries';

/** What the filter of a list of gate occurrences holds. */
export interface GateFilter {
  statuses: OccurrenceStatus[];
  unit: Unit | null;
}

const FILES = [pictureAt('pictures'), pictureAt('signature'), pictureAt('subTypeAttachments')];
const RECIPIENT = [
  { ...personAt('destUser'), populate: [pictureAt(), unitAt('residencesUser')] },
  { path: 'destDependent', select: 'name', populate: [pictureAt(), unitAt()] },
];

/** What residents see of a delivery, and what moving one needs. */
const WHOLE_DELIVERY: QueryValue[] = [
  pictureAt('pictures'),
  {
    path: 'viewers.residences',
    select: 'block address number identification users voter type',
    populate: ['users', 'voter'].map(nameAt),
  },
  { path: 'residence', select: 'address number identification type' },
  personAt('viewers.users'),
  personAt('createdBy'),
  pictureAt('subTypeAttachments'),
  pictureAt('signature'),
];

export const ONE_DELIVERY: Query = { $populate: WHOLE_DELIVERY, type: 'GATE', subType: 'DELIVERY' };

/** The condominium's deliveries, for its staff. */
export const staffDeliveries = (filter: GateFilter): Query => ({
  $populate: [
    { ...unitAt('viewers.residences'), populate: { path: 'users', select: 'firstName lastName picture' } },
    unitAt(),
    ...FILES,
    '_comments',
    personAt('createdBy'),
    ...RECIPIENT,
  ],
  $and: [{ type: 'GATE' }, { subType: 'DELIVERY' }, ...conditions(filter)],
});

/** All that the gate has posted or been sent. */
export const gateOccurrences = (filter: GateFilter): Query => ({
  $populate: [
    unitAt('viewers.residences'),
    unitAt(),
    ...FILES,
    VISITORS_FOR_THE_GATE,
    '_comments',
    nameAt('createdBy'),
  ],
  $and: [{ type: 'GATE' }, ...conditions(filter)],
});

/**
 * The deliveries for somebody's own units. The management may see everybody's, and has to name its own: without a unit
 * there is nothing to ask for.
 */
export function ownDeliveries({ statuses }: GateFilter, user: User): Query | undefined {
  const units = user.getResidences().map(({ _id }) => ({ 'viewers.residences': _id }));
  if (user.isManager() && !units.length) return undefined;
  return {
    ...ONE_DELIVERY,
    $populate: [...WHOLE_DELIVERY.toSpliced(1, 0, '_comments'), ...RECIPIENT],
    $and: user.isManager() ? [{ $or: units }] : undefined,
    status: statuses.length === 1 ? statuses[0] : undefined,
  };
}

function conditions({ statuses, unit }: GateFilter): Query[] {
  const places = unit ? [{ residence: idOf(unit) }, { 'viewers.residences': idOf(unit) }] : [];
  // The service has always been sent the alternatives numbered through, from one condition to the next.
  const states = statuses.map((status, place) => [places.length + place, { status }]);
  return [...(unit ? [{ $or: places }] : []), { $or: Object.fromEntries(states) }];
}
