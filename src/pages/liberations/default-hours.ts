import { storage } from '../../platform/storage';
import type { Hours } from './schedule';

/** Until somebody chooses others on this device. */
export const USUAL_HOURS: Hours = { startTime: '08:00', endTime: '17:00' };

/** The hours that the days of a new liberation start with. They belong to the device, whoever uses it. */
export async function readDefaultHours(): Promise<Hours> {
  const [start, end] = await Promise.all([
    storage.get('defaultInitialHour'),
    storage.get('defaultFinalHour'),
  ]);
  return { startTime: timeOf(start, USUAL_HOURS.startTime), endTime: timeOf(end, USUAL_HOURS.endTime) };
}

export async function storeDefaultHours({ startTime, endTime }: Hours) {
  await storage.set('defaultInitialHour', startTime);
  await storage.set('defaultFinalHour', endTime);
}

function timeOf(stored: unknown, usual: string): string {
  const [, hour, minute = ''] = /^(\d{0,2})(?::(\d{0,2}))?$/.exec(String(stored ?? '')) ?? [];
  return `${(hour || usual.slice(0, 2)).padStart(2, '0')}:${minute.padStart(2, '0')}`;
}
