/*
 * Checks the distance limit of a key, the text of a distance, and the camera and empty values in
 * the body sent to the service.
 */
import { expect, test } from 'vitest';
import { distanceInMeters } from '../../util/distance';
import { formatDistance, VirtualKey } from './virtual-key';

/**
 * The two points differ by 0.001 degrees of latitude, about 111 metres. Hence a limit of 120
 * allows the phone and one of 99 doesn't.
 */
const gate = { latitude: -22.5, longitude: -47 };
const phone = { latitude: -22.501, longitude: -47 };
const exactly = distanceInMeters(gate, phone);

test.each([
  ['exactly at the limit', { maxDistance: exactly }, true],
  ['ten centimetres further', { maxDistance: exactly - 0.1 }, false],
  ['typed as texts', { latitude: '-22.5', longitude: ' -47', maxDistance: '120' }, true],
  ['typed as texts, too far', { latitude: '-22.5', longitude: '-47', maxDistance: '99' }, false],
  ['with a limit of zero', { maxDistance: 0 }, false],
  ['without a limit', { maxDistance: '' }, undefined],
  ['without a position', { maxDistance: 1e9, latitude: '' }, undefined],
  ['with an invalid position', { maxDistance: 1e9, longitude: 'oeste' }, undefined],
])('a key checks the distance of the phone: %s', (_, fields, isWithinLimit) => {
  // An undefined result means that nothing could be measured, which is different from being too
  // far away.
  expect(new VirtualKey({ ...gate, ...fields }).measureDistance(phone)?.isWithinLimit).toBe(isWithinLimit);
});

// The unit is chosen before rounding: 999.5 is below 1000, so it stays in metres although it
// rounds to 1000.
test.each([
  [999.4, '999 metros'],
  [999.5, '1000 metros'],
  [1000, '1Km'],
  [1499, '1Km'],
  [1500, '2Km'],
])('%d metres are shown as %s', (metres, text) => expect(formatDistance(metres)).toBe(text));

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
