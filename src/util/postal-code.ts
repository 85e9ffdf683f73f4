import { onlyDigits, type Typed } from './digits';

export function formatCep(value: Typed) {
  return onlyDigits(value).replace(/(\d)(\d{3})$/, '$1-$2');
}
