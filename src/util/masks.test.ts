import { expect, test } from 'vitest';
import { applyMask, MASKS } from './masks';

/** Presses keys in a box whose caret is written "|"; "<" is backspace and ">" is delete. */
function press(mask: keyof typeof MASKS, box: string, keys: string, longest?: number) {
  for (const key of keys) {
    const [head, tail] = box.split('|');
    const left = key === '<' ? head.slice(0, -1) : key === '>' ? head : head + key;
    const typed = { text: left + tail.slice(key === '>' ? 1 : 0), caret: left.length };
    const how = { '<': 'deleteContentBackward', '>': 'deleteContentForward' }[key] ?? 'insertText';
    const { text, caret } = applyMask(MASKS[mask], head + tail, typed, how, longest);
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

test.each([
  ['plate', 7, '|', 'abc-1234', 'ABC1234|'],
  ['plate', 7, 'ABC1|234', 'x', 'ABC1|234'],
  ['plate', 7, 'ABC-12345|', '<', 'ABC1234|'],
  ['capitals', 5, 'AB|CDE', 'x-', 'AB|CDE'],
  ['cpf', Infinity, '123.|456.789-09', '0', '123.|456.789-09'],
  ['money', 17, 'R$ 999.999.999,99|', '9', 'R$ 999.999.999,99|'],
  ['money', 17, '|R$ 5,00', '7', 'R$ 7|5,00'],
] as const)('%s, at most %d: in %j the keys %j leave %j', (mask, longest, box, keys, left) => {
  expect(press(mask, box, keys, longest)).toBe(left);
});

test.each([
  ['phone', '+5511987654321', '(11) 98765-4321'],
  ['phone', '+55 11 98765-4321', '(11) 98765-4321'],
  ['phone', '\u202a+55 (11) 98765-4321\u202c', '(11) 98765-4321'],
  ['phone', '5511987654321', '(11) 98765-4321'],
  ['phone', '55 98765-4321', '(55) 98765-4321'],
  ['phone', '119876543210000', '(11) 98765-4321'],
  ['ownPhone', '+55 11 98765-4321', '(11) 98765-4321'],
  ['cpf', 'CPF: 529.982.247-25', '529.982.247-25'],
  ['cnpj', ' 11.222.333/0001-81 ', '11.222.333/0001-81'],
  ['cep', 'CEP 01310-100', '01310-100'],
  ['plate', ' abc-1d23 ', 'ABC1D23'],
  ['money', '50,75', 'R$ 50,75'],
  ['money', '50,5', 'R$ 50,50'],
  ['money', '1.000', 'R$ 1.000,00'],
  ['money', 'R$ 1.000', 'R$ 1.000,00'],
  ['money', '-1.234,56', 'R$ -1.234,56'],
  ['money', '150', 'R$ 1,50'],
] as const)('%s: pasted, %j reads %j', (mask, pasted, text) => {
  expect(applyMask(MASKS[mask], '', { text: pasted, caret: pasted.length }, '', 18).text).toBe(text);
});

test('a country code that is typed by hand goes like a pasted one', () => {
  expect(press('phone', '|', '+5511987654321')).toBe('(11) 98765-4321|');
});
