import { expect, test } from 'vitest';
import { distanceInMeters } from '../../util/distance';
import { formatDistance, VirtualKey } from './virtual-key';

const gate = { latitude: -22.5, longitude: -47 };
const phone = { latitude: -22.501, longitude: -47 };
const exactly = distanceInMeters(gate, phone);

test.each([
  ['at the very limit', { maxDistance: exactly }, true],
  ['a hand further', { maxDistance: exactly - 0.1 }, false],
  ['typed as texts', { latitude: '-22.5', longitude: ' -47', maxDistance: '120' }, true],
  ['typed as texts, too far', { latitude: '-22.5', longitude: '-47', maxDistance: '99' }, false],
  ['with a limit of nothing', { maxDistance: 0 }, false],
  ['without a limit', { maxDistance: '' }, undefined],
  ['without a point', { maxDistance: 1e9, latitude: '' }, undefined],
  ['with a point that is none', { maxDistance: 1e9, longitude: 'oeste' }, undefined],
])('a key is within reach or not: %s', (_, fields, isWithin) => {
  expect(new VirtualKey({ ...gate, ...fields }).reachFrom(phone)?.isWithin).toBe(isWithin);
});

test.each([
  [999.4, '999 metros'],
  [999.5, '1000 metros'],
  [1000, '1Km'],
  [1499, '1Km'],
  [1500, '2Km'],
])('%d metres read %s', (metres, words) => expect(formatDistance(metres)).toBe(words));

test.each([
  [null, null],
  ['c1', 'c1'],
  [{ _id: 'c1', user: 'admin', password: 'secret' }, 'c1'],
])('the camera %j is sent as %j', (camera, sent) => {
  expect(new VirtualKey({ camera }).createBackObject()).toMatchObject({
    camera: sent,
    maxDistance: '',
    geoLocation: false,
  });
});
