import { onlyDigits } from './digits';

/**
 * The address when a tap may open it: a web page, a phone call or an e-mail. Nothing otherwise, nor for the app's own host:
 * a phone opens that inside the app, where a page among the downloaded files could read what the app keeps.
 */
export function safeLink(address?: string | null) {
  const link = address?.trim();
  const app = globalThis.location as Location | undefined;
  const { protocol = '', hostname } = (link && parse(link, app?.href)) || {};
  return /^(https?|tel|mailto):$/.test(protocol) && hostname !== app?.hostname ? link : undefined;
}

/** As the web view reads a link on the app's page: without a scheme or its slashes it may lead to the app. */
function parse(link: string, page?: string): Partial<URL> | undefined {
  try {
    return new URL(link, page);
  } catch {
    return undefined;
  }
}

/** The address of a site as people write it, often without a scheme. Nothing for any other kind of address. */
export function siteLink(typed: string) {
  const address = typed.trim();
  if (!address) return undefined;
  return fileLink(/^[a-z][\w+-]*:(?!\d)/i.test(address) ? address : `https://${address}`);
}

/** Opens a chat with a Brazilian number, the message ready to be sent. */
export function whatsAppLink(phone: string, message: string) {
  return `https://api.whatsapp.com/send?phone=55${onlyDigits(phone)}&text=${encodeURIComponent(message)}`;
}

/** The address of a stored file, when it may be opened: other kinds could start anything. */
export function fileLink(url: string) {
  const link = safeLink(url);
  return link && /^http/i.test(link) ? link : undefined;
}
