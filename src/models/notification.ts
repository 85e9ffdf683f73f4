/*
 * Reads a notification from a reply and decides where it counts. The type is first looked up in a
 * table of badge categories; for the feed, the gate and the user's own units, the occurrence or
 * the unit concerned then narrows the result. Other methods tell the app how to react, for
 * instance whether to fetch the user again or to ignore the notification. Instances are read-only,
 * and the user's units and the condominium are passed in by the caller.
 */
import { buildChatRoom, type ChatRoom } from './chat-room';
import { Condo } from './condo';
import { type Occurrence, OccurrenceBuilder } from './occurrence';
import { flag, nested, reply, sameId, text, word } from './read';
import { Reservation } from './reservation';
import { ResidenceBuilder, type Unit } from './residence';
import { User } from './user';

/**
 * A type can be listed here without belonging to a category: COMMENT-LIKE and CALL, for example,
 * count for no badge.
 */
export type NotificationType =
  | 'OCCURRENCE-NEW'
  | 'COMMENT-NEW'
  | 'OCCURRENCE-LIKE'
  | 'COMMENT-LIKE'
  | 'OCCURRENCE-VOTE-FAVOR'
  | 'OCCURRENCE-VOTE-AGAINST'
  | 'OCCURRENCE-VOTE'
  | 'USER-NEW-CONDO-REQUESTER'
  | 'USER-NEW-CONDO-USER'
  | 'USER-NEW-CONDO-ADMIN'
  | 'USER-NEW-CONDO-OWNER'
  | 'USER-NEW-CONDO-GATEKEEPER'
  | 'USER-NEW-RESIDENCE-REQUESTER'
  | 'USER-NEW-RESIDENCE-USER'
  | 'USER-NEW-RESIDENCE-VOTER'
  | 'USER-REMOVED'
  | 'USER-REMOVED-CONDO-ADMIN'
  | 'USER-REMOVED-CONDO-GATEKEEPER'
  | 'USER-APPROVED'
  | 'RESERVATION-CREATED'
  | 'RESERVATION-CANCELED'
  | 'RESERVATION-APPROVED'
  | 'RESERVATION-REJECTED'
  | 'ADVERTISE-NEW'
  | 'MAINTENANCE-TICKET-NEW'
  | 'MAINTENANCE-ACTION-EXECUTION-ALERT'
  | 'LOST-AND-FOUND-NEW'
  | 'GATE-NOTEBOOK-MESSAGE-NEW'
  | 'DEPENDENT-NEW'
  | 'VEHICLE-NEW'
  | 'PET-NEW'
  | 'CALL'
  | 'CHAT-NEW-MESSAGE';

/** For each category of badges, the types of notifications that it counts. */
const TYPES_BY_CATEGORY = {
  feed: [
    'OCCURRENCE-NEW',
    'COMMENT-NEW',
    'OCCURRENCE-LIKE',
    'OCCURRENCE-VOTE',
    'OCCURRENCE-VOTE-AGAINST',
    'OCCURRENCE-VOTE-FAVOR',
  ],
  gate: ['OCCURRENCE-NEW', 'COMMENT-NEW'],
  condoResidents: [
    'USER-NEW-CONDO-OWNER',
    'USER-NEW-CONDO-ADMIN',
    'USER-NEW-CONDO-GATEKEEPER',
    'USER-REMOVED-CONDO-ADMIN',
    'USER-REMOVED-CONDO-GATEKEEPER',
    'USER-NEW-CONDO-REQUESTER',
    'USER-NEW-CONDO-USER',
    'USER-REMOVED',
  ],
  condoResidences: ['USER-NEW-RESIDENCE-REQUESTER', 'USER-NEW-RESIDENCE-USER', 'USER-NEW-RESIDENCE-VOTER'],
  reservation: [
    'RESERVATION-CREATED',
    'RESERVATION-CANCELED',
    'RESERVATION-APPROVED',
    'RESERVATION-REJECTED',
  ],
  /** The user's own units. */
  residence: ['USER-NEW-RESIDENCE-REQUESTER', 'USER-NEW-RESIDENCE-USER', 'USER-NEW-RESIDENCE-VOTER'],
  advertise: ['ADVERTISE-NEW'],
  maintenance: ['MAINTENANCE-TICKET-NEW'],
  chat: ['CHAT-NEW-MESSAGE'],
} as const satisfies Record<string, readonly NotificationType[]>;

/**
 * Derived from the table, so a new category is accepted by isFor at once. It is then counted by
 * type alone, unless isFor gets a condition for it.
 */
export type NotificationCategory = keyof typeof TYPES_BY_CATEGORY;

