/*
 * Reads posts from replies of the service into readonly records that know their labels, who may
 * act on them and what to send back. `OccurrenceBuilder.build` chooses the class by the reply's
 * `type`; the base constructor reads the shared members, then a subclass reads its own from the
 * same value. The `canEdit` family goes through `may`, which gathers facts about user, post and
 * current time and hands them to a rule from the rights tables. `createBackObject` builds the body
 * for saving, and subclasses extend it. Records aren't changed in place: `vote` returns a copy.
 */
import type { WeekDay } from '../util/words';
import { Comment } from './comment';
import { CondoContact, type Contact, UserContact } from './contact';
import { File } from './file';
import { type Action, GATE_RIGHTS, RIGHTS } from './occurrence-rights';
import {
  type Body,
  date,
  flag,
  idOf,
  labelOf,
  list,
  nested,
  nestedList,
  number,
  pick,
  reply,
  sameId,
  settings,
  text,
  withChanges,
  word,
} from './read';
import { asUnit, ResidenceBuilder, type Unit } from './residence';
import { User } from './user';

/**
 * Taken from the keys of the label table, so a key added there also widens this type.
 */
export type OccurrenceType = keyof typeof Occurrence.TYPES_LABEL;
export type OccurrenceStatus = keyof typeof Occurrence.STATUS_lABEL;

/** A post of a resident, a manager or the gate: the base of all types. */
export class Occurrence {
  static readonly TYPES_LABEL = {
    VOTING: 'Enquete',
    GATE: 'Ocorrência Portaria',
    PUBLIC: 'Ocorrência pública',
    PRIVATE: 'Ocorrência',
    ADVICE: 'Aviso',
  };

  static readonly STATUS_lABEL = {
    OPENED: 'Aberta',
    CLOSED: 'Fechada',
    PENDING: 'Pendente',
    CANCELED: 'Cancelada',
  };

  readonly _id: string;
  readonly condo: unknown;
  /**
   * A type the tables don't know is kept as sent, so at run time this can hold a word outside the
   * union; its label is then "".
   */
  readonly type: OccurrenceType | '';
  readonly status: OccurrenceStatus;
  readonly title: string;
  readonly description: string;
  /** The description as formatted text. */
  readonly descriptionHtml: string;
  readonly pictures: File[];
  readonly hidden: boolean;
  /** Users or their identifiers. */
  readonly likers: unknown[];
  /** Whom the occurrence is addressed to. */
  readonly viewers: { readonly users: unknown[]; readonly residences: Unit[] };
  readonly params: { readonly commentsModeration?: string };
  /** The unit that posted it; null if the gate or a manager did. */
  readonly residence: Unit | null;
  readonly comments: Comment[];
  readonly commentsTotal: number;
  readonly closingDetails: string;
  /**
   * Null unless the service sent a real number: "2026" as a string is not converted.
   */
  readonly protocolYear: number | null;
  readonly protocolMonth: number | null;
  readonly protocolSeq: number | null;
  readonly otherData: unknown;
  readonly destUser: unknown;
  readonly destDependent: unknown;
  readonly createdBy: User | null;
  readonly createdAt: string;
  readonly updatedBy: unknown;
  readonly updatedAt: string;

