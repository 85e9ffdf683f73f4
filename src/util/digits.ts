/** A value that was typed or sent by the service. */
export type Typed = string | number | null | undefined;

export function onlyDigits(value: Typed) {
  return String(value ?? '').replace(/\D/g, '');
}

/** Keeps the "*" with which the service masks personal data. */
export function digitsAndStars(value: Typed) {
  return String(value ?? '').replace(/[^\d*]/g, '');
}
