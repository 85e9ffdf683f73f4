import { digitsAndStars, onlyDigits, type Typed } from './digits';

export const CPF_MASK = '###.###.###-##';
export const CNPJ_MASK = '##.###.###/####-##';

export function isValidCPF(value: Typed) {
  const digits = onlyDigits(value);
  const isOneDigitRepeated = /^(\d)\1*$/.test(digits);
  return digits.length === 11 && !isOneDigitRepeated && hasCheckDigits(digits, 11);
}

export function isValidCNPJ(value: Typed) {
  const digits = onlyDigits(value);
  return digits.length === 14 && hasCheckDigits(digits, 9);
}

/** Formats a number with at least 12 digits as a CNPJ, and leaves others as they are. */
export function maskCnpj(value: Typed) {
  return formatCnpjToShow(digitsAndStars(value));
}

export function formatCnpjToShow(value: Typed) {
  return String(value ?? '').replace(/(\d{2})(\d{3})(\d{3})(\d{4})/g, '$1.$2.$3/$4-');
}

/** Fills the "#" of a mask, also with a part of the value: "12345" in a CPF mask gives "123.45". */
export function formatValue(mask: string, value: Typed = '') {
  const characters = [...digitsAndStars(value)];
  let result = '';
  for (const place of mask) {
    if (!characters.length) break;
    result += place === '#' ? characters.shift() : place;
  }
  return result;
}

/** The number of an RG, passport or school record without punctuation. Letters stay: an RG can end in X. */
export function documentNumber(value: Typed) {
  return String(value ?? '').replace(/[^a-z\d*]/gi, '');
}

function hasCheckDigits(digits: string, heaviest: number) {
  return [2, 1].every(
    fromEnd => checkDigit(digits.slice(0, -fromEnd), heaviest) === Number(digits.at(-fromEnd)),
  );
}

/** The weights go from 2 at the last digit up to `heaviest`, then start again at 2. */
function checkDigit(digits: string, heaviest: number) {
  const sum = [...digits]
    .reverse()
    .reduce((total, digit, place) => total + Number(digit) * (2 + (place % (heaviest - 1))), 0);
  const result = 11 - (sum % 11);
  return result > 9 ? 0 : result;
}
