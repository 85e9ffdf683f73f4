import { expect, test } from 'vitest';
import { Condo } from '../../../models/condo';
import { User } from '../../../models/user';
import { encodeQuery } from '../../../services/http/query';
import { ownUnitQuery } from './unit-query';

const COMMON = [
  '$populate[0]=documents',
  '$populate[1][path]=users',
  '$populate[1][populate][path]=picture',
  '$populate[2][path]=requesters',
  '$populate[2][populate][path]=picture',
  '$populate[3][path]=params',
  '$populate[3][populate][path]=lastPanicEventUpdatedBy',
  '$populate[4][path]=lastPanicEventUpdatedBy',
  '$populate[4][populate][path]=firstName lastName',
];
const OWNER = ['$populate[5][path]=voter', '$populate[5][populate][path]=picture'];
const OWNER_OF_OWN_UNITS = [
  '$populate[5][match][residencesVoter][$in][0]=u1',
  '$populate[5][match][residencesVoter][$in][1]=u2',
];

const residencesVoter = [{ _id: 'u1', condo: 'c' }, 'u2'];

test.each([
  ['a resident, unless told otherwise', {}, undefined, OWNER],
  ['an owner where owners are hidden', { residencesVoter }, false, [...OWNER, ...OWNER_OF_OWN_UNITS]],
  ['an administrator where owners are hidden', { residencesVoter, condosAdmin: ['c'] }, false, OWNER],
  ['a resident where owners are hidden', {}, false, []],
])('the query for the owner, sent by %s', (_, person, residentCanViewVoter, owner) => {
  const condo = new Condo({ _id: 'c', generalParams: { residences: { residentCanViewVoter } } });
  const query = ownUnitQuery(new User({ _id: 'me', condos: ['c'], ...person }), condo);
  const [select, ...populate] = [...new URLSearchParams(encodeQuery(query))].map(pair => pair.join('='));
  expect(populate).toEqual([...COMMON, ...owner]);
  expect(select.endsWith(' voter')).toBe(owner.length > 0);
});
