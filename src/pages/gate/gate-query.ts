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

/** What the residents' cards show, and what is needed to move a delivery to the next step. */
const DELIVERY_DETAILS: QueryValue[] = [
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

export const ONE_DELIVERY: Query = { $populate: DELIVERY_DETAILS, type: 'GATE', subType: 'DELIVERY' };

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

/** All gate occurrences, whether the gate or a resident created them. */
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
 * The deliveries for the user's own units. The service sends residents only those, but managers those of all units. So a
 * manager's query names the units; without any unit there is no query.
 */
export function ownDeliveries({ statuses }: GateFilter, user: User): Query | undefined {
  const units = user.getResidences().map(({ _id }) => ({ 'viewers.residences': _id }));
  if (user.isManager() && !units.length) return undefined;
  return {
    ...ONE_DELIVERY,
    $populate: [...DELIVERY_DETAILS.toSpliced(1, 0, '_comments'), ...RECIPIENT],
    $and: user.isManager() ? [{ $or: units }] : undefined,
    status: statuses.length === 1 ? statuses[0] : undefined,
  };
}

function conditions({ statuses, unit }: GateFilter): Query[] {
  const unitConditions = unit ? [{ residence: idOf(unit) }, { 'viewers.residences': idOf(unit) }] : [];
  // The service is used to `$or` indexes that go on from one condition to the next, so the first status may have index 2.
  const statusConditions = Object.fromEntries(
    statuses.map((status, index) => [unitConditions.length + index, { status }]),
  );
  return unit ? [{ $or: unitConditions }, { $or: statusConditions }] : [{ $or: statusConditions }];
}
