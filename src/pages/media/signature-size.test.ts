/*
 * Checks the size of the signing rectangle for an upright phone, one held sideways, and a height
 * whose 60 % is not whole: 601 gives 360.6, which is rounded down to 360.
 */
import { expect, test } from 'vitest';
import { signatureSize } from './signature-size';

test.each([
  ['upright', { width: 360, height: 560 }, { width: 345, height: 336 }],
  ['sideways', { width: 640, height: 300 }, { width: 625, height: 240 }],
  ['upright, with a fraction of a pixel', { width: 375, height: 601 }, { width: 360, height: 360 }],
])('on a phone held %s', (_, content, size) => {
  expect(signatureSize(content)).toEqual(size);
});
