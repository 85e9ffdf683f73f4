import { Capacitor } from '@capacitor/core';
import { Geolocation } from '@capacitor/geolocation';
import type { Position } from '../util/distance';

/** What a browser and what a phone say when the person does not allow it. */
const REFUSALS: unknown[] = [1, 'OS-PLUG-GLOC-0003', 'OS-PLUG-GLOC-0008'];

/** Whether the app has yet to be allowed the exact position. An iPhone explains that itself, when it asks. */
export async function lacksPositionPermission(): Promise<boolean> {
  return Capacitor.getPlatform() !== 'ios' && (await Geolocation.checkPermissions()).location !== 'granted';
}

/** Where the phone is now, as exactly as it can tell. The phone asks for the permission where it must. */
export async function currentPosition(): Promise<Position | 'refused' | 'unavailable'> {
  try {
    const { coords } = await Geolocation.getCurrentPosition({ enableHighAccuracy: true, timeout: 30_000 });
    return { latitude: coords.latitude, longitude: coords.longitude };
  } catch (error) {
    return REFUSALS.includes((error as { code?: unknown }).code) ? 'refused' : 'unavailable';
  }
}
