import { onlyDigits } from './digits';

/**
 * The address if a tap may open it: http, https, tel or mailto. Undefined for any other, and for the app's own host: a
 * phone would open it inside the app, where a downloaded file could read the app's data.
 */
export function safeLink(address?: string | null) {
  const link = address?.trim();
  const app = globalThis.location as Location | undefined;
  const { protocol = '', hostname } = (link && parse(link, app?.href)) || {};
  return /^(https?|tel|mailto):$/.test(protocol) && hostname !== app?.hostname ? link : undefined;
}

/** Resolves the link as the web view does: one without a scheme may lead to the app itself. */
function parse(link: string, page?: string): Partial<URL> | undefined {
  try {
    return new URL(link, page);
  } catch {
    return undefined;
  }
}

/** The address of a website, which people often type without "https://". Undefined for any other kind of address. */
export function siteLink(typed: string) {
  const address = typed.trim();
  if (!address) return undefined;
  return fileLink(/^[a-z][\w+-]*:(?!\d)/i.test(address) ? address : `https://${address}`);
}

/** A link to a WhatsApp chat with a Brazilian number, with the message filled in. */
export function whatsAppLink(phone: string, message: string) {
  return `https://api.whatsapp.com/send?phone=55${onlyDigits(phone)}&text=${encodeURIComponent(message)}`;
}

/** The address of a stored file if it is http or https; others could run code or open other apps. */
export function fileLink(url: string) {
  const link = safeLink(url);
  return link && /^http/i.test(link) ? link : undefined;
}
