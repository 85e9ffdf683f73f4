/*
 * Checks the limits at which stars and required opinions change.
 */
import { expect, test } from 'vitest';
import { isOpinionValid, starsOf } from './ratings';

// A half star covers up to .5 inclusive: 3.5 keeps it, 3.6 fills it.
test.each([
  [0, 'empty empty empty empty empty'],
  [5 / 3, 'full full empty empty empty'],
  [3, 'full full full empty empty'],
  [3.2, 'full full full half empty'],
  [3.5, 'full full full half empty'],
  [3.6, 'full full full full empty'],
])('a rating of %d shows the stars "%s"', (rating, stars) => {
  expect(starsOf(rating).join(' ')).toBe(stars);
});

// The average of 5, 0, 0 is above 0, so three characters are needed.
test.each([
  [[5, 4, 3], '', true],
  [[4, 3], 'ok', false],
  [[4, 3], 'boa', true],
  [[5, 0, 0], '', false],
  [[], '', false],
  [[], 'x', true],
])('with the ratings %j, the opinion "%s" is valid: %s', (ratings, opinion, isValid) => {
  expect(isOpinionValid(opinion, ratings)).toBe(isValid);
});
