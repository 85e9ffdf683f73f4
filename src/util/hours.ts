/** Recurrence rules contain hours in UTC, while users choose and see them in their own time zone. */
export function toStoredHour(hour: number) {
  return (hour + hoursBehindUtc() + 24) % 24;
}

export function toShownHour(storedHour: number) {
  return (storedHour - hoursBehindUtc() + 24) % 24;
}

function hoursBehindUtc() {
  return Math.round(new Date().getTimezoneOffset() / 60);
}
