/*
 * Checks the validation of CPF and CNPJ numbers and the layouts for showing them. The invalid rows
 * break one rule at a time: a wrong check digit, a wrong length or one digit repeated.
 */
import { expect, test } from 'vitest';
import {
  CNPJ_MASK,
  CPF_MASK,
  documentNumber,
  formatCnpjToShow,
  formatValue,
  isValidCNPJ,
  isValidCPF,
  maskCnpj,
} from './documents';

// For 529982247 the weighted sum is 295, which leaves 9 when divided by 11, so the first check
// digit is 11 - 9 = 2. Repeated digits such as 00000000000 pass that sum and need their own rule.
test.each([
  ['529.982.247-25', true],
  ['52998224725', true],
  ['52998224735', false],
  ['52998224724', false],
  ['5299822472', false],
  ['00000000000', false],
  ['11111111111', false],
  ['11144477735', true],
  ['', false],
])('CPF %j: %j', (cpf, valid) => {
  expect(isValidCPF(cpf)).toBe(valid);
});

test.each([
  ['11.222.333/0001-81', true],
  ['11222333000171', false],
  ['11222333000180', false],
  ['1122233300018', false],
  ['112223330001811', false],
])('CNPJ %j: %j', (cnpj, valid) => {
  expect(isValidCNPJ(cnpj)).toBe(valid);
});

test.each([
  ['', ''],
  ['123', '123'],
  ['12345', '123.45'],
  ['529.982.247-25', '529.982.247-25'],
  ['***98224***999', '***.982.24*-**'],
])('a CPF grows while it is typed: %j reads %j', (typed, text) => {
  expect(formatValue(CPF_MASK, typed)).toBe(text);
});

test('a mask drops what it has no place for', () => {
  expect(formatValue(CNPJ_MASK, '112223330001819')).toBe('11.222.333/0001-81');
});

test('other layouts wait for the whole number and keep hidden digits', () => {
  // Twelve digits are enough for the layout, which then ends in a dash.
  expect(maskCnpj('11.222.333/0001')).toBe('11.222.333/0001-');
  // The stars break the run of twelve digits, so only the punctuation goes.
  expect(maskCnpj('11.222.***/0001-81')).toBe('11222***000181');
  expect(formatCnpjToShow('11.222.333/0001-81')).toBe('11.222.333/0001-81');
  expect(formatCnpjToShow(null)).toBe('');
});

test('a document number keeps its letters', () => {
  expect(documentNumber(' 12.345.678-X ')).toBe('12345678X');
});
