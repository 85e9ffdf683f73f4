import { Capacitor } from '@capacitor/core';
import { Geolocation } from '@capacitor/geolocation';
import type { Position } from '../util/distance';

/** The error codes of a browser and of a phone when the user refuses the permission. */
const REFUSALS: unknown[] = [1, 'OS-PLUG-GLOC-0003', 'OS-PLUG-GLOC-0008'];

/** Whether the permission for the exact position is missing. False on iOS, which explains the permission by itself. */
export async function lacksPositionPermission(): Promise<boolean> {
  return Capacitor.getPlatform() !== 'ios' && (await Geolocation.checkPermissions()).location !== 'granted';
}

/** The phone's current position. Asks for the permission if necessary. */
export async function currentPosition(): Promise<Position | 'refused' | 'unavailable'> {
  try {
    const { coords } = await Geolocation.getCurrentPosition({ enableHighAccuracy: true, timeout: 30_000 });
    return { latitude: coords.latitude, longitude: coords.longitude };
  } catch (error) {
    return REFUSALS.includes((error as { code?: unknown }).code) ? 'refused' : 'unavailable';
  }
}
