import { onlyDigits } from '../util/digits';
import { safeLink } from '../util/links';

/** Hands an address to the phone's browser, dialler or mail app: both shells pass on what isn't the app's own. */
export function openOutside(address: string) {
  const link = safeLink(address);
  if (link) open(link, '_blank', 'noopener');
}

export const call = (phone: string) => openOutside(`tel:${onlyDigits(phone)}`);

/** The address alone: nothing in it can add a recipient or a text. */
export const writeTo = (address: string) =>
  openOutside(`mailto:${address.split('@').map(encodeURIComponent).join('@')}`);
