import { CondoContact, type ContactType } from '../../models/contact';
import type { File } from '../../models/file';
import { IdDocument } from '../../models/id-document';
import { changed } from '../../models/read';
import { documentNumber } from '../../util/documents';
import { MASKS } from '../../util/masks';
import { formatPhone } from '../../util/phones';
import { splitName } from '../../util/words';
import { withFirst } from './contact-update';

/** What the service hides a part of, each with the member of a contact that holds it. */
export const MEMBERS = {
  phone: 'phones',
  email: 'emails',
  cpf: 'ids',
  rg: 'ids',
  birthDate: 'birthDate',
} as const;

export type PersonalField = keyof typeof MEMBERS;
export const PERSONAL_FIELDS = Object.keys(MEMBERS) as PersonalField[];
export const NO_PERSONAL_DATA = { phone: '', email: '', cpf: '', rg: '', birthDate: '' };

/** What the short form of a visitor holds. */
export interface VisitorDraft extends Readonly<Record<PersonalField, string>> {
  readonly name: string;
  readonly type: ContactType | '';
  readonly picture: File | null;
}

/** As they came, masked or not. */
export function personalDataOf({
  phones,
  emails,
  ids,
  birthDate,
}: CondoContact): Record<PersonalField, string> {
  const numberOf = (kind: string) => ids.find(({ type }) => type === kind)?.number ?? '';
  const [phone, email] = [phones, emails].map(entries => entries.find(Boolean) ?? '');
  return { phone, email, cpf: numberOf('CPF'), rg: numberOf('RG'), birthDate };
}

/** Values in the clear, laid out as if they had been typed. */
export function asTyped({ phone, email, cpf, rg, birthDate }: Record<PersonalField, string>) {
  return {
    phone: formatPhone(phone),
    email,
    cpf: MASKS.cpf(cpf),
    rg: documentNumber(rg),
    birthDate: birthDate.slice(0, 10),
  };
}

/** A field that is left empty keeps what the contact has; so do the entries and pictures that the form doesn't show. */
export function personalChanges(contact: CondoContact, draft: VisitorDraft): Partial<CondoContact> {
  // Of somebody from the address book, one phone and one e-mail are taken.
  const entries = (known: string[], typed: string) =>
    withFirst(contact._id ? known : [], typed || (known.find(Boolean) ?? ''));
  return {
    ...splitName(draft.name),
    type: draft.type,
    picture: draft.picture,
    birthDate: draft.birthDate || contact.birthDate,
    ids: withNumber(withNumber(contact.ids, 'RG', draft.rg), 'CPF', draft.cpf),
    phones: entries(contact.phones, draft.phone),
    emails: entries(contact.emails, draft.email),
  };
}

function withNumber(ids: IdDocument[], type: 'RG' | 'CPF', number: string): IdDocument[] {
  if (!number) return ids;
  const place = ids.findIndex(document => document.type === type);
  return place < 0
    ? [...ids, new IdDocument({ type, number })]
    : ids.with(place, changed(ids[place], { number }));
}
