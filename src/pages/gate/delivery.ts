import { Dependent } from '../../models/dependent';
import { GateOccurrence } from '../../models/occurrence';
import { nested, reply, text } from '../../models/read';
import { User } from '../../models/user';

/** The person whom a parcel is for. */
export type Recipient = User | Dependent;

export function recipientsOf({ destUser, destDependent }: GateOccurrence): Recipient[] {
  return [nested(User, destUser), nested(Dependent, destDependent)].filter(person => person !== null);
}

export function nameOf(recipient: Recipient): string {
  return recipient instanceof User ? recipient.fullName : `${recipient.name} (dependente)`;
}

/** "101A, 102A" */
export function addressOf({ viewers }: GateOccurrence): string {
  return viewers.residences.flatMap(({ identification }) => identification || []).join(', ');
}

/** The tracking codes, one in each line. */
export function trackingOf({ trackingNumbers }: GateOccurrence): string {
  return trackingNumbers.map(code => `- ${code}`).join('\n') || 'Nenhum código de rastreio adicionado.';
}

/** The QR code that opens the smart locker with the parcel, if it was left in one. */
export function lockerCodeOf({ otherData }: GateOccurrence): string {
  const { cliqueRetireId, smartLockerQrCode } = reply(otherData);
  return cliqueRetireId ? text(smartLockerQrCode) : '';
}

export function mayHandOver(delivery: GateOccurrence, user: User): boolean {
  return delivery.isOpened() && user.isStaff();
}
