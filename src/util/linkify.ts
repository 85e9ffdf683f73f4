import { safeLink } from './links';

/** A part of a text: plain text, a link, or a tag ("#obra", "@sindico"). */
export interface Stretch {
  readonly text: string;
  readonly link?: string;
  readonly isTag?: boolean;
}

const MAIL = /[\w.+-]{1,64}@[\w-]+(?:\.[\w-]+)+/;
const WEB =
  /(?:https?:\/\/|www\.)[^\s<>"]*[^\s<>".,;:!?)]|(?:[\w-]{1,63}\.){1,4}(?:com|org|net|br)\b(?:\/\S*[\w/])?/;
const TAG = /[#@]\p{L}[\p{L}\d_]*/u;
const FOUND = new RegExp(`(?<![\\p{L}\\d])(${MAIL.source}|${WEB.source}|${TAG.source})`, 'iu');

/** Splits a text at its links and tags. */
export function linkify(typed: string): Stretch[] {
  return typed
    .split(FOUND)
    .map((text, place) => (place % 2 ? found(text) : { text }))
    .filter(({ text }) => text);
}

function found(text: string): Stretch {
  if (/^[#@]/.test(text)) return { text, isTag: true };
  if (/^https?:/i.test(text)) return { text, link: safeLink(text) };
  return { text, link: safeLink(/^[^/]+@/.test(text) ? `mailto:${text}` : `https://${text}`) };
}
