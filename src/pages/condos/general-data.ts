import type { Condo } from '../../models/condo';
import type { File } from '../../models/file';
import { idOf } from '../../models/read';
import { onlyDigits } from '../../util/digits';
import { formatCnpjToShow } from '../../util/documents';
import { formatPhone } from '../../util/phones';
import { formatCep } from '../../util/postal-code';

export type GeneralData = ReturnType<typeof generalDataOf>;

/** What the form shows of a condominium: of its phones and pictures, only the first. */
export function generalDataOf({ name, phone, cnpj, zipCode, address, number, city, state, ...condo }: Condo) {
  return {
    name,
    phone: formatPhone(phone),
    cnpj: formatCnpjToShow(cnpj),
    zipCode: formatCep(zipCode),
    address,
    number,
    city,
    state,
    type: condo.type,
    picture: (condo.pictures.at(0) ?? null) as File | null,
  };
}

/** The request, and the same as the app keeps it. The phones and pictures that the form does not show stay as they are now. */
export function generalUpdate(now: Condo, { phone, picture, ...typed }: GeneralData) {
  const fields = {
    ...typed,
    cnpj: onlyDigits(typed.cnpj),
    phones: [onlyDigits(phone), ...now.phones.slice(1)],
  };
  if (!picture) return { body: fields, saved: fields };
  const pictures = [picture, ...now.pictures.slice(1)];
  return { body: { ...fields, pictures: pictures.map(idOf) }, saved: { ...fields, pictures } };
}