export class Notification {
  readonly _id: string;
  readonly type: NotificationType | '';
  readonly subType: 'NEW-ACCESS-OCCURRENCE' | 'NEW-DELIVERY-OCCURRENCE' | '';
  readonly heading: string;
  readonly message: string;
  readonly read: boolean;
  /** It arrived as a push while the app was running. */
  readonly isPush: boolean;
  readonly createdBy: User | null;
  /**
   * Text in ISO format when it is filled in here; otherwise as the service sent it.
   */
  readonly createdAt: string;
  readonly condo: Condo | null;
  readonly occurrence: Occurrence | null;
  readonly reservation: Reservation | null;
  /**
   * The unit that the notification is about. It may be null, and the private method names then
   * searches the message.
   */
  readonly residence: Unit | null;
  readonly chatRoom: ChatRoom | null;
  readonly comment: unknown;

  constructor(value?: unknown) {
    const sent = reply(value);
    this._id = text(sent._id);
    this.type = word(sent.type);
    this.subType = word(sent.subType);
    this.heading = text(sent.heading);
    this.message = text(sent.message);
    this.read = flag(sent.read);
    this.isPush = flag(sent.isPush);
    this.createdBy = nested(User, sent.createdBy);
    // A notification without a date gets the moment of its construction, so this field isn't left
    // empty.
    this.createdAt = text(sent.createdAt) || new Date().toISOString();
    this.condo = nested(Condo, sent.condo);
    this.occurrence = OccurrenceBuilder.build(sent.occurrence);
    this.reservation = nested(Reservation, sent.reservation);
    this.residence = ResidenceBuilder.build(sent.residence);
    this.chatRoom = buildChatRoom(sent.chatRoom);
    this.comment = sent.comment;
  }

  /** Whether a category's badge counts it: `notification.isFor('feed', user.getResidences())`. */
  isFor(category: NotificationCategory, units: readonly Unit[] = []): boolean {
    // Widened to plain strings, because includes on the literal tuples would not accept every
    // notification type.
    const types: readonly string[] = TYPES_BY_CATEGORY[category];
    if (!types.includes(this.type)) return false;
    // Without an occurrence this is false, so the notification can count for the feed but not for
    // the gate.
    const isAboutGate = !!this.occurrence?.isGateType();
    // Gate occurrences appear in the feed only for the units concerned. With units r1, one for r9
    // is left out, while one for r1 counts here and for the gate.
    if (category === 'feed') return !isAboutGate || this.doesBelongToUserResidence(units);
    if (category === 'gate') return isAboutGate;
    // The remaining categories are settled by the type alone, except the user's own units, where
    // at least one unit must be named. With the default empty list that is false.
    return category !== 'residence' || units.some(unit => this.names(unit));
  }

  /** A notification about no particular unit belongs to every unit. */
  doesBelongToUserResidence(units: readonly Unit[]): boolean {
    const unit = this.occurrence?.residence;
    // Without an occurrence or a unit on it, the result is true even for an empty list of units.
    // Otherwise the units are compared by id, so different objects for the same unit match.
    return !unit || units.some(each => sameId(each, unit));
  }

  isUserApprovedOnCondo(): boolean {
    return this.type === 'USER-APPROVED';
  }

  isNewOccurrenceNotification(): boolean {
    return this.type === 'OCCURRENCE-NEW';
  }

  isNewCommentNotification(): boolean {
    return this.type === 'COMMENT-NEW';
  }

  isNewLikeNotification(): boolean {
    return this.type === 'OCCURRENCE-LIKE';
  }

  isFromCondo(condo: unknown): boolean {
    return sameId(this.condo, condo);
  }

  /** Whether the user must be fetched again, since the user's own units have changed. */
  shouldUpdateUser(): boolean {
    // A mere request, USER-NEW-RESIDENCE-REQUESTER, doesn't count.
    return this.type === 'USER-NEW-RESIDENCE-USER' || this.type === 'USER-NEW-RESIDENCE-VOTER';
  }

  /** Ignores public occurrences in condominiums where residents can't write them. */
  shouldIgnoreThisNotificaion(condo: Condo | null): boolean {
    // An unknown condominium (null) gives false, so the notification is kept.
    return !!this.occurrence?.isPublicType() && !!condo && !condo.canCreatePublicOccurrence();
  }

  /** Older notifications name the unit only at the end of their message, between double quotes. */
  private names(unit: Unit): boolean {
    // The id decides if there is one, and the message isn't consulted, even if it names another
    // unit.
    if (this.residence) return sameId(this.residence, unit);
    // `Ana entrou em "12A"` is cut at its first quote and loses its quotes, which leaves 12A.
    // Without a quote indexOf gives -1, and Math.max keeps the whole message, where slice(-1)
    // would keep only its last character. Text after the closing quote would stay in the name and
    // spoil the match.
    const name = this.message.slice(Math.max(this.message.indexOf('"'), 0)).replaceAll('"', '');
    // The comparison is exact: "12a" doesn't match the unit 12A.
    return unit.identification === name;
  }
}
