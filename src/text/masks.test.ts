/*
 * Plays keys into applyMask the way a browser's input events would, and compares both the text and
 * the caret with what is expected. A box is one string with its caret inside, so a row such as
 * "12|4.56" states both. Pasted phones go straight through their mask.
 */
import { expect, test } from 'vitest';
import { applyMask, MASKS } from './masks';

/** Presses keys in a box whose caret is written "|"; "<" is backspace and ">" is delete. */
function press(mask: keyof typeof MASKS, box: string, keys: string) {
  // Each key acts on the box that the previous one left, so "<<<" erases three times.
  for (const key of keys) {
    const [head, tail] = box.split('|');
    const left = key === '<' ? head.slice(0, -1) : key === '>' ? head : head + key;
    // What the browser holds before the layout: "<" in "123.|456" gives "123456" with the caret at
    // 3.
    const typed = { text: left + tail.slice(key === '>' ? 1 : 0), caret: left.length };
    const how = { '<': 'deleteContentBackward', '>': 'deleteContentForward' }[key] ?? 'insertText';
    // The mask would turn that "123456" back into "123.456", so applyMask erases the 3 too and the
    // box becomes "12|4.56".
    const { text, caret } = applyMask(MASKS[mask], head + tail, typed, how);
    box = `${text.slice(0, caret)}|${text.slice(caret)}`;
  }
  return box;
}

test.each([
  ['phone', '|', '11987654321', '(11) 98765-4321|'],
  ['phone', '|', '08001234567', '0800 123 4567|'],
  ['phone', '(11|) 98765-4321', '<2', '(12) |98765-4321'],
  ['phone', '(11) 9|', 'a#,', '(11) 9|'],
  ['phone', '(11) 98|76-5432', 'a', '(11) 98|76-5432'],
  ['phone', '(11) 98765-|4321', '<', '(11) 9876-|4321'],
  ['phone', '(11) 98765|-4321', '>', '(11) 9876-5|321'],
  ['phone', '(11) 98765-4321|', '<<<<<<<<<<<', '|'],
  ['cpf', '|', '123456789091', '123.456.789-09|'],
  ['cpf', '123.|456', '<', '12|4.56'],
  ['cpf', '***.***.789-09|', '<1', '***.***.789-01|'],
  ['cnpj', '|', '11222333000181', '11.222.333/0001-81|'],
  ['cep', '|', '01310*100', '01310-100|'],
  ['money', '|', '123456', 'R$ 1.234,56|'],
  ['money', 'R$ 1.234,56|', '<', 'R$ 123,45|'],
  ['money', 'R$ 1.2|34,56', '9', 'R$ 12.9|34,56'],
  ['money', 'R$ 12,|34', '<', 'R$ 1,|34'],
  ['money', 'R$ 0,00|', '75', 'R$ 0,75|'],
  ['money', 'R$ 0,50|', '<<<', '|'],
  ['money', 'R$ 5,00|', '-', 'R$ -5,00|'],
  ['money', '|', '-', '|'],
] as const)('%s: in %j the keys %j leave %j', (mask, box, keys, left) => {
  expect(press(mask, box, keys)).toBe(left);
});

// The first loses its leading +55, the second everything after its eleventh digit.
test.each([
  ['+5511987654321', '(11) 98765-4321'],
  ['119876543210000', '(11) 98765-4321'],
])('the pasted phone %j reads %j', (pasted, text) => {
  expect(MASKS.phone(pasted)).toBe(text);
});
