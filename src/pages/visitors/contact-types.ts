import type { Option } from '../../components/forms/option';
import { Contact, type ContactType } from '../../models/contact';
import { labelOf } from '../../models/read';

/** The options of a field for a visitor's type. `resident` is the condominium's own word for its residents. */
export function typeOptions(types: readonly string[], resident?: string): Option<ContactType | ''>[] {
  return types.map(type => ({
    value: type as ContactType,
    text: (type === 'RESIDENT' && resident) || labelOf(Contact.TYPES_LABEL, type) || type,
  }));
}
