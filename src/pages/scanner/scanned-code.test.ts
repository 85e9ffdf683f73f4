/*
 * Pins down which texts `readCode` accepts and what it extracts from them, with one table of
 * understood codes and one of texts that must give undefined.
 */
import { expect, test } from 'vitest';
import { readCode } from './scanned-code';

// In the first row `%2F` decodes to a slash and `+` to a space, and the first of two `s`
// parameters counts. The last row shows that extra keys are dropped.
test.each([
  ['https://portao.example/abrir?s=A%2FB+1&s=2', { feature: 'ACCESS', serial: 'A/B 1' }],
  ['HTTP://portao.example?x=1&s=77', { feature: 'ACCESS', serial: '77' }],
  ['{"_id":"6710c0de01","feature":"DELIVERY"}', { feature: 'DELIVERY', _id: '6710c0de01' }],
  ['{ "feature": "MAINTENANCE_ACTION", "_id": "a1", "x": 1 }', { feature: 'MAINTENANCE_ACTION', _id: 'a1' }],
])('%s is understood', (text, code) => {
  expect(readCode(text)).toEqual(code);
});

// The id ".." must fail because ids become part of a request path. The number 7 would match the id
// pattern as text, so its row depends on `readAppCode`.
test.each([
  '',
  '7891234567895',
  'null',
  '"DELIVERY"',
  '[{"_id":"a1","feature":"DELIVERY"}]',
  '<img src=x onerror=alert(1)>',
  'https://',
  'https://portao.example?s=',
  'https://visitas.example?serial=77',
  'javascript:alert(1)?s=77',
  '{"_id":"a1"}',
  '{"_id":"a1","feature":"ACCESS"}',
  '{"feature":"DELIVERY"}',
  '{"_id":7,"feature":"DELIVERY"}',
  '{"_id":{"$ne":""},"feature":"DELIVERY"}',
  '{"_id":"..","feature":"DELIVERY"}',
  '{"_id":"../../users/me?x=","feature":"MAINTENANCE_ACTION"}',
])('%s is no code of this app', text => {
  expect(readCode(text)).toBeUndefined();
});
