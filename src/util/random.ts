const LETTERS_AND_DIGITS = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789';

/** Cryptographically random, since it is used as a nonce. */
export function randomString(length: number) {
  const numbers = crypto.getRandomValues(new Uint32Array(length));
  return Array.from(numbers, number => LETTERS_AND_DIGITS[number % LETTERS_AND_DIGITS.length]).join('');
}
