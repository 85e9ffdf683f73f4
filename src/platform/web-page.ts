import { safeLink } from '../text/links';

/** Shows a page of the web over the app. An address that no tap may open shows nothing. */
export function showWebPage(address: string) {
  const link = safeLink(address);
  if (link) open(link, '_blank', 'noopener');
}
