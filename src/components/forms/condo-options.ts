import { Condo } from '../../models/condo';
import { UF_LIST } from '../../util/words';

// What the forms that create and edit a condominium both offer.

export const STATE_OPTIONS = UF_LIST.map(value => ({ value, text: value }));

export const CONDO_TYPE_OPTIONS = Object.values(Condo.condoTypes).map(({ type, label }) => ({
  value: type,
  text: label,
}));
