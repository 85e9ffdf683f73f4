import { digitsAndStars } from '../util/digits';
import { validEmail } from '../util/validators';
import { File } from './file';
import { IdDocument } from './id-document';
import { fullName, shortFullName } from './person-name';
import { type Body, idOf, labelOf, list, nested, nestedList, pick, reply, text, word } from './read';
import { User } from './user';
import { CondoVehicle } from './vehicle';

/** A person without an account: a visitor or a supplier. */
export class Contact {
  static readonly TYPES_LABEL = {
    RESIDENT: 'Condômino',
    VISITOR: 'Visitante',
    PROVIDER: 'Prestador',
    SUPPLIER: 'Fornecedor',
    DELIVERYMAN: 'Entregador',
    PUBLIC_AGENT: 'Agente público',
    DRIVER: 'Motorista (Aplicativos/Taxi)',
    EMPLOYEE: 'Funcionário',
    RELATIVE: 'Parente',
    AIRBNB: 'Airbnb',
    TENANT: 'Locatário',
    OTHER: 'Outros',
  };

  readonly _id: string;
  readonly firstName: string;
  readonly lastName: string;
  readonly birthDate: string;
  readonly ids: IdDocument[];
  /** The service may mask parts of e-mails and phones with "*". */
  readonly emails: string[];
  readonly phones: string[];
  readonly type: ContactType | '';
  readonly picture: File | null;
  readonly createdBy: User | null;
  readonly updatedBy: User | null;

  constructor(value?: unknown) {
    const sent = reply(value);
    this._id = text(sent._id);
    this.firstName = text(sent.firstName);
    this.lastName = text(sent.lastName);
    this.birthDate = text(sent.birthDate);
    this.ids = nestedList(IdDocument, sent.ids);
    this.emails = list(sent.emails, text);
    this.phones = list(sent.phones, text);
    this.type = word(sent.type);
    this.picture = nested(File, sent.picture);
    this.createdBy = nested(User, sent.createdBy);
    this.updatedBy = nested(User, sent.updatedBy);
  }

  get fullName(): string {
    return fullName(this);
  }

  get shortFullName(): string {
    return shortFullName(this);
  }

  get typeLabel(): string {
    return labelOf(Contact.TYPES_LABEL, this.type);
  }

  get phone(): string | undefined {
    return this.phones[0];
  }

  get email(): string | undefined {
    return this.emails[0];
  }

  createBackObject(): Body {
    return {
      ...pick(this, ['firstName', 'lastName', 'birthDate', 'emails', 'phones', 'type']),
      ids: this.ids.map(document => document.createBackObject()),
      picture: idOf(this.picture) || null,
    };
  }
}

export type ContactType = keyof typeof Contact.TYPES_LABEL;

/** A contact of a condominium: a visitor or a supplier. */
export class CondoContact extends Contact {
  readonly condo: unknown;
  readonly condoVehicles: CondoVehicle[];
  readonly company: string;
  readonly service: string;
  readonly obs: string;

  constructor(value?: unknown) {
    super(value);
    const sent = reply(value);
    this.condo = sent.condo ?? null;
    this.condoVehicles = nestedList(CondoVehicle, sent.condoVehicles);
    this.company = text(sent.company);
    this.service = text(sent.service);
    this.obs = text(sent.obs);
  }

  override createBackObject(): Body {
    return {
      ...super.createBackObject(),
      ...pick(this, ['company', 'service', 'obs']),
      condoVehicles: this.condoVehicles.map(idOf),
    };
  }
}

/** A contact of one user. */
export class UserContact extends Contact {
  readonly user: User | null;

  constructor(value?: unknown) {
    super(value);
    this.user = nested(User, reply(value).user);
  }
}

/** Converts the phones of a form for saving. */
export function cleanPhones(phones: readonly string[]): string[] {
  return phones.map(digitsAndStars).filter(Boolean);
}

/** Only valid e-mails, and those that the service has masked. */
export function cleanEmails(emails: readonly string[]): string[] {
  return emails.filter(email => email.includes('*') || validEmail(email));
}
