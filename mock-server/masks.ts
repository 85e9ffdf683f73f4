import { asList, isObject, type JsonObject } from './query.ts';
import type { Collection } from './collections.ts';

/** Masks the first half of what identifies somebody: "***.***.789-09". The domain of an e-mail address stays readable. */
function maskText(text: string): string {
  const [name = '', ...domain] = text.split('@');
  let charactersToMask = Math.ceil(name.replace(/[^\p{L}\d]/gu, '').length / 2);
  const masked = name.replace(/[\p{L}\d]/gu, character => (charactersToMask-- > 0 ? '*' : character));
  return [masked, ...domain].join('@');
}

/** The masked date of birth of a dependent is in the year 3000. */
const maskDate = (date: string) => date.replace(/^\d{4}/, '3000');

/** Masks a text, each text of a list, or the number of an identity document. */
function mask(value: unknown, maskOne: (text: string) => string): unknown {
  if (Array.isArray(value)) return value.map(item => mask(item, maskOne));
  if (isObject(value)) return { ...value, number: mask(value['number'], maskOne) };
  return typeof value === 'string' ? maskOne(value) : value;
}

/**
 * The personal fields of some collections, and how each is masked. All replies have these fields masked, except those of
 * routes made with `unmasked`, which send one of the fields in full.
 */
export const personalFields: Partial<Record<Collection, Record<string, (text: string) => string>>> = {
  users: { phones: maskText, email: maskText, ids: maskText },
  contacts: { phones: maskText, emails: maskText, ids: maskText, birthDate: maskText },
  partners: { phones: maskText, emails: maskText },
  dependents: { cpf: maskText, rg: maskText, phone: maskText, birthDate: maskDate },
};

export function maskPersonalFields(collection: Collection, record: JsonObject): JsonObject {
  const masked = { ...record };
  for (const [field, maskOne] of Object.entries(personalFields[collection] ?? {})) {
    if (field in record) masked[field] = mask(record[field], maskOne);
  }
  return masked;
}

/** A form sends back what it was shown. Where a value is still masked, the stored one is kept. */
export function restoreMasked(field: string, sent: unknown, stored: unknown): unknown {
  if (typeof sent === 'string') return isMasked(field, sent) ? stored : sent;
  if (!Array.isArray(sent)) return sent;
  return sent.flatMap(item => {
    if (!textOf(item).includes('*')) return [item];
    const original = asList(stored).find(other => isSameText(maskText(textOf(other)), textOf(item)));
    if (original === undefined) return [];
    return [isObject(item) ? { ...item, number: textOf(original) } : original];
  });
}

const isMasked = (field: string, text: string) =>
  text.includes('*') || (field === 'birthDate' && text.startsWith('3000'));

/** The text itself, or the number of an identity document. */
const textOf = (value: unknown) => String((isObject(value) ? value['number'] : value) ?? '');

/** Punctuation doesn't count: a form may have changed it. */
function isSameText(one: string, other: string) {
  const withoutPunctuation = (text: string) => text.replace(/[^\p{L}\d*@]/gu, '');
  return withoutPunctuation(one) === withoutPunctuation(other);
}
