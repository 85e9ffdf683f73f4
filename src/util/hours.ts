/** Recurrence rules are evaluated in UTC; people tick and read the hours of their own clock. */
export function toStoredHour(hour: number) {
  return (hour + hoursBehindUtc() + 24) % 24;
}

export function toShownHour(storedHour: number) {
  return (storedHour - hoursBehindUtc() + 24) % 24;
}

function hoursBehindUtc() {
  return Math.round(new Date().getTimezoneOffset() / 60);
}
