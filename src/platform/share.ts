import { registerPlugin } from '@capacitor/core';
import { isPhone } from './platform';

interface Shared {
  /** The subject, if it is shared by e-mail. */
  readonly title?: string;
  readonly text?: string;
  readonly url?: string;
  /** Paths on a phone, files in a browser. */
  readonly files?: string[] | File[];
}

/** The native share sheet, since not every web view has one. */
const phone = registerPlugin<{ share(content: Shared & { dialogTitle: string }): Promise<unknown> }>('Share');

/** Opens the share sheet. Fails if there is none; closing the sheet is no failure. */
export async function share(content: Shared): Promise<void> {
  try {
    await (isPhone
      ? phone.share({ ...content, dialogTitle: 'Compartilhar' })
      : navigator.share(content as ShareData));
  } catch (error) {
    if (!/abort|cancel/i.test(String(error))) throw error;
  }
}