  /**
   * Accepts a whole reply, a bare identifier or nothing. For 'o1' the record has `_id` 'o1' and
   * defaults elsewhere.
   */
  constructor(value?: unknown) {
    const sent = reply(value);
    const viewers = reply(sent.viewers);
    this._id = text(sent._id);
    // An empty object rather than null, so `pick` keeps the member in the request's body.
    this.condo = sent.condo ?? {};
    this.type = word(sent.type);
    // A post without a status counts as opened.
    this.status = word(sent.status, 'OPENED');
    this.title = text(sent.title);
    this.description = text(sent.description);
    this.descriptionHtml = text(sent.descriptionHtml) || this.description;
    this.pictures = nestedList(File, sent.pictures);
    this.hidden = flag(sent.hidden);
    // Likers stay as they came, records or identifiers; the list only loses null and undefined
    // elements.
    this.likers = list(sent.likers, liker => liker);
    this.viewers = {
      users: list(viewers.users, user => user),
      residences: list(viewers.residences, ResidenceBuilder.build),
    };
    this.params = settings(sent.params, {});
    this.residence = asUnit(sent.residence);
    this.comments = nestedList(Comment, sent.comments);
    // The sent total wins, as it may exceed the comments in the reply: 12 sent with 3 comments
    // gives 12. A total of 0 or a missing one gives the length of the list.
    this.commentsTotal = number(sent.commentsTotal, 0) || this.comments.length;
    this.closingDetails = text(sent.closingDetails);
    this.protocolYear = number(sent.protocolYear, null);
    this.protocolMonth = number(sent.protocolMonth, null);
    this.protocolSeq = number(sent.protocolSeq, null);
    this.otherData = sent.otherData ?? null;
    this.destUser = sent.destUser;
    this.destDependent = sent.destDependent;
    // A bare identifier becomes a `User` with just that `_id`, which is enough for `isCreatedBy`.
    this.createdBy = nested(User, sent.createdBy);
    this.createdAt = text(sent.createdAt);
    this.updatedBy = sent.updatedBy;
    this.updatedAt = text(sent.updatedAt);
  }

  get typeLabel(): string {
    return labelOf(Occurrence.TYPES_LABEL, this.type);
  }

  get statusLabel(): string {
    return labelOf(Occurrence.STATUS_lABEL, this.status);
  }

  /** Year, month and number joined: "2026017". */
  get protocol(): string {
    // The guard keeps a null month from turning into the text "null". Year 2026, month 1 and
    // number 7 give "2026", "01" and "7"; the number isn't padded, and parts that are null or 0
    // drop out.
    const month = this.protocolMonth && String(this.protocolMonth).padStart(2, '0');
    return [this.protocolYear, month, this.protocolSeq].filter(Boolean).join('');
  }

  /**
   * Narrows by the stored type, not by the class. `OccurrenceBuilder` keeps the two in step; code
   * that constructs a class directly must pass the matching type itself.
   */
  isVotingType(): this is VotingOccurrence {
    return this.type === 'VOTING';
  }

  isGateType(): this is GateOccurrence {
    return this.type === 'GATE';
  }

  isPublicType(): boolean {
    return this.type === 'PUBLIC';
  }

  isPrivateType(): boolean {
    return this.type === 'PRIVATE';
  }

  isAdviceType(): boolean {
    return this.type === 'ADVICE';
  }

  isOpened(): boolean {
    return this.status === 'OPENED';
  }

  isClosed(): boolean {
    return this.status === 'CLOSED';
  }

  isPending(): boolean {
    return this.status === 'PENDING';
  }

  isCanceled(): boolean {
    return this.status === 'CANCELED';
  }

  /**
   * Empty identifiers never match, so a post without a creator belongs to nobody, not even to a
   * user without an identifier.
   */
  isCreatedBy(user: unknown): boolean {
    return sameId(this.createdBy, user);
  }

  /** Whether it was posted from a unit, not by the gate or a manager. */
  isCreatedByUser(): boolean {
    return !!this.residence;
  }

  canEdit(user?: User | null): boolean {
    return this.may('edit', user);
  }

  canDelete(user?: User | null): boolean {
    return this.may('delete', user);
  }

  canCancel(user?: User | null): boolean {
    return this.may('cancel', user);
  }

  canClose(user?: User | null): boolean {
    return this.may('close', user);
  }

  canPrint(): boolean {
    return false;
  }

  /**
   * `pick` leaves out null members, while those listed after it are sent even when null, which
   * tells the service that there is no unit or addressee. `destUser` and `destDependent` may be
   * records or identifiers; either way an identifier goes out.
   */
  createBackObject(): Body {
    return {
      ...pick(this, BODY_MEMBERS),
      residence: this.residence,
      otherData: this.otherData,
      pictures: this.pictures.map(idOf),
      destUser: idOf(this.destUser) || null,
      destDependent: idOf(this.destDependent) || null,
    };
  }

