import { expect, test } from 'vitest';
import { File } from '../../models/file';
import { adsQuery, NO_FILTER } from './ad-filter';
import { readAdvertise, toAdvertisePayload } from './advertise';

const typed = {
  title: 'Sofá',
  description: 'Bom',
  phone: '1134567890',
  state: 'NEW',
  category: 'OTHER',
  public: true,
} as const;
const full = readAdvertise({ price: 10, pictures: ['p'], residence: 'u' });

test.each([
  ['a new ad sends nothing of what it lacks', undefined, {}],
  ['nor does an edit of one that never had it', readAdvertise({}), {}],
  ['an edit clears what was taken off', full, { price: null, pictures: [] }],
])('%s', (_, edited, cleared) => {
  const body = toAdvertisePayload({ ...typed, price: null, pictures: [] }, { _id: 'u' }, edited);
  expect(JSON.parse(JSON.stringify(body))).toEqual({ ...typed, residence: 'u', ...cleared });
});

test('an ad whose unit is gone is saved without one', () => {
  const ad = readAdvertise({ residence: null });
  const body = toAdvertisePayload(
    { ...typed, price: 5, pictures: [new File('b'), new File('a')] },
    ad.residence,
    ad,
  );
  expect(body).toMatchObject({ residence: undefined, price: 5, pictures: ['b', 'a'] });
});

const term = { $regex: 'TV 4\\+', $options: 'i' };
const worded = { $or: [{ title: term }, { description: term }] };
const city = { $or: [{ city: { $regex: 'It[u,ü,ú,ù]', $options: 'i' } }] };

test.each([
  ['MY_CONDO_ADS', [{ category: 'PET' }, { state: 'USED' }, worded]],
  ['MY_ADS', [{ createdBy: 'me' }, { category: 'PET' }, { state: 'USED' }, worded]],
  ['PUBLIC_ADS', [{ category: 'PET' }, worded, city, { state: 'USED' }]],
] as const)('the conditions of %s', (adType, conditions) => {
  const query = adsQuery(
    { ...NO_FILTER, adType, term: 'TV 4+', category: 'PET', state: 'USED', city: 'Itu' },
    'me',
  );
  expect(query.$and).toEqual(conditions);
  expect('$populate' in query).toBe(adType !== 'PUBLIC_ADS');
});
