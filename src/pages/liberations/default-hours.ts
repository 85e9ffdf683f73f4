import { storage } from '../../platform/storage';
import type { Hours } from './schedule';

/** Used until other hours are saved on this device. */
export const FALLBACK_HOURS: Hours = { startTime: '08:00', endTime: '17:00' };

/** The hours that each day of a new liberation starts with. They are stored on the device, for all its users. */
export async function readDefaultHours(): Promise<Hours> {
  const [start, end] = await Promise.all([
    storage.get('defaultInitialHour'),
    storage.get('defaultFinalHour'),
  ]);
  return {
    startTime: timeOf(start, FALLBACK_HOURS.startTime),
    endTime: timeOf(end, FALLBACK_HOURS.endTime),
  };
}

export async function storeDefaultHours({ startTime, endTime }: Hours) {
  await storage.set('defaultInitialHour', startTime);
  await storage.set('defaultFinalHour', endTime);
}

/** "HH:mm" from a stored text such as "8:00" or "8". A text without an hour gives the fallback's. */
function timeOf(stored: unknown, fallback: string): string {
  const [, hour, minute = ''] = /^(\d{0,2})(?::(\d{0,2}))?$/.exec(String(stored ?? '')) ?? [];
  return `${(hour || fallback.slice(0, 2)).padStart(2, '0')}:${minute.padStart(2, '0')}`;
}
