/** What a person typed or the service sent: a text, a number, or nothing. */
export type Typed = string | number | null | undefined;

export function onlyDigits(value: Typed) {
  return String(value ?? '').replace(/\D/g, '');
}

/** The service hides parts of personal data behind "*", and they stay hidden in every layout. */
export function digitsAndStars(value: Typed) {
  return String(value ?? '').replace(/[^\d*]/g, '');
}
