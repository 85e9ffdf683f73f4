import { digitsAndStars, type Typed } from './digits';

/** (11) 98765-4321, (11) 3456-7890 or 0800 123 4567, also while it is being typed. */
export function formatPhone(value: Typed) {
  const number = digitsAndStars(value);
  return number.startsWith('0800') ? number.replace(/^(\d{4})(\d{3})(\d{4})/, '$1 $2 $3') : maskPhone(number);
}

/** A laid-out number with its area code and eight or nine digits, or none at all. */
export function isPhoneOrEmpty(phone: string) {
  return !phone || phone.length === 14 || phone.length === 15;
}

/** The same layout where 0800 numbers have no place. */
export function maskPhone(value: Typed) {
  return digitsAndStars(value)
    .replace(/^(\d{2})(?=\d)/, '($1) ')
    .replace(/(\d)(\d{4})$/, '$1-$2');
}

/** The area code stands in parentheses even when the service hides what follows it. */
export function formatUserPhone(value: Typed) {
  return digitsAndStars(value)
    .replace(/^(\d{2})/, '($1) ')
    .replace(/(\d{4})$/, '-$1');
}
