import { Capacitor } from '@capacitor/core';

/** False in a browser, where this folder has fallbacks for the phone's features. */
export const isPhone = Capacitor.isNativePlatform();

/** Whether Ionic shows its iOS style; also true in a browser on a Mac. */
export function isIosPlatform() {
  return Capacitor.getPlatform() === 'ios' || /^(iPad|iPhone|MacIntel)$/.test(navigator.platform);
}
