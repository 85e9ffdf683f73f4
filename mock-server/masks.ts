import { asList, isRecord, type Query } from './query.ts';

/** Hides the first half of what identifies somebody: "***.***.789-09". Of an e-mail the domain stays. */
function hideText(text: string): string {
  const [name = '', ...domain] = text.split('@');
  let left = Math.ceil(name.replace(/[^\p{L}\d]/gu, '').length / 2);
  return [name.replace(/[\p{L}\d]/gu, sign => (left-- > 0 ? '*' : sign)), ...domain].join('@');
}

/** A dependent's hidden date of birth lies in the year 3000. */
const hideDate = (date: string) => date.replace(/^\d{4}/, '3000');

function hide(value: unknown, hideOne: (text: string) => string): unknown {
  if (Array.isArray(value)) return value.map(one => hide(one, hideOne));
  if (isRecord(value)) return { ...value, number: hide(value['number'], hideOne) };
  return typeof value === 'string' ? hideOne(value) : value;
}

/** The personal fields of a kind of record. Each has a route of its own that shows it in the clear. */
export const personalFields = {
  users: { phones: hideText, email: hideText, ids: hideText },
  contacts: { phones: hideText, emails: hideText, ids: hideText, birthDate: hideText },
  partners: { phones: hideText, emails: hideText },
  dependents: { cpf: hideText, rg: hideText, phone: hideText, birthDate: hideDate },
};

export function hidePersonal(collection: keyof typeof personalFields, record: Query): Query {
  const fields = Object.entries(personalFields[collection]).filter(([field]) => field in record);
  return {
    ...record,
    ...Object.fromEntries(fields.map(([field, how]) => [field, hide(record[field], how)])),
  };
}

/** A form returns what it was shown: a value that is still hidden stands for the one that is kept. */
export function restoreHidden(field: string, sent: unknown, kept: unknown): unknown {
  if (typeof sent === 'string') return isHidden(field, sent) ? kept : sent;
  if (!Array.isArray(sent)) return sent;
  return sent.flatMap(one => {
    if (!textOf(one).includes('*')) return [one];
    const counterpart: unknown = asList(kept).find(old => bare(hideText(textOf(old))) === bare(textOf(one)));
    if (counterpart === undefined) return [];
    return [isRecord(one) ? { ...one, number: textOf(counterpart) } : counterpart];
  });
}

const isHidden = (field: string, text: string) =>
  text.includes('*') || (field === 'birthDate' && text.startsWith('3000'));

const textOf = (value: unknown) => String((isRecord(value) ? value['number'] : value) ?? '');

const bare = (text: string) => text.replace(/[^\p{L}\d*@]/gu, '');
