/*
 * Checks how an ad is turned into a request body and how the filter becomes a query. The body
 * tests cover missing and cleared values. The query test covers the conditions of each list.
 */
import { expect, test } from 'vitest';
import { filledMembers } from '../../models/changes';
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

test('a new ad sends nothing of what it lacks', () => {
  const body = toAdvertisePayload({ ...typed, price: null, pictures: [] }, { _id: 'u' });
  expect(filledMembers(body)).toEqual({ ...typed, residence: 'u' });
});

test('an ad whose unit is gone is saved without one', () => {
  // Reading a null residence still gives an object, with an `_id` that `toAdvertisePayload` turns
  // into `undefined`.
  const ad = readAdvertise({ residence: null });
  const body = toAdvertisePayload(
    { ...typed, price: 5, pictures: [new File('b'), new File('a')] },
    ad.residence,
  );
  expect(body).toMatchObject({ residence: undefined, price: 5, pictures: ['b', 'a'] });
});

/**
 * The plus sign is escaped, so "TV 4+" is searched for literally and not as a repeated 4.
 */
const term = { $regex: 'TV 4\\+', $options: 'i' };
const worded = { $or: [{ title: term }, { description: term }] };
const city = { $or: [{ city: { $regex: 'It[u,ü,ú,ù]', $options: 'i' } }] };

// `toEqual` compares arrays in order, so moving a condition within `adsQuery` fails this test even
// if the query means the same.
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