  /**
   * The call inside reaches the module's function of the same name, not this method again. Without
   * a user, an empty `User` is asked, which is never the poster.
   */
  private may(action: Action, user?: User | null): boolean {
    return may(action, this, user ?? new User());
  }
}

/**
 * `as const` keeps the names as literals, so that `pick` can check each against the members of the
 * record.
 */
const BODY_MEMBERS = [
  'condo',
  'title',
  'description',
  'type',
  'status',
  'params',
  'closingDetails',
  'viewers',
  'comments',
] as const;

function may(action: Action, occurrence: Occurrence, user: User): boolean {
  // Other types have no dates, so both time facts below are false for them.
  const [start, end] = occurrence.isGateType() ? [occurrence.startDate, occurrence.endDate] : [];
  const now = new Date();
  // `isOpen` means "not closed", so pending and canceled posts count as open here, unlike in
  // `isOpened`. The time limits are strict: from 10:00 to 12:00, 09:59 is before the start and
  // 11:00 under way, but exactly 10:00 is neither. Without an end date nothing is ever under way.
  const facts = {
    isPoster: occurrence.isCreatedBy(user),
    isManager: user.isManager(),
    keepsGate: user.keepsGate(),
    isResident: user.isUser(),
    isOpen: !occurrence.isClosed(),
    isFromUnit: occurrence.isCreatedByUser(),
    isBeforeStart: !!start && now < start,
    isUnderWay: !!start && !!end && start < now && now < end,
  };
  // Refusal is the default: a missing table, a missing rule for the action and a rule without an
  // answer all give false.
  return rightsOf(occurrence)?.[action]?.(facts) ?? false;
}

/**
 * A closed or canceled gate post has no rights table, so `may` refuses everything on it. Other
 * types keep their table whatever the status, and their rules can look at `isOpen`.
 */
function rightsOf(occurrence: Occurrence) {
  if (!occurrence.isGateType()) return RIGHTS[occurrence.type];
  return occurrence.isClosed() || occurrence.isCanceled() ? undefined : GATE_RIGHTS[occurrence.subType];
}

export class PublicOccurrence extends Occurrence {}

export class AdviceOccurrence extends Occurrence {}

export class PrivateOccurrence extends Occurrence {
  /**
   * A closed private post has its own word; the other statuses use the shared labels.
   */
  override get statusLabel(): string {
    return this.isClosed() ? 'Encerrada' : super.statusLabel;
  }
}

export type GateSubType = 'DELIVERY' | 'ACCESS' | 'NOISE' | 'OTHER';

/** The hours ("HH:mm") in which a visitor may enter on a day of the week. Empty if the service sent none. */
export interface AllowedDay {
  readonly day: WeekDay | '';
  readonly startTime: string;
  readonly endTime: string;
}

/**
 * Missing hours become "", and the format isn't checked. A bare string in place of a record gives
 * three empty members.
 */
function readAllowedDay(value: unknown): AllowedDay {
  const { day, startTime, endTime } = reply(value);
  return { day: word(day), startTime: text(startTime), endTime: text(endTime) };
}

/**
 * An occurrence of the gate: a delivery, a liberation (a visitor's permission to enter), a noise complaint or another
 * message.
 */
export class GateOccurrence extends Occurrence {
  readonly subType: GateSubType | '';
  readonly obs: string;
  readonly subTypeAttachments: File[];

  /**
   * The members from here to `signature` are sent back only for a delivery.
   */
  readonly trackingNumbers: string[];
  readonly tags: string[];
  readonly receivedBy: string;
  readonly signature: File | null;

  readonly userContacts: Contact[];
  readonly condoContacts: CondoContact[];
  readonly startDate: Date | null;
  readonly endDate: Date | null;
  readonly daysAllowed: AllowedDay[];
  /** The gate calls the unit before it lets the visitor in. */
  readonly shouldCall: boolean;

