import { File } from './file';
import { isReply, list, nested, nestedList, reply, sameId, settings, text, word } from './read';
import { User } from './user';

export type ResidenceType = 'HOUSE' | 'APARTMENT' | 'BUSINESS' | 'OTHER';

/** What the residents of a unit may do. */
export interface ResidenceParams {
  readonly residentCanUseQRCode?: boolean;
  readonly residentCanShareVisitorQRCode?: boolean;
  readonly residentCanUseVirtualKey?: boolean;
  readonly residentCanUseKeyboardApp?: boolean;
  readonly residentCanUsePanicEvent?: boolean;
  readonly lastPanicEventUpdatedBy?: unknown;
}

export interface EmergencyContact {
  readonly name: string;
  readonly phone: string;
  readonly parentage: string;
}

/** One unit of a condominium: an apartment, a house or a business room. */
export class Residence {
  readonly _id: string;
  readonly condo: unknown;
  /** The name by which the unit is known, unique in its condominium. */
  readonly identification: string;
  readonly type: ResidenceType | '';
  readonly number: string;
  readonly block: string;
  readonly users: User[];
  /** Users who requested to join the unit. */
  readonly requesters: User[];
  /** The unit's owner, who votes for it. */
  readonly voter: User | null;
  readonly documents: File[];
  readonly extensionLine: string;
  readonly params: ResidenceParams | null;
  readonly obs: string;
  readonly emergencyContacts: EmergencyContact[];

  constructor(value?: unknown) {
    const sent = reply(value);
    this._id = text(sent._id);
    this.condo = sent.condo;
    this.identification = text(sent.identification);
    this.type = word(sent.type);
    this.number = text(sent.number);
    this.block = text(sent.block);
    this.users = nestedList(User, sent.users);
    this.requesters = nestedList(User, sent.requesters);
    this.voter = nested(User, sent.voter);
    this.documents = nestedList(File, sent.documents);
    this.extensionLine = text(sent.extensionLine);
    this.params = isReply(sent.params) ? sent.params : null;
    this.obs = text(sent.obs);
    this.emergencyContacts = list(sent.emergencyContacts, contact =>
      settings(contact, { name: '', phone: '', parentage: '' }),
    );
  }

  /** Floor 3, apartment 02, block a: "302A". */
  static createApartmentIdentification(apartment: string, floor: string, block: string): string {
    return `${floor}${apartment}${block.toUpperCase()}`;
  }

  isHouse(): this is HouseResidence {
    return this.type === 'HOUSE';
  }

  isBusinnes(): this is BusinessResidence {
    return this.type === 'BUSINESS';
  }

  isOwner(user: unknown): boolean {
    return sameId(this.voter, user);
  }

  isUser(user: unknown): boolean {
    return this.users.some(each => sameId(each, user));
  }

  /** Whether the user may change the unit's household: its residents, its owner and managers may. */
  isWritableBy(user: User): boolean {
    return user.isManager() || this.isOwner(user) || this.isUser(user);
  }
}

export class ApartmentResidence extends Residence {
  declare readonly type: 'APARTMENT';
}

export class HouseResidence extends Residence {
  readonly zipCode: string;
  readonly address: string;
  readonly lot: string;

  constructor(value?: unknown) {
    super(value);
    const sent = reply(value);
    this.zipCode = text(sent.zipCode);
    this.address = text(sent.address);
    this.lot = text(sent.lot);
  }
}

export class BusinessResidence extends Residence {
  readonly cnpj: string;
  readonly company: string;
  readonly phones: string[];
  readonly emails: string[];
  readonly lineOfWork: string;
  readonly contract: { readonly startDate: string; readonly endDate: string; readonly status: string };

  constructor(value?: unknown) {
    super(value);
    const sent = reply(value);
    this.cnpj = text(sent.cnpj);
    this.company = text(sent.company);
    this.phones = list(sent.phones, text);
    this.emails = list(sent.emails, text);
    this.lineOfWork = text(sent.lineOfWork);
    this.contract = settings(sent.contract, { startDate: '', endDate: '', status: '' });
  }
}

const KINDS = new Map<unknown, new (value: unknown) => Residence>([
  ['APARTMENT', ApartmentResidence],
  ['HOUSE', HouseResidence],
  ['BUSINESS', BusinessResidence],
]);

/**
 * A unit that another record refers to. If the service sent it without a type, or only its identifier, it stays as it
 * was sent.
 */
export type Unit = UnitRecord | BareUnit;

interface UnitRecord {
  readonly _id: string;
  readonly identification?: string;
  readonly condo?: unknown;
}

/** An identifier whose other members may be read too: they are undefined. */
type BareUnit = string & { readonly [Member in keyof UnitRecord]?: undefined };

export const ResidenceBuilder = {
  build(value: unknown): Unit | null {
    const kind = value instanceof Residence ? undefined : KINDS.get(reply(value).type);
    return kind ? new kind(value) : asUnit(value);
  },
};

export function asUnit(value: unknown): Unit | null {
  return (value || null) as Unit | null;
}

/** Converts any unit to a Residence with all its methods. One of an unknown type keeps its other members. */
export function toResidence(value: unknown): Residence {
  const unit = ResidenceBuilder.build(value);
  if (unit instanceof Residence) return unit;
  const residence = new Residence(unit);
  const others = Object.entries(isReply(unit) ? unit : {}).filter(([member]) => !(member in residence));
  return Object.assign(residence, Object.fromEntries(others));
}
