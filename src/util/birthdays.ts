/** The day that the service keeps as a date in UTC, "YYYY-MM-DD": a birthday is the same in every zone. */
export function utcDay(stored: string) {
  const date = new Date(stored);
  return isNaN(+date) ? '' : date.toISOString().slice(0, 10);
}

/** Whole years since a stored day of birth; null without one. */
export function ageInYears(birthDate: string, today = new Date()) {
  const born = new Date(birthDate);
  if (isNaN(+born)) return null;
  const birthday = new Date(today.getFullYear(), born.getUTCMonth(), born.getUTCDate());
  return Math.max(0, today.getFullYear() - born.getUTCFullYear() - (today < birthday ? 1 : 0));
}