  constructor(value?: unknown) {
    super(value);
    const sent = reply(value);
    this.subType = word(sent.subType);
    this.obs = text(sent.obs);
    this.subTypeAttachments = nestedList(File, sent.subTypeAttachments);
    this.trackingNumbers = list(sent.trackingNumbers, text);
    this.tags = list(sent.tags, text);
    this.receivedBy = text(sent.receivedBy);
    this.signature = nested(File, sent.signature);
    // Each contact is built by its own shape, so one list can hold both kinds.
    this.userContacts = list(sent.userContacts, buildContact);
    this.condoContacts = nestedList(CondoContact, sent.condoContacts);
    // A missing or unreadable date becomes null, which the time facts in `may` treat as no limit
    // set.
    this.startDate = date(sent.startDate);
    this.endDate = date(sent.endDate);
    this.daysAllowed = list(sent.daysAllowed, readAllowedDay);
    // The gate calls unless the service explicitly sent false.
    this.shouldCall = flag(sent.shouldCall, true);
  }

  /**
   * 'OTHER' has no entry in the table on purpose of the fallback, which also serves an empty or
   * unknown subtype.
   */
  get subTypeLabel(): string {
    return labelOf(SUB_TYPES_LABEL, this.subType) || 'Outros';
  }

  isDeliveryType(): boolean {
    return this.subType === 'DELIVERY';
  }

  isAllowAccessType(): boolean {
    return this.subType === 'ACCESS';
  }

  /** Deliveries, and what the gate itself has recorded. */
  override canPrint(): boolean {
    const isFromGate = this.subType === 'OTHER' && !this.isCreatedByUser();
    return !this.isCanceled() && (this.isDeliveryType() || isFromGate);
  }

  /**
   * Spreading false adds nothing, so the members of a delivery or an access appear only for that
   * subtype. Signature and dates stand outside `pick` so that a null is sent too.
   */
  override createBackObject(): Body {
    return {
      ...super.createBackObject(),
      ...pick(this, ['subType', 'subTypeAttachments']),
      ...(this.isDeliveryType() && {
        ...pick(this, ['trackingNumbers', 'tags', 'receivedBy']),
        signature: this.signature,
      }),
      ...(this.isAllowAccessType() && {
        ...pick(this, ['shouldCall', 'daysAllowed']),
        startDate: this.startDate,
        endDate: this.endDate,
        userContacts: this.userContacts.map(idOf),
      }),
    };
  }
}

const SUB_TYPES_LABEL = {
  DELIVERY: 'Recebimento de encomenda',
  ACCESS: 'Liberação de acesso',
  NOISE: 'Excesso de barulho',
};

/** Older liberations have contacts of a user, newer ones contacts of the condominium. */
function buildContact(value: unknown): Contact | null {
  // Tests whether the member is there, even with a null value. { user } gives a `UserContact`; {
  // user, condo } and a bare identifier give a `CondoContact`. The original value is passed on, so
  // an instance of the chosen class is kept.
  const sent = reply(value);
  return 'user' in sent && !('condo' in sent) ? nested(UserContact, value) : nested(CondoContact, value);
}

export class VotingChoice {
  readonly _id: string;
  readonly text: string;
  /** The identifiers of the units or users that voted for it. */
  readonly residences: string[];
  readonly users: string[];

  constructor(value?: unknown) {
    const sent = reply(value);
    this._id = text(sent._id);
    this.text = text(sent.text);
    this.residences = list(sent.residences, idOf);
    this.users = list(sent.users, idOf);
  }
}

export class VotingOccurrence extends Occurrence {
  /**
   * Declared again, so it must be assigned again after `super`: with standard class fields the
   * redeclaration resets it to undefined.
   */
  override readonly status: OccurrenceStatus;
  readonly votingFrom: string;
  readonly votingUntil: string;
  readonly votes: VotingChoice[];
  readonly isVoting: boolean;
  /** One vote for each unit, cast by its owner, or one for each user. */
  readonly voteType: 'RESIDENCE' | 'USER';
  readonly defaulterCanVote: boolean;

