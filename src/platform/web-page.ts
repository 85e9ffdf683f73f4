import { safeLink } from '../util/links';
import { openOutside } from './other-apps';
import { isPhone } from './platform';

/** Opens a web page in a browser over the app. Does nothing for an address that `safeLink` refuses. */
export async function showWebPage(address: string) {
  const link = safeLink(address);
  if (!link) return;
  if (isPhone && /^https?:/i.test(link)) {
    const { Browser } = await import('@capacitor/browser');
    await Browser.open({ url: link, toolbarColor: '#f8c336' });
  } else openOutside(link);
}
