import { asList, isRecord, type Query } from './query.ts';

/** Hides the first half of what identifies somebody: "***.***.789-09". Of an e-mail the domain stays. */
export function hideText(text: string): string {
  const [name = '', ...domain] = text.split('@');
  let left = Math.ceil(name.replace(/[^\p{L}\d]/gu, '').length / 2);
  return [name.replace(/[\p{L}\d]/gu, sign => (left-- > 0 ? '*' : sign)), ...domain].join('@');
}

/** A hidden date lies in the year 3000. */
const hideDate = (date: string) => date.replace(/^\d{4}/, '3000');

function hide(value: unknown, field: string): unknown {
  if (Array.isArray(value)) return value.map(one => hide(one, field));
  if (isRecord(value)) return { ...value, number: hide(value['number'], field) };
  if (typeof value !== 'string') return value;
  return field === 'birthDate' ? hideDate(value) : hideText(value);
}

/** Personal fields that only their own route shows in the clear. */
function personal(fields: string[], secret: string[] = []) {
  return {
    fields,
    hide: (record: Query): Query => {
      const shown = { ...record };
      for (const field of fields) if (field in shown) shown[field] = hide(shown[field], field);
      for (const field of secret) delete shown[field];
      return shown;
    },
  };
}

export const personalFields = {
  users: personal(['phones', 'email', 'ids'], ['login', 'panicWord', 'params']),
  contacts: personal(['phones', 'emails', 'ids', 'birthDate']),
  dependents: personal(['cpf', 'rg', 'phone', 'birthDate']),
};

/** A form returns what it was shown: a value that is still hidden stands for the one that is kept. */
export function restoreHidden(field: string, sent: unknown, kept: unknown): unknown {
  if (typeof sent === 'string') return sent.includes(field === 'birthDate' ? '3000' : '*') ? kept : sent;
  if (!Array.isArray(sent)) return sent;
  return sent.map(one => {
    if (!textOf(one).includes('*')) return one;
    const counterpart: unknown = asList(kept).find(old => bare(hideText(textOf(old))) === bare(textOf(one)));
    return isRecord(one) ? { ...one, number: textOf(counterpart) } : counterpart;
  });
}

const textOf = (value: unknown) => String((isRecord(value) ? value['number'] : value) ?? '');

const bare = (text: string) => text.replace(/[^\p{L}\d*@]/gu, '');
