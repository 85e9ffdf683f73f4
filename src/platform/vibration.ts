import { Haptics } from '@capacitor/haptics';
import { isPhone } from './platform';

/** Milliseconds, in turn, to vibrate and to pause. */
export async function vibrate(...pattern: number[]) {
  if (!isPhone) {
    navigator.vibrate?.(pattern);
    return;
  }
  for (const [place, duration] of pattern.entries()) {
    if (place % 2 === 0) await Haptics.vibrate({ duration });
    await new Promise(done => setTimeout(done, duration));
  }
}
