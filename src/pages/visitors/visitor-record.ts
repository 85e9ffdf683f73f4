import { cleanPhones, CondoContact, type ContactType } from '../../models/contact';
import type { File } from '../../models/file';
import { IdDocument, type IdDocumentType } from '../../models/id-document';
import type { CondoVehicle } from '../../models/vehicle';
import { formatPhone } from '../../util/phones';
import { nameToSave, withFirst } from './contact-update';

/** One document as the form shows it. */
export interface DocumentCard {
  readonly type: IdDocumentType | '';
  readonly number: string;
  readonly pictures: File[];
  /** Its index among the documents that the visitor came with; -1 for one that was added in the form. */
  readonly originalIndex: number;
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

export function recordOf(visitor: CondoContact): VisitorRecord {
  return {
    name: visitor.fullName.trim(),
    phone: formatPhone(visitor.phone),
    type: visitor.type,
    obs: visitor.obs,
    picture: visitor.picture,
    ids: visitor.ids.map(({ type, number, pictures }, originalIndex) => ({
      type,
      number,
      pictures,
      originalIndex,
    })),
    condoVehicles: visitor.condoVehicles,
  };
}

/**
 * Puts the unmasked documents into the cards that still show the masked ones. The user may have removed, changed and added
 * cards since the documents were asked for: those changes stay.
 */
export function unmaskCards(
  cards: DocumentCard[],
  masked: IdDocument[],
  unmasked: IdDocument[],
): DocumentCard[] {
  return cards.map(card => {
    const before = masked[card.originalIndex];
    // Somebody else may have added, removed or replaced documents since the masked ones were loaded.
    const after = [unmasked[card.originalIndex], ...unmasked].find(
      document => document?.type === before?.type,
    );
    if (!before || !after) return card;
    return {
      ...card,
      number: card.number === before.number ? after.number : card.number,
      pictures: card.pictures === before.pictures ? after.pictures : card.pictures,
    };
  });
}

/**
 * What to save of the form. A phone or number that still holds a "*" is masked: the value that came is sent instead, and
 * also for an empty field. To remove a document, the user removes its card.
 */
export function recordChanges(visitor: CondoContact, record: VisitorRecord): Partial<CondoContact> {
  const { name, phone, ids, ...unchanged } = record;
  return {
    ...unchanged,
    ...nameToSave(visitor, name),
    phones: !phone || phone.includes('*') ? visitor.phones : cleanPhones(withFirst(visitor.phones, phone)),
    ids: ids
      .map(card => documentOf(card, visitor.ids[card.originalIndex]))
      .filter(document => document !== undefined),
  };
}

/**
 * Nothing for a card that the user left without type or number. What a document came without may stay empty: the gate stores
 * some with nothing but a photo.
 */
function documentOf(card: DocumentCard, original?: IdDocument): IdDocument | undefined {
  const typed = card.number.trim();
  const number = typed && !typed.includes('*') ? typed : (original?.number ?? '');
  const hasType = !!card.type || card.type === original?.type;
  return hasType && (number || original) ? new IdDocument({ ...card, number }) : undefined;
}
