import { CondoContact, cleanPhones, type ContactType } from '../../models/contact';
import type { File } from '../../models/file';
import { IdDocument, type IdDocumentType } from '../../models/id-document';
import type { CondoVehicle } from '../../models/vehicle';
import { formatPhone } from '../../util/phones';
import { splitName } from '../../util/words';
import { withFirst } from './contact-update';

export interface DocumentCard {
  readonly type: IdDocumentType | '';
  readonly number: string;
  readonly pictures: File[];
  /** Where it stands among the visitor's documents as they came; -1 for one that was added. */
  readonly place: number;
}

/** What the gate's form of a visitor holds. */
export interface VisitorRecord {
  readonly name: string;
  readonly phone: string;
  readonly type: ContactType | '';
  readonly obs: string;
  readonly picture: File | null;
  readonly ids: DocumentCard[];
  readonly condoVehicles: CondoVehicle[];
}

export function recordOf({
  fullName,
  phone,
  type,
  obs,
  picture,
  ids,
  condoVehicles,
}: CondoContact): VisitorRecord {
  const cards = ids.map(({ type, number, pictures }, place) => ({ type, number, pictures, place }));
  return { name: fullName.trim(), phone: formatPhone(phone), type, obs, picture, ids: cards, condoVehicles };
}

/** Puts the real documents into the cards that still show what came. No card comes back, and nothing typed goes. */
export function unmaskCards(cards: DocumentCard[], masked: IdDocument[], real: IdDocument[]): DocumentCard[] {
  return cards.map(card => {
    const before = masked[card.place];
    const now = real[card.place];
    if (!before || !now) return card;
    return {
      ...card,
      number: card.number === before.number ? now.number : card.number,
      pictures: card.pictures === before.pictures ? now.pictures : card.pictures,
    };
  });
}

/** A value that still holds a "*" is no phone or number, however it was changed: the one that came goes back. */
export function recordChanges(contact: CondoContact, record: VisitorRecord): Partial<CondoContact> {
  const { name, phone, ids, ...asHeld } = record;
  const numberOf = ({ number, place }: DocumentCard) =>
    number.includes('*') ? contact.ids[place]?.number : number.trim();
  return {
    ...asHeld,
    ...splitName(name),
    phones: phone.includes('*') ? contact.phones : cleanPhones(withFirst(contact.phones, phone)),
    ids: ids
      .map(card => new IdDocument({ ...card, number: numberOf(card) }))
      .filter(({ type, number }) => type && number),
  };
}
