import { digitsAndStars, onlyDigits } from './digits';
import { CNPJ_MASK, CPF_MASK, formatValue } from './documents';
import { formatAmount, formatCurrency } from './money';
import { parseNumber } from './numbers';
import { formatPhone, maskPhone } from './phones';

/** Formats a text while it is typed, and removes characters that don't belong in it. */
export type Mask = (typed: string) => string;

export const MASKS = {
  cpf: typed => formatValue(CPF_MASK, typed),
  cnpj: typed => formatValue(CNPJ_MASK, typed),
  cep: typed => formatValue('#####-###', onlyDigits(typed)),
  phone: phoneMask(formatPhone),
  /** A phone that can't be an 0800 number. */
  ownPhone: phoneMask(maskPhone),
  capitals: typed => typed.toUpperCase(),
  plate: typed => typed.toUpperCase().replace(/[^\p{L}\d]/gu, ''),
  money: typed =>
    isWholeAmount(typed)
      ? formatAmount(parseNumber(typed))
      : formatCurrency(typed.replace(/[^\d-]/g, '').replace(/^(-?)0+(?=\d{3})/, '$1')),
} satisfies Record<string, Mask>;

/** Removes the country code that numbers copied from contacts or chats have: "+55 11 98765-4321". */
function phoneMask(layOut: Mask): Mask {
  return typed => {
    if (/^\+5{0,2}$/.test(typed)) return typed;
    const local = typed.replace(/^[^\d(]*(\+\s*55|55(?=(\D*\d){10,11}\D*$))/, '');
    return layOut(digitsAndStars(local).slice(0, 11));
  };
}

/** Whether it is an amount that was pasted, "50,5" or "R$ 1.000". Typed amounts fill in from the cents. */
function isWholeAmount(typed: string) {
  return /^[^\dR]*\d[\d.]*[.,]\d/.test(typed) || /^\D*\d{1,3}(\.\d{3})+\s*$/.test(typed);
}

export interface Edit {
  readonly text: string;
  readonly caret: number;
}

/** The characters that count; others are punctuation of the mask, also the "R" of "R$". */
const MEANT = /[\p{L}\d*](?!\$)/gu;

/**
 * The text and caret of a field after an input: `typed` formatted, with the caret before the same character as before.
 * `how` is the event's `inputType`. Deleting punctuation deletes the next character instead, since the mask would
 * insert the punctuation again. An inserted text is cut to the space that is left; the text after it stays.
 */
export function applyMask(mask: Mask, before: string, typed: Edit, how = '', longest = Infinity): Edit {
  let head = typed.text.slice(0, typed.caret);
  let tail = typed.text.slice(typed.caret);
  if (mask(typed.text) === before) {
    if (how === 'deleteContentBackward') head = head.replace(/[\d*][^\d*]*$/, '');
    if (how === 'deleteContentForward') tail = tail.replace(/^[^\d*]*[\d*]/, '');
  }
  const fits = (text: string) =>
    text.length <= longest && digitsAndStars(text).endsWith(digitsAndStars(tail));
  while (head.length + tail.length > before.length && !fits(mask(head + tail))) head = head.slice(0, -1);
  const text = mask(head + tail);
  if (text === head + tail) return { text, caret: head.length };
  const following = tail.match(MEANT)?.length ?? 0;
  return { text, caret: following ? ([...text.matchAll(MEANT)].at(-following)?.index ?? 0) : text.length };
}
