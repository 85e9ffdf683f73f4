/*
 * Turns a record of the service into a read-only access with safe defaults, and turns it back into
 * a request's body. The constructor reads each field once; the getters derive labels, the person
 * and the date from those fields. `createBackObject` goes the other way, reducing nested records
 * to their identifiers, so a body is not a copy of the record that was read.
 */
import { CondoContact, Contact, type ContactType, UserContact } from './contact';
import { type Body, idOf, labelOf, nested, pick, reply, text, word } from './read';
import { ResidenceBuilder, type Unit } from './residence';
import { User } from './user';
import { CondoVehicle } from './vehicle';

/** An entry or exit of one person at the gate. */
export class Access {
  /**
   * The keys are also the type of `status`, so a new status needs its label here.
   */
  static readonly STATUS_LABEL = { APPROVED: 'Aprovado', CANCELED: 'Cancelado', PENDING: 'Pendente' };

  readonly _id: string;
  readonly condoContact: CondoContact | null;
  readonly userContact: UserContact | null;
  readonly user: User | null;
  /** What kind of visitor the person is. */
  readonly type: ContactType;
  readonly source: 'OCCURRENCE' | 'GATE' | '';
  readonly status: keyof typeof Access.STATUS_LABEL | '';
  readonly inDate: string;
  readonly outDate: string;
  /** The liberation that allowed it. */
  readonly occurrence: unknown;
  readonly residence: Unit | null;
  readonly condoVehicle: CondoVehicle | null;
  readonly obs: string;
  readonly local: string;
  readonly approvedBy: User | null;
  readonly approvedByName: string;

  constructor(value?: unknown) {
    const sent = reply(value);
    this._id = text(sent._id);
    this.condoContact = nested(CondoContact, sent.condoContact);
    this.userContact = nested(UserContact, sent.userContact);
    this.user = nested(User, sent.user);
    this.type = word(sent.type, 'VISITOR');
    // An access created in the app, without a record, starts at the gate. A record that lacks its
    // source gets an empty one instead, so the default is not mistaken for received data.
    this.source = value ? word(sent.source) : 'GATE';
    this.status = word(sent.status);
    this.inDate = text(sent.inDate);
    this.outDate = text(sent.outDate);
    // Kept as received, either an identifier or a whole record; `idOf` reduces it when the body is
    // built.
    this.occurrence = sent.occurrence;
    this.residence = ResidenceBuilder.build(sent.residence);
    this.condoVehicle = nested(CondoVehicle, sent.condoVehicle);
    this.obs = text(sent.obs);
    this.local = text(sent.local);
    this.approvedBy = nested(User, sent.approvedBy);
    this.approvedByName = text(sent.approvedByName);
  }

  /** The person who entered or left. */
  get contact(): Contact | User | null {
    // The order matters when several are set: a visitor's contact goes before a user, and
    // `userContact` is the last resort.
    return this.condoContact ?? this.user ?? this.userContact;
  }

  get accessDate(): string {
    // The entry's date goes first, in step with `accessTypeLabel`; the exit's date counts only
    // without an entry. Empty if there is neither.
    return this.inDate || this.outDate;
  }

  /** An access with both dates counts as an entry. */
  get accessTypeLabel(): string {
    if (!this.isRegistered()) return '';
    return this.isInAccess() ? 'Entrada' : 'Saída';
  }

  get statusLabel(): string {
    return labelOf(Access.STATUS_LABEL, this.status);
  }

  get typeLabel(): string {
    return labelOf(Contact.TYPES_LABEL, this.type);
  }

  get approvedByAsString(): string {
    // `||` lets an empty recorded name fall through to the approving user; without either the
    // result is empty.
    return this.approvedByName || (this.approvedBy?.fullName ?? '');
  }

  isCanceled(): boolean {
    return this.status === 'CANCELED';
  }

  isApproved(): boolean {
    return this.status === 'APPROVED';
  }

  isInAccess(): boolean {
    return !!this.inDate;
  }

  isOutAccess(): boolean {
    return !!this.outDate;
  }

  /**
   * One date is enough. An access without dates has neither label nor date.
   */
  isRegistered(): boolean {
    return this.isInAccess() || this.isOutAccess();
  }

  /**
   * The body has two parts: fields that are sent even when empty, and optional ones that are left
   * out when they have no value. For example, an access with only `outDate` and a visitor "v1"
   * adds just `outDate` and `condoContact: "v1"` to the fixed fields. The identifier of the access
   * itself is not included.
   */
  createBackObject(): Body {
    const optional = [
      ...Object.entries(pick(this, ['local', 'inDate', 'outDate'])),
      ...REFERENCES.map(key => [key, idOf(this[key])]),
    ];
    // `approvedBy` is sent as null when nobody approved, unlike the other references, which are
    // dropped.
    return {
      ...pick(this, ['type', 'source', 'status', 'obs']),
      approvedBy: idOf(this.approvedBy) || null,
      approvedByName: this.approvedByName,
      ...Object.fromEntries(optional.filter(([, value]) => value)),
    };
  }
}

/**
 * Declared below the class, which is fine because it is read only when `createBackObject` is
 * called. `as const` keeps the exact names, so that `this[key]` is typed.
 */
const REFERENCES = [
  'condoContact',
  'userContact',
  'residence',
  'occurrence',
  'condoVehicle',
  'user',
] as const;
