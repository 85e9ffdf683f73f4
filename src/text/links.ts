import { onlyDigits } from './digits';

/** The address when a tap may open it: a web page, a phone call or an e-mail. Nothing otherwise. */
export function safeLink(url?: string | null) {
  const address = url?.trim() ?? '';
  return /^(https?:\/\/|tel:|mailto:)/i.test(address) ? address : undefined;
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
  return /^https?:\/\//i.test(url) ? url : undefined;
}
