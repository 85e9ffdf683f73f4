/**
 * The day of a birthday, "YYYY-MM-DD". The service stores it as a date in UTC, so that it is the same in every time
 * zone.
 */
export function utcDay(stored: string | number) {
  const date = new Date(stored);
  return isNaN(+date) ? '' : date.toISOString().slice(0, 10);
}

/** The age in years; null without a birth date. */
export function ageInYears(birthDate: string, today = new Date()) {
  const born = new Date(birthDate);
  if (isNaN(+born)) return null;
  const birthday = new Date(today.getFullYear(), born.getUTCMonth(), born.getUTCDate());
  return Math.max(0, today.getFullYear() - born.getUTCFullYear() - (today < birthday ? 1 : 0));
}
