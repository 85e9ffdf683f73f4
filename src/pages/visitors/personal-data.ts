import { CondoContact, type ContactType } from '../../models/contact';
import type { File } from '../../models/file';
import { IdDocument } from '../../models/id-document';
import { withChanges } from '../../models/read';
import { documentNumber } from '../../util/documents';
import { MASKS } from '../../util/masks';
import { formatPhone } from '../../util/phones';
import { nameToSave, withFirst } from './contact-update';

/** The fields of personal data, each with the member of a contact that it is read from. The service masks them with "*". */
export const CONTACT_MEMBERS = {
  phone: 'phones',
  email: 'emails',
  cpf: 'ids',
  rg: 'ids',
  birthDate: 'birthDate',
} as const;

export type PersonalField = keyof typeof CONTACT_MEMBERS;
export const PERSONAL_FIELDS = Object.keys(CONTACT_MEMBERS) as PersonalField[];

export type PersonalData = Readonly<Record<PersonalField, string>>;
export const NO_PERSONAL_DATA: PersonalData = { phone: '', email: '', cpf: '', rg: '', birthDate: '' };

/** What the short form of a visitor holds. */
export interface VisitorDraft extends PersonalData {
  readonly name: string;
  readonly type: ContactType | '';
  readonly picture: File | null;
}

/** The contact's values as the service sent them, masked or not. */
export function personalDataOf({ phones, emails, ids, birthDate }: CondoContact): PersonalData {
  const numberOf = (documentType: 'CPF' | 'RG') => ids.find(({ type }) => type === documentType)?.number;
  return {
    phone: phones.find(Boolean) ?? '',
    email: emails.find(Boolean) ?? '',
    cpf: numberOf('CPF') ?? '',
    rg: numberOf('RG') ?? '',
    birthDate,
  };
}

/** Formats unmasked values like those that are typed into the form. */
export function formatPersonalData({ phone, email, cpf, rg, birthDate }: PersonalData): PersonalData {
  return {
    phone: formatPhone(phone),
    email,
    cpf: MASKS.cpf(cpf),
    rg: documentNumber(rg),
    birthDate: birthDate.slice(0, 10),
  };
}

/**
 * What to save of the form. A field that is empty, or still as it was `loaded`, leaves the contact's value as it is.
 * Documents, phones and e-mails that the form doesn't show are kept.
 *
 * Earlier tries may have been stored. So a field that they have `tried` to change is saved as the form shows it, even if that
 * is what was loaded.
 */
export function personalChanges(
  contact: CondoContact,
  draft: VisitorDraft,
  loaded = NO_PERSONAL_DATA,
  tried: readonly PersonalData[] = [],
): Partial<CondoContact> {
  const typed = (field: PersonalField) => {
    const shown = draft[field] || loaded[field];
    return [loaded, ...tried].every(data => data[field] === shown) ? '' : shown;
  };
  return {
    ...nameToSave(contact, draft.name),
    type: draft.type,
    picture: draft.picture,
    birthDate: typed('birthDate') || contact.birthDate,
    ids: withNumber(withNumber(contact.ids, 'RG', typed('rg')), 'CPF', typed('cpf')),
    phones: withTyped(contact, contact.phones, typed('phone')),
    emails: withTyped(contact, contact.emails, typed('email')),
  };
}

/** The contact's phones or e-mails with the typed one in place of the first. */
function withTyped(contact: CondoContact, entries: readonly string[], typed: string): string[] {
  const first = typed || (entries.find(Boolean) ?? '');
  // Only the first one is taken of a new contact from the address book.
  const isNew = !contact._id;
  return withFirst(isNew ? [] : entries, first);
}

function withNumber(ids: IdDocument[], type: 'RG' | 'CPF', number: string): IdDocument[] {
  if (!number) return ids;
  const index = ids.findIndex(document => document.type === type);
  if (index < 0) return [...ids, new IdDocument({ type, number })];
  return ids.with(index, withChanges(ids[index], { number }));
}
