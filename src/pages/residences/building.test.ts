/*
 * Pins down how apartments are numbered, identified and compared with existing ones. Expected
 * numbers are written out, except for exampleNumber, which is checked against createApartments so
 * that the two can't drift apart.
 */
import { expect, test } from 'vitest';
import { createApartments, exampleNumber, missingApartments } from './building';

const createBlock = (
  name: string,
  numberOfFloors: string,
  numberOfApartmentsPerFloor: string,
  groundApartments = false,
  shouldAddZero = false,
) => createApartments({ numberOfFloors, numberOfApartmentsPerFloor, groundApartments, shouldAddZero }, name);

test.each([
  ['3', '2', false, false, '11 12 21 22 31 32'],
  ['03', '02', true, false, '01 02 11 12 21 22'],
  ['10', '1', false, false, '011 021 031 041 051 061 071 081 091 101'],
  ['10', '1', true, false, '001 011 021 031 041 051 061 071 081 091'],
  ['1', '12', false, true, '101 102 103 104 105 106 107 108 109 1010 1011 1012'],
])(
  '%s floors of %s (ground floor: %s, zero: %s) are numbered %s',
  (floors, apartments, groundFloor, zero, numbers) => {
    expect(createBlock('a', floors, apartments, groundFloor, zero).map(({ number }) => number)).toEqual(
      numbers.split(' '),
    );
  },
);

test('the identification is the number and the block in capitals', () => {
  const apartments = createBlock('Torre ipê', '12', '2', true, true);
  expect(apartments[0]).toEqual({
    number: '0001',
    block: 'TORRE IPÊ',
    identification: '0001TORRE IPÊ',
    type: 'APARTMENT',
  });
  // With a ground floor, 12 floors run from 00 to 11, so the last apartment is floor 11 with door
  // 02.
  expect(apartments.at(-1)?.identification).toBe('1102TORRE IPÊ');
});

test.each([
  ['9', false],
  ['9', true],
  ['12', false],
  ['12', true],
])('the example for %s floors (zero: %s) is the first number given', (floors, zero) => {
  // The block has no ground floor, as the example stands for the first floor: 12 floors with zero
  // give "01" + "01".
  expect(exampleNumber(floors, zero)).toBe(createBlock('a', floors, '1', false, zero)[0].number);
});

test('only apartments with the same number in the same block count as existing', () => {
  const existing = [
    { number: '11', block: 'A' },
    { number: '12', block: 'a' },
    { number: '13', block: '' },
  ];
  // The block name becomes "A" before the comparison. So 11 is found, while 12 in "a" and 13 in ""
  // belong to other blocks and stay missing.
  const missing = missingApartments(createBlock('a', '1', '3'), existing);
  expect(missing.map(({ identification }) => identification)).toEqual(['12A', '13A']);
});
