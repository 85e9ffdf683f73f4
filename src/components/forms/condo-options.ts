import { Condo } from '../../models/condo';
import { UF_LIST } from '../../util/words';

// The options of the select fields that the forms to create and to edit a condominium share.

export const STATE_OPTIONS = UF_LIST.map(value => ({ value, text: value }));

export const CONDO_TYPE_OPTIONS = Object.values(Condo.condoTypes).map(({ type, label }) => ({
  value: type,
  text: label,
}));
