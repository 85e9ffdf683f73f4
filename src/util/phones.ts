import { digitsAndStars, type Typed } from './digits';

/** Formats a phone as (11) 98765-4321, (11) 3456-7890 or 0800 123 4567, also an incomplete one. */
export function formatPhone(value: Typed) {
  const number = digitsAndStars(value);
  return number.startsWith('0800') ? number.replace(/^(\d{4})(\d{3})(\d{4})/, '$1 $2 $3') : maskPhone(number);
}

/** Whether it is a formatted number with area code and eight or nine digits, or empty. */
export function isPhoneOrEmpty(phone: string) {
  return !phone || phone.length === 14 || phone.length === 15;
}

/** The same without the format for 0800 numbers. */
export function maskPhone(value: Typed) {
  return digitsAndStars(value)
    .replace(/^(\d{2})(?=\d)/, '($1) ')
    .replace(/(\d)(\d{4})$/, '$1-$2');
}

/** Formats a phone whose last digits may be masked with "*". */
export function formatUserPhone(value: Typed) {
  return digitsAndStars(value)
    .replace(/^(\d{2})/, '($1) ')
    .replace(/(\d{4})$/, '-$1');
}
