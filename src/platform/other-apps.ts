import { onlyDigits } from '../util/digits';
import { safeLink } from '../util/links';

/**
 * Opens an address in the phone's browser, dialler or mail app. Both native shells do that for every address but the
 * app's own.
 */
export function openOutside(address: string) {
  const link = safeLink(address);
  if (link) open(link, '_blank', 'noopener');
}

export const call = (phone: string) => openOutside(`tel:${onlyDigits(phone)}`);

/** Encodes the address, so that it can't add other recipients or a text. */
export const writeTo = (address: string) =>
  openOutside(`mailto:${address.split('@').map(encodeURIComponent).join('@')}`);
