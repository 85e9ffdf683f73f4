import { Capacitor } from '@capacitor/core';

/** False in a browser, where the phone's own facilities have stand-ins. */
export const isPhone = Capacitor.isNativePlatform();

/** The look of Apple's devices; a browser on a Mac counts too. */
export function isIosPlatform() {
  return Capacitor.getPlatform() === 'ios' || /^(iPad|iPhone|MacIntel)$/.test(navigator.platform);
}
