/*
 * Checks that withWholeDays keeps the condominium's days, whatever the device's time zone, and
 * leaves missing dates null.
 */
import { expect, test } from 'vitest';
import { GateOccurrence } from '../../models/occurrence';
import { withWholeDays } from './liberation';

test("a liberation lasts for the whole of the condominium's days, wherever the phone is", () => {
  // Tokyo is nine hours ahead of UTC, so 15:00Z on the 14th is midnight on the 15th there.
  const sent = new GateOccurrence({ startDate: '2025-05-14T15:00:00Z', endDate: '2025-05-15T15:00:00Z' });
  expect(withWholeDays(sent, 'Asia/Tokyo')).toMatchObject({
    startDate: new Date(2025, 4, 15),
    endDate: new Date(2025, 4, 16, 23, 59, 59, 999),
  });
  expect(withWholeDays(new GateOccurrence({}), 'Asia/Tokyo')).toMatchObject({
    startDate: null,
    endDate: null,
  });
});
