import type { Condo } from '../../../models/condo';
import { idOf } from '../../../models/read';
import type { User } from '../../../models/user';
import type { Query } from '../../../services/http/query';

const FIELDS =
  'condo identification block lot number type address fraction defaulter users requesters gateOccurrences zipCode ' +
  'documents extensionLine params cnpj cpf company phones obs lineOfWork externalId contract emails lessee ' +
  'emergencyContacts';

const withPicture = (path: string) => ({ path, populate: { path: 'picture' } });

/** What people may see of their own units. Some condominiums show an owner only to those who own the unit too. */
export function ownUnitQuery(user: User, condo: Condo): Query {
  const owned = user.residencesVoter.map(idOf);
  const seesOwners = user.isManager() || condo.generalParams.residences?.residentCanViewVoter !== false;
  const asksForOwner = seesOwners || owned.length > 0;
  const match = seesOwners ? undefined : { residencesVoter: { $in: owned } };
  return {
    $select: asksForOwner ? `${FIELDS} voter` : FIELDS,
    $populate: [
      'documents',
      withPicture('users'),
      withPicture('requesters'),
      { path: 'params', populate: { path: 'lastPanicEventUpdatedBy' } },
      { path: 'lastPanicEventUpdatedBy', populate: { path: 'firstName lastName' } },
      ...(asksForOwner ? [{ ...withPicture('voter'), match }] : []),
    ],
  };
}
