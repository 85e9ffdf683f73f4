import decodeQR from 'qr/decode.js';
import { describe, expect, test } from 'vitest';
import { layOutQr, type QrLook } from './qr-picture';

const look: QrLook = { margin: 4, scale: 4, width: 0 };

/** Reads the picture as a scanner would. */
function scan({ size, squares }: ReturnType<typeof layOutQr>) {
  const data = new Uint8Array(size * size * 4).fill(255);
  for (const [left, top, width, height] of squares)
    for (let y = top; y < top + height; y++)
      data.fill(0, (y * size + left) * 4, (y * size + left + width) * 4);
  return decodeQR({ width: size, height: size, data });
}

describe('the size of the picture', () => {
  test.each<[string, Partial<QrLook>, number]>([
    ['the smallest symbol', {}, 116],
    ['with another margin and scale', { margin: 5, scale: 10 }, 310],
    ['of a given width', { width: 300 }, 300],
    ['of a width too small for its modules', { width: 20 }, 116],
    ['of a larger version', { version: 2 }, 132],
    ['that may be damaged more', { errorCorrectionLevel: 'H' }, 116],
  ])('%s', (_, own, size) => {
    expect(layOutQr('LOTMIRA', { ...look, ...own }).size).toBe(size);
  });
});

test.each<[string, string, Partial<QrLook>]>([
  ['an access code', '66f0c1de9a3b:302A:1735689600', {}],
  ['accents', 'Portão da garagem', {}],
  ['a code that may be damaged more', 'Portão da garagem', { errorCorrectionLevel: 'H', version: 5 }],
  ['modules that are no whole pixels', 'https://lotmira.example/a?b=c', { width: 101 }],
])('a scanner reads %s', (_, text, own) => {
  expect(scan(layOutQr(text, { ...look, ...own }))).toBe(text);
});

test('a text too long for any code is refused', () => {
  expect(() => layOutQr('x'.repeat(5000), look)).toThrow();
});
