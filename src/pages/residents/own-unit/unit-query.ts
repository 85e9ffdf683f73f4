import type { Condo } from '../../../models/condo';
import { idOf } from '../../../models/read';
import type { User } from '../../../models/user';
import type { Query } from '../../../services/http/query';

const FIELDS =
  'condo identification block lot number type address fraction defaulter users requesters gateOccurrences zipCode ' +
  'documents extensionLine params cnpj cpf company phones obs lineOfWork externalId contract emails lessee ' +
  'emergencyContacts';

const withPicture = (path: string) => ({ path, populate: { path: 'picture' } });

/**
 * What the service is asked about the user's own units. Where residents may not see owners, it fills in an owner only if
 * that person owns one of the units that the user owns.
 */
export function ownUnitQuery(user: User, condo: Condo): Query {
  const ownedUnitIds = user.residencesVoter.map(idOf);
  const maySeeOwners = user.isManager() || condo.generalParams.residences?.residentCanViewVoter !== false;
  const asksForOwner = maySeeOwners || ownedUnitIds.length > 0;
  const match = maySeeOwners ? undefined : { residencesVoter: { $in: ownedUnitIds } };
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
