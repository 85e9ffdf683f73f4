import type { CondoType } from '../../models/condo';
import { type Body, pick } from '../../models/read';
import { midnightOf } from '../../util/days';
import { onlyDigits } from '../../util/digits';

/** The initial value of the form for a new unit. Each type of condominium shows some of the fields. */
export const NEW_UNIT = {
  number: '',
  block: '',
  identification: '',
  extensionLine: '',
  obs: '',
  // Houses
  zipCode: '',
  address: '',
  lot: '',
  // Business rooms
  company: '',
  lineOfWork: '',
  cnpj: '',
  lessee: '',
  phone1: '',
  phone2: '',
  email1: '',
  email2: '',
  contract: { startDate: '', endDate: '' },
};

type NewUnit = typeof NEW_UNIT;

export function newUnitBody(type: CondoType, typed: NewUnit): Body {
  return {
    ...pick(typed, ['block', 'number', 'identification', 'extensionLine', 'obs']),
    ...(type === 'HOUSE' && pick(typed, ['zipCode', 'address', 'lot'])),
    ...(type === 'BUSINESS' && businessBody(typed)),
    type,
  };
}

function businessBody(typed: NewUnit): Body {
  const phones = [typed.phone1, typed.phone2].filter(Boolean).map(onlyDigits);
  const emails = [typed.email1, typed.email2].filter(Boolean).map(email => email.trim().toLowerCase());
  // The service gets the filled-in ones as lists, and the empty ones as they stand in the form.
  const empty = (['phone1', 'phone2', 'email1', 'email2'] as const).filter(key => !typed[key]);
  const { startDate, endDate } = typed.contract;
  return {
    ...pick(typed, ['company', 'lineOfWork', 'lessee', ...empty]),
    cnpj: onlyDigits(typed.cnpj),
    contract: { startDate: midnightOf(startDate), endDate: midnightOf(endDate), status: '' },
    ...(phones.length > 0 && { phones }),
    ...(emails.length > 0 && { emails }),
  };
}
