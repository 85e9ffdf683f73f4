import { expect, test } from 'vitest';
import { formatPhone, formatUserPhone, maskPhone } from './phones';
import { formatCep } from './postal-code';

test.each([
  ['11', '11', '11', '(11) '],
  ['119', '(11) 9', '(11) 9', '(11) 9'],
  ['1134567890', '(11) 3456-7890', '(11) 3456-7890', '(11) 3456-7890'],
  ['(11) 98765-4321', '(11) 98765-4321', '(11) 98765-4321', '(11) 98765-4321'],
  ['08001234567', '0800 123 4567', '(08) 00123-4567', '(08) 00123-4567'],
  ['0800 123', '0800123', '(08) 0-0123', '(08) 0-0123'],
  ['11*****4321', '11*****4321', '11*****4321', '(11) *****-4321'],
  [undefined, '', '', ''],
])('phone %j', (phone, formatted, masked, ofUser) => {
  expect([formatPhone(phone), maskPhone(phone), formatUserPhone(phone)]).toEqual([formatted, masked, ofUser]);
});

test.each([
  ['123', '123'],
  ['1234', '1-234'],
  ['01310-100', '01310-100'],
  [1310100, '1310-100'],
])('postal code %j reads %j', (code, text) => {
  expect(formatCep(code)).toBe(text);
});
