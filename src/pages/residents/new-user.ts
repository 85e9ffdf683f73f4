/*
 * Gives the form its blank start and turns what was typed into the body that creates a user.
 * Names, phones and documents are brought into shape on the way, and the picture goes in as its
 * identifier alone.
 */
import { File } from '../../models/file';
import { IdDocumentType } from '../../models/id-document';
import { MaritalStatus } from '../../models/marital-status';
import { onlyDigits } from '../../util/digits';
import { documentNumber } from '../../util/documents';
import { splitName } from '../../util/words';

/** The initial value of the form. */
export const EMPTY_USER = {
  name: '',
  email: '',
  cpf: '',
  cnpj: '',
  rg: '',
  passport: '',
  ra: '',
  birthDate: '',
  phone: '',
  phone2: '',
  phone3: '',
  maritalStatus: '' as MaritalStatus | '',
  occupation: '',
};

/** The request body for the filled-in form. Empty fields are left out. */
export function newUserBody(typed: typeof EMPTY_USER, picture: File | null) {
  // The order of these pairs is the order in ids. A pair whose number is empty after the clean-up
  // is filtered out below, so no document goes out without a number.
  const documents: [IdDocumentType, string][] = [
    ['CPF', onlyDigits(typed.cpf)],
    ['CNPJ', onlyDigits(typed.cnpj)],
    ['RG', documentNumber(typed.rg)],
    ['PASSPORT', documentNumber(typed.passport)],
    ['RA', documentNumber(typed.ra)],
  ];
  return {
    ...splitName(typed.name),
    email: typed.email,
    phones: [typed.phone, typed.phone2, typed.phone3].map(onlyDigits).filter(Boolean),
    birthDate: typed.birthDate || undefined,
    ids: documents.filter(([, number]) => number).map(([type, number]) => ({ type, number })),
    picture: picture?._id,
    occupation: typed.occupation || undefined,
    maritalStatus: typed.maritalStatus || undefined,
  };
}

/**
 * Derived from the function, so it follows each change to the body by itself.
 */
export type NewUserBody = ReturnType<typeof newUserBody>;
