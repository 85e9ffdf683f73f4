/*
 * Checks the text written for a delivery's code and which scanned texts are read back.
 */
import { expect, it } from 'vitest';
import { deliveryCode, readAppCode } from './app-code';

// Compared as a string, so the order of the keys counts too.
it('writes a delivery as printed labels and other clients have it', () => {
  expect(deliveryCode({ _id: 'abc' })).toBe('{"_id":"abc","feature":"DELIVERY"}');
});

// Extra keys are dropped and a missing feature becomes empty, but `_id` must be a text that isn't
// empty.
it.each([
  [deliveryCode({ _id: 'a"b' }), { _id: 'a"b', feature: 'DELIVERY' }],
  ['{ "feature": "MAINTENANCE_ACTION", "_id": "m", "more": 1 }', { _id: 'm', feature: 'MAINTENANCE_ACTION' }],
  ['{"_id":"abc"}', { _id: 'abc', feature: '' }],
  ...['', 'QB482910337BR', 'null', '"abc"', '12', '[]', '{"_id":""}', '{"_id":7}', '{"_id":{"$ne":1}}'].map(
    (scanned): [string, undefined] => [scanned, undefined],
  ),
])('reads %s', (scanned, code) => {
  expect(readAppCode(scanned)).toEqual(code);
});
