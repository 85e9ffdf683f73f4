import { digitsAndStars, onlyDigits } from './digits';
import { CNPJ_MASK, CPF_MASK, formatValue } from './documents';
import { formatCurrency } from './money';
import { formatPhone } from './phones';

/** Lays out a text while it is typed, and drops what has no place in it. */
export type Mask = (typed: string) => string;

export const MASKS = {
  cpf: typed => formatValue(CPF_MASK, typed),
  cnpj: typed => formatValue(CNPJ_MASK, typed),
  cep: typed => formatValue('#####-###', onlyDigits(typed)),
  // A phone fills in its own number with the country's code.
  phone: typed => formatPhone(digitsAndStars(typed.replace(/^\+55/, '')).slice(0, 11)),
  capitals: typed => typed.toUpperCase(),
  digits: onlyDigits,
  money: typed => formatCurrency(typed.replace(/[^\d-]/g, '').replace(/^(-?)0+(?=\d{3})/, '$1')),
} satisfies Record<string, Mask>;

export interface Edit {
  readonly text: string;
  readonly caret: number;
}

/** What a person means by a text; the rest is the mask's punctuation. */
const MEANT = /[\p{L}\d*]/gu;

/**
 * What a box shows after a key: `typed` laid out, with the caret before the same character as before. `how` is the
 * `inputType` of the browser's event: erasing punctuation, which the mask would put back, erases what stands beyond it.
 */
export function applyMask(mask: Mask, before: string, typed: Edit, how = ''): Edit {
  let head = typed.text.slice(0, typed.caret);
  let tail = typed.text.slice(typed.caret);
  if (mask(typed.text) === before) {
    if (how === 'deleteContentBackward') head = head.replace(/[\d*][^\d*]*$/, '');
    if (how === 'deleteContentForward') tail = tail.replace(/^[^\d*]*[\d*]/, '');
  }
  const text = mask(head + tail);
  if (text === head + tail) return { text, caret: head.length };
  const following = tail.match(MEANT)?.length ?? 0;
  return { text, caret: following ? ([...text.matchAll(MEANT)].at(-following)?.index ?? 0) : text.length };
}
