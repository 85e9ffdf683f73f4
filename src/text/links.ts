/** The address when a tap may open it: a web page, a phone call or an e-mail. Nothing otherwise. */
export function safeLink(url?: string | null) {
  const address = url?.trim() ?? '';
  return /^(https?:\/\/|tel:|mailto:)/i.test(address) ? address : undefined;
}

/** The address of a stored file, when it may be opened: other kinds could start anything. */
export function fileLink(url: string) {
  return /^https?:\/\//i.test(url) ? url : undefined;
}
