import { expect, test } from 'vitest';
import { isOpinionEnough, starsOf } from './ratings';

test.each([
  [0, ''],
  [5 / 3, 'full full'],
  [3, 'full full full'],
  [3.2, 'full full full half'],
  [3.5, 'full full full half'],
  [3.6, 'full full full full'],
])('a mark of %d shows "%s"', (mark, stars) =>
  expect(
    starsOf(mark)
      .filter(star => star !== 'none')
      .join(' '),
  ).toBe(stars),
);

test.each([
  [[5, 4, 3], '', true],
  [[4, 3], 'ok', false],
  [[4, 3], 'boa', true],
  [[5, 0, 0], '', false],
  [[], '', false],
  [[], 'x', true],
])('with marks %j the opinion "%s" will do: %s', (marks, opinion, isEnough) =>
  expect(isOpinionEnough(opinion, marks)).toBe(isEnough),
);
