import { expect, it } from 'vitest';
import { toResidence } from '../../models/residence';
import { User } from '../../models/user';
import { encodeQuery, Query } from '../../services/http/query';
import { GateFilter, gateOccurrences, ownDeliveries, staffDeliveries } from './gate-query';

const unit = toResidence({ _id: 'r1' });
const conditionsOf = (query?: Query) =>
  query && decodeURIComponent(encodeQuery({ ...query, $populate: undefined }));

it.each<[typeof gateOccurrences, GateFilter, string]>([
  [gateOccurrences, { statuses: [], unit: null }, ''],
  [
    gateOccurrences,
    { statuses: ['OPENED', 'CLOSED'], unit: null },
    '&$and[1][$or][0][status]=OPENED&$and[1][$or][1][status]=CLOSED',
  ],
  [
    staffDeliveries,
    { statuses: ['CLOSED'], unit },
    '&$and[1][subType]=DELIVERY&$and[2][$or][0][residence]=r1&$and[2][$or][1][viewers.residences]=r1&$and[3][$or][2][status]=CLOSED',
  ],
])('asks for what the staff has filtered (%#)', (query, filter, rest) => {
  expect(conditionsOf(query(filter))).toBe(`$and[0][type]=GATE${rest}`);
});

const own = [{ _id: 'r1', condo: 'c' }];

it.each<[string, object, GateFilter['statuses'], string | undefined]>([
  ['a resident', { condos: ['c'], residencesUser: own }, ['OPENED'], '&status=OPENED'],
  ['a resident, with both boxes', { condos: ['c'] }, ['OPENED', 'CLOSED'], ''],
  ['a síndico', { condosOwner: ['c'], residencesVoter: own }, [], '&$and[0][$or][0][viewers.residences]=r1'],
  ['an administrator without a unit', { condosAdmin: ['c'] }, [], undefined],
])('asks for the own deliveries of %s', (_, person, statuses, rest) => {
  const query = ownDeliveries({ statuses, unit: null }, new User({ ...person, defaultCondo: 'c' }));
  expect(conditionsOf(query)).toBe(rest === undefined ? rest : `type=GATE&subType=DELIVERY${rest}`);
});
