import { expect, test, vi } from 'vitest';
import { formatAmount, formatCurrency, parseCurrency } from './money';

test('an amount grows from the cents while it is typed, and is read back', () => {
  const steps = [
    ['R$ 1', 1],
    ['R$ ,12', 0.12],
    ['R$ 1,23', 1.23],
    ['R$ 12,34', 12.34],
    ['R$ 123,45', 123.45],
    ['R$ 1.234,56', 1234.56],
    ['R$ 12.345,67', 12345.67],
    ['R$ 123.456,78', 123456.78],
    ['R$ 1.234.567,89', 1234567.89],
  ] as const;
  let field = '';
  steps.forEach(([text, amount], typed) => {
    field = formatCurrency(`${field}${typed + 1}`);
    expect(field).toBe(text);
    expect(formatCurrency(field)).toBe(text);
    expect(parseCurrency(field)).toBe(amount);
  });
});

test.each([
  ['-1234.56', 'R$ -1.234,56'],
  ['R$ ', ''],
  [null, ''],
  ['0.00', 'R$ 0,00'],
])('typed %j shows %j', (typed, text) => {
  expect(formatCurrency(typed)).toBe(text);
});

test.each([
  [0, 'R$ 0,00'],
  [1234, 'R$ 1.234,00'],
  [-100, 'R$ -100,00'],
  [-123456.78, 'R$ -123.456,78'],
  [1234567.89, 'R$ 1.234.567,89'],
  [12.5, 'R$ 12,5'],
])('%j is read from the text %j', (stored, text) => {
  expect(parseCurrency(text)).toBe(stored);
});

test.each([
  [1250000.25, 'R$ 1.250.000,25'],
  [-1200.5, 'R$ -1.200,50'],
  ['99.999 reais', 'R$ 100,00'],
  [0.1 + 0.2 - 0.3 - 1e-10, 'R$ 0,00'],
  [undefined, 'R$ 0,00'],
])('%j is displayed as %j', (amount, text) => {
  expect(formatAmount(amount)).toBe(text);
});

test('what is no amount shows as zero', () => {
  const log = vi.spyOn(console, 'error').mockReturnValue();
  expect([null, 'grátis', NaN].map(value => formatAmount(value))).toEqual(Array(3).fill('R$ 0,00'));
  expect(log).toHaveBeenCalledTimes(3);
});
