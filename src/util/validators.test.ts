import { afterEach, expect, test, vi } from 'vitest';
import { hasFirstAndLastName, validBirthDate, validEmail } from './validators';

afterEach(() => vi.useRealTimers());

test.each([
  ['ana.souza+casa@mail.exemplo.com.br', true],
  ['"ana souza"@exemplo.com', true],
  ['ana@[192.168.0.1]', true],
  ['ANA@EXEMPLO.COM', true],
  ['ana@exemplo.c', false],
  ['ana..souza@exemplo.com', false],
  ['ana souza@exemplo.com', false],
  ['ana@exemplo', false],
  ['ana@exemplo.com ', false],
  ['<ana@exemplo.com>', false],
])('e-mail %j: %j', (email, valid) => {
  expect(validEmail(email)).toBe(valid);
});

test.each([
  ['1990-02-28', true],
  ['1990-02-30', false],
  ['1990-13-01', false],
  ['1990-1-1', false],
  ['01/01/1990', false],
  ['1990', false],
  ['2024-05-10', true],
  ['2024-05-11', false],
  ['1914-05-10', false],
  ['1914-05-11', true],
])('birth date %j on 10 May 2024: %j', (day, valid) => {
  vi.useFakeTimers({ now: new Date('2024-05-10T12:00:00Z') });
  expect(validBirthDate(day)).toBe(valid);
});

test('a full name has two words', () => {
  expect(['', 'Ana', ' Ana ', 'Ana  Souza'].map(hasFirstAndLastName)).toEqual([false, false, false, true]);
});
