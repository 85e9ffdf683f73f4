import type { Condo } from '../../models/condo';
import type { File } from '../../models/file';
import { idOf } from '../../models/read';
import { onlyDigits } from '../../util/digits';
import { formatCnpjToShow } from '../../util/documents';
import { formatPhone } from '../../util/phones';
import { formatCep } from '../../util/postal-code';

export type GeneralData = ReturnType<typeof generalData>;

/** The form's initial value. It has only the first of the condominium's phones and pictures. */
export function generalData(condo: Condo) {
  return {
    name: condo.name,
    phone: formatPhone(condo.phone),
    cnpj: formatCnpjToShow(condo.cnpj),
    zipCode: formatCep(condo.zipCode),
    address: condo.address,
    number: condo.number,
    city: condo.city,
    state: condo.state,
    type: condo.type,
    picture: (condo.pictures.at(0) ?? null) as File | null,
  };
}

/**
 * The request body for what has changed in the form, and the same changes for the app's own copy of the condominium. The
 * other phones and pictures are taken from the `stored` condominium.
 */
export function createUpdate(stored: Condo, { phone, picture, cnpj, ...others }: Partial<GeneralData>) {
  const fields = {
    ...others,
    ...(cnpj && { cnpj: onlyDigits(cnpj) }),
    ...(phone && { phones: [onlyDigits(phone), ...stored.phones.slice(1)] }),
  };
  if (!picture) return { body: fields, saved: fields };
  const pictures = [picture, ...stored.pictures.slice(1)];
  return { body: { ...fields, pictures: pictures.map(idOf) }, saved: { ...fields, pictures } };
}