  constructor(value?: unknown) {
    super(value);
    const sent = reply(value);
    // Read once, so that two missing limits fall on the same moment.
    const now = new Date().toISOString();
    this.isVoting = flag(sent.isVoting);
    // The sent status is ignored: a voting is either opened or closed, never pending or canceled.
    this.status = this.isVoting ? 'OPENED' : 'CLOSED';
    this.votingFrom = text(sent.votingFrom) || now;
    this.votingUntil = text(sent.votingUntil) || now;
    this.votes = nestedList(VotingChoice, sent.votes);
    this.voteType = word(sent.voteType, 'RESIDENCE');
    this.defaulterCanVote = flag(sent.defaulterCanVote, true);
  }

  canVote(user: User): boolean {
    return this.voteType === 'USER' || user.residencesVoter.length > 0;
  }

  /** The index of the choice that the user, or one of the user's units, voted for; -1 if none. */
  findUserSelectedChoice(user: User): number {
    // Someone who votes for no unit still sees what was chosen for the units in `residencesUser`.
    // If several units chose differently, the first matching choice in the list is returned.
    const units = user.residencesVoter.length ? user.residencesVoter : user.residencesUser;
    const voters = this.voteType === 'USER' ? [user._id] : units.map(idOf);
    return this.votes.findIndex(choice => this.votersOf(choice).some(voter => voters.includes(voter)));
  }

  /**
   * An index outside the list gives 0, including the -1 that `winner` and `findUserSelectedChoice`
   * may return.
   */
  totalOfVotesFromChoice(position: number): number {
    const choice = this.votes[position];
    return choice ? this.votersOf(choice).length : 0;
  }

  totalOfVotes(): number {
    return this.votes.reduce((total, choice) => total + this.votersOf(choice).length, 0);
  }

  /** The index of the choice with the most votes; -1 for a tie. */
  winner(): number {
    // Totals of 2, 5, 1 give index 1; 3, 5, 5 have their maximum first at 1 and last at 2, so -1.
    // An empty list also gives -1, as neither search finds anything.
    const totals = this.votes.map(choice => this.votersOf(choice).length);
    const most = Math.max(...totals);
    const first = totals.indexOf(most);
    return first === totals.lastIndexOf(most) ? first : -1;
  }

  /** The voting with the user's vote added, to show after the service has accepted it. */
  vote(choice: VotingChoice, user: User): VotingOccurrence {
    // Here only `residencesVoter` counts, with no fallback to the units where the user merely
    // lives.
    const voters = this.voteType === 'USER' ? [user._id] : user.residencesVoter.map(idOf);
    const key = this.voteType === 'USER' ? 'users' : 'residences';
    // The voters are taken out of each choice before they join the chosen one, so a repeated or
    // changed vote counts once. With units r1 and r2, A holding r1 and r9, and a vote for B, A
    // keeps r9 and B gains r1 and r2.
    const votes = this.votes.map(each => {
      const others = each[key].filter(voter => !voters.includes(voter));
      return withChanges(each, { [key]: sameId(each, choice) ? [...others, ...voters] : others });
    });
    return withChanges<VotingOccurrence>(this, { votes });
  }

  /**
   * Must agree with the key that `vote` writes to, or a new vote would not be counted.
   */
  private votersOf(choice: VotingChoice): readonly string[] {
    return this.voteType === 'USER' ? choice.users : choice.residences;
  }
}

/**
 * A Map has no inherited keys, so a type such as "constructor" finds nothing. It stands after the
 * classes because it reads them while the module loads.
 */
const KINDS = new Map<unknown, new (value: unknown) => Occurrence>([
  ['GATE', GateOccurrence],
  ['PUBLIC', PublicOccurrence],
  ['ADVICE', AdviceOccurrence],
  ['VOTING', VotingOccurrence],
  ['PRIVATE', PrivateOccurrence],
]);

export const OccurrenceBuilder = {
  /** Null for an unknown type or a bare identifier. */
  build(value: unknown): Occurrence | null {
    // A bare identifier has no type, so it finds no class. An instance of the class found is
    // returned as it is.
    const kind = KINDS.get(reply(value).type);
    return kind ? nested(kind, value) : null;
  },
};
