import { registerPlugin } from '@capacitor/core';
import { isPhone } from './platform';

interface Shared {
  /** The subject, where it becomes an e-mail. */
  readonly title?: string;
  readonly text?: string;
  readonly url?: string;
  /** On a phone their places, in a browser themselves. */
  readonly files?: string[] | File[];
}

/** A web view has no sheet on every phone, so the phone's own is asked. */
const phone = registerPlugin<{ share(content: Shared & { dialogTitle: string }): Promise<unknown> }>('Share');

/** Offers something to the person's other apps. Fails where that can't be done; a sheet merely closed is no failure. */
export async function share(content: Shared): Promise<void> {
  try {
    await (isPhone
      ? phone.share({ ...content, dialogTitle: 'Compartilhar' })
      : navigator.share(content as ShareData));
  } catch (error) {
    if (!/abort|cancel/i.test(String(error))) throw error;
  }
}
