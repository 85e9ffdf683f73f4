import { asList, isObject, type JsonObject } from './query.ts';

/** Hides the first half of what identifies somebody: "***.***.789-09". Of an e-mail the domain stays. */
function maskText(text: string): string {
  const [name = '', ...domain] = text.split('@');
  let left = Math.ceil(name.replace(/[^\p{L}\d]/gu, '').length / 2);
  return [name.replace(/[\p{L}\d]/gu, sign => (left-- > 0 ? '*' : sign)), ...domain].join('@');
}

/** A dependent's hidden date of birth lies in the year 3000. */
const maskDate = (date: string) => date.replace(/^\d{4}/, '3000');

function mask(value: unknown, hideOne: (text: string) => string): unknown {
  if (Array.isArray(value)) return value.map(one => mask(one, hideOne));
  if (isObject(value)) return { ...value, number: mask(value['number'], hideOne) };
  return typeof value === 'string' ? hideOne(value) : value;
}

/** The personal fields of a kind of record. Each has a route of its own that shows it in the clear. */
export const personalFields = {
  users: { phones: maskText, email: maskText, ids: maskText },
  contacts: { phones: maskText, emails: maskText, ids: maskText, birthDate: maskText },
  partners: { phones: maskText, emails: maskText },
  dependents: { cpf: maskText, rg: maskText, phone: maskText, birthDate: maskDate },
};

export function maskPersonalFields(collection: keyof typeof personalFields, record: JsonObject): JsonObject {
  const fields = Object.entries(personalFields[collection]).filter(([field]) => field in record);
  return {
    ...record,
    ...Object.fromEntries(fields.map(([field, how]) => [field, mask(record[field], how)])),
  };
}

/** A form returns what it was shown: a value that is still hidden stands for the one that is kept. */
export function restoreMasked(field: string, sent: unknown, kept: unknown): unknown {
  if (typeof sent === 'string') return isMasked(field, sent) ? kept : sent;
  if (!Array.isArray(sent)) return sent;
  return sent.flatMap(one => {
    if (!textOf(one).includes('*')) return [one];
    const counterpart: unknown = asList(kept).find(old => bare(maskText(textOf(old))) === bare(textOf(one)));
    if (counterpart === undefined) return [];
    return [isObject(one) ? { ...one, number: textOf(counterpart) } : counterpart];
  });
}

const isMasked = (field: string, text: string) =>
  text.includes('*') || (field === 'birthDate' && text.startsWith('3000'));

const textOf = (value: unknown) => String((isObject(value) ? value['number'] : value) ?? '');

const bare = (text: string) => text.replace(/[^\p{L}\d*@]/gu, '');
