/*
 * Checks which keys a typed text finds, by comparing their titles in order.
 */
import { expect, test } from 'vitest';
import { Key, keysHolding } from './key';

const keys = [
  new Key({ code: 'S1', name: 'Salão de festas', person: 'Marcos' }),
  new Key({ code: null, name: 'Casa de máquinas' }),
];

// Outer blanks and case don't matter, and a null code leaves the title without a dash. 'marcos'
// finds nothing because the borrower isn't searched.
test.each([
  [' s1 ', ['S1 - Salão de festas']],
  ['MÁQ', ['Casa de máquinas']],
  [' * ', ['S1 - Salão de festas', 'Casa de máquinas']],
  ['  ', ['S1 - Salão de festas', 'Casa de máquinas']],
  ['marcos', []],
])('"%s" finds %j', (typed, titles) => {
  expect(keys.filter(keysHolding(typed)).map(({ title }) => title)).toEqual(titles);
});
