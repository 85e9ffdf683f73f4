import { Condo } from './condo';
import type { LabelKey } from './condo-settings';
import { File } from './file';
import { IdDocument, type IdDocumentType } from './id-document';
import type { MaritalStatus } from './marital-status';
import { fullName, shortFullName } from './person-name';
import {
  type Body,
  flag,
  isReply,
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
import { asUnit, type Residence, toResidence, type Unit } from './residence';

/** The member that lists the user's condominiums for each role, in the order in which roles are shown. */
const CONDOS_BY_ROLE = {
  OWNER: 'condosOwner',
  ADMIN: 'condosAdmin',
  GATEKEEPER: 'condosGatekeeper',
  USER: 'condos',
  JANITOR: 'condosJanitor',
  REQUESTER: 'condosRequester',
} as const;

export type Role = keyof typeof CONDOS_BY_ROLE;

/** A user's units: where the user lives, which the user owns, and which the user has requested to join. */
interface UserUnits {
  readonly residencesUser: readonly Unit[];
  readonly residencesVoter: readonly Unit[];
  readonly residencesRequester: readonly Unit[];
}

/** A request to join a unit, made while the user waits for approval. */
export interface ResidenceRequest {
  readonly condo: unknown;
  readonly residence: Unit | null;
  readonly role: string;
}

/** The label that a user has in one unit. */
export interface CondoResidenceAttributes {
  readonly condo: string;
  readonly residence: string;
  readonly userLabel: string;
}

export interface UserParams {
  /** Whether the user wants each kind of notification. */
  readonly notifications?: Readonly<Record<string, { readonly push: boolean; readonly email: boolean }>>;
}

/**
 * A person with an account, with the roles and units in every condominium. `role` and the unit lists are those of
 * `defaultCondo`: use `withChanges(user, { defaultCondo })` for those of another one.
 */
export class User {
  readonly _id: string;
  readonly firstName: string;
  readonly lastName: string;
  readonly email: string;
  readonly password: string | undefined;
  readonly phones: string[];
  readonly ids: IdDocument[];
  readonly birthDate: string;
  readonly occupation: string;
  readonly maritalStatus: MaritalStatus | '';
  /** The word that the user says when the staff call in an emergency. */
  readonly panicWord: string;
  readonly specialNeeds: boolean;
  readonly specialNeedsDetails: string;
  readonly picture: File | null;
  readonly tempPass: boolean;
  /** 0 once sign-up is finished. */
  readonly signupStep: number;
  readonly activationKey: string;
  readonly activated: boolean;
  /** Only sent at log-in. */
  readonly token: string;
  readonly isSystemAdmin: boolean;
  readonly params: UserParams | null;

  readonly condos: Condo[];
  readonly condosOwner: Condo[];
  readonly condosAdmin: Condo[];
  readonly condosGatekeeper: Condo[];
  readonly condosJanitor: Condo[];
  readonly condosRequester: Condo[];
  readonly defaultCondo: Condo | null;
  readonly residenceRequester: ResidenceRequest | null;
  readonly condoResidenceAttributes: CondoResidenceAttributes[];

  /**
   * The units of all condominiums, as the service sent them. Pages read `residencesUser`, `defaultResidence` and
   * `role`.
   */
  readonly sentUnits: UserUnits;
  readonly sentResidence: Unit | null;
  readonly sentRole: Role[];
  /** Whether the unit lists contain only units of `defaultCondo`. */
  readonly isKeptToDefaultCondo: boolean;

  constructor(value?: unknown) {
    const sent = reply(value);
    this._id = text(sent._id);
    this.firstName = text(sent.firstName);
    this.lastName = text(sent.lastName);
    this.email = text(sent.email);
    this.password = text(sent.password) || undefined;
    this.phones = list(sent.phones, text);
    this.ids = nestedList(IdDocument, sent.ids);
    this.birthDate = text(sent.birthDate);
    this.occupation = text(sent.occupation);
    this.maritalStatus = word(sent.maritalStatus);
    this.panicWord = text(sent.panicWord);
    this.specialNeeds = flag(sent.specialNeeds);
    this.specialNeedsDetails = text(sent.specialNeedsDetails);
    this.picture = nested(File, sent.picture);
    this.tempPass = flag(sent.tempPass);
    this.signupStep = number(sent.signupStep, 0);
    this.activationKey = text(sent.activationKey);
    this.activated = flag(sent.activated);
    this.token = text(sent.token);
    this.isSystemAdmin = flag(sent.isSystemAdmin);
    this.params = isReply(sent.params) ? sent.params : null;

    this.condos = nestedList(Condo, sent.condos);
    this.condosOwner = nestedList(Condo, sent.condosOwner);
    this.condosAdmin = nestedList(Condo, sent.condosAdmin);
    this.condosGatekeeper = nestedList(Condo, sent.condosGatekeeper);
    this.condosJanitor = nestedList(Condo, sent.condosJanitor);
    this.condosRequester = nestedList(Condo, sent.condosRequester);
    this.defaultCondo = this.chooseCondo(sent.defaultCondo);
    this.residenceRequester = isReply(sent.residenceRequester)
      ? settings(sent.residenceRequester, { condo: null, residence: null, role: '' })
      : null;
    this.condoResidenceAttributes = list(sent.condoResidenceAttributes, entry =>
      settings(entry, { condo: '', residence: '', userLabel: '' }),
    );

    const { residencesUser, residencesVoter, residencesRequester } =
      value instanceof User ? value.sentUnits : sent;
    this.sentUnits = {
      residencesUser: list(residencesUser, asUnit),
      residencesVoter: list(residencesVoter, asUnit),
      residencesRequester: list(residencesRequester, asUnit),
    };
    this.isKeptToDefaultCondo = flag(sent.isKeptToDefaultCondo);
    this.sentResidence = asUnit(sent.defaultResidence);
    this.sentRole = list(sent.role, role => word<Role>(role) || null);
  }

  get fullName(): string {
    return fullName(this);
  }

  get shortFullName(): string {
    return shortFullName(this);
  }

  get phone(): string | undefined {
    return this.phones[0];
  }

  get cpf(): IdDocument | undefined {
    return this.document('CPF');
  }

  get rg(): IdDocument | undefined {
    return this.document('RG');
  }

  get passport(): IdDocument | undefined {
    return this.document('PASSPORT');
  }

  get ra(): IdDocument | undefined {
    return this.document('RA');
  }

  get cnpj(): IdDocument | undefined {
    return this.document('CNPJ');
  }

  /** The user's roles in the default condominium. */
  get role(): Role[] {
    if (!this.defaultCondo) return this.sentRole;
    const roles = Object.keys(CONDOS_BY_ROLE) as Role[];
    return roles.filter(role => this.holds(role, this.defaultCondo));
  }

  get approvedCondos(): Condo[] {
    return [
      ...this.condos,
      ...this.condosOwner,
      ...this.condosAdmin,
      ...this.condosGatekeeper,
      ...this.condosJanitor,
    ];
  }

  /** The units where the user lives. */
  get residencesUser(): readonly Unit[] {
    return this.unitsOnShow('residencesUser');
  }

  /** The units that the user owns and votes for. */
  get residencesVoter(): readonly Unit[] {
    return this.unitsOnShow('residencesVoter');
  }

  /** The units that the user has requested to join. */
  get residencesRequester(): readonly Unit[] {
    return this.unitsOnShow('residencesRequester');
  }

  get defaultResidence(): Unit | null {
    const { residencesUser, residencesVoter } = this.sentUnits;
    const candidates = [...residencesUser, ...residencesVoter, this.sentResidence];
    return candidates.findLast(unit => this.isInDefaultCondo(unit)) ?? null;
  }

  isOwner(): boolean {
    return this.isSystemAdmin || this.role.includes('OWNER');
  }

  isAdmin(): boolean {
    return this.role.includes('ADMIN');
  }

  isGatekeeper(): boolean {
    return this.role.includes('GATEKEEPER');
  }

  isJanitor(): boolean {
    return this.role.includes('JANITOR');
  }

  /** Whether the user is a resident. */
  isUser(): boolean {
    return this.role.includes('USER');
  }

  isRequester(): boolean {
    return this.role.includes('REQUESTER');
  }

  /** Whether the user is the síndico or an administrator. */
  isManager(): boolean {
    return this.isOwner() || this.isAdmin();
  }

  /** Whether the user is a gatekeeper or a manager. */
  keepsGate(): boolean {
    return this.isManager() || this.isGatekeeper();
  }

  /** Whether the user is a manager, a gatekeeper or a janitor. */
  isStaff(): boolean {
    return this.keepsGate() || this.isJanitor();
  }

  isOwnerOnCondo(condo: unknown): boolean {
    return this.isSystemAdmin || this.holds('OWNER', condo);
  }

  isAdminOnCondo(condo: unknown): boolean {
    return this.holds('ADMIN', condo);
  }

  isGatekeeperOnCondo(condo: unknown): boolean {
    return this.holds('GATEKEEPER', condo);
  }

  isJanitorOnCondo(condo: unknown): boolean {
    return this.holds('JANITOR', condo);
  }

  isUserOnCondo(condo: unknown): boolean {
    return this.holds('USER', condo);
  }

  isRequesterOnCondo(condo: unknown): boolean {
    return this.holds('REQUESTER', condo);
  }

  isApprovedOnCondo(condo: unknown): boolean {
    return this.isSystemAdmin || this.hasRoleOnCondo(condo);
  }

  /**
   * Whether the user is a member of the condominium. A system administrator may open any condominium, also without
   * being one.
   */
  hasRoleOnCondo(condo: unknown): boolean {
    return this.approvedCondos.some(each => sameId(each, condo));
  }

  /** Whether personal data is missing. */
  isOnSignUpStepOne(): boolean {
    return !(this.firstName && this.lastName && this.birthDate && this.ids.length && this.phones.length);
  }

  /** Whether the user has not requested a condominium yet. */
  isOnSignUpStepTwo(): boolean {
    return !this.isOnSignUpStepOne() && !this.getAllCondos().length;
  }

  isFullyRegistered(): boolean {
    return !this.isOnSignUpStepOne() && !this.isOnSignUpStepTwo();
  }

  hasApprovedCondo(): boolean {
    return this.approvedCondos.length > 0;
  }

  getAllCondos(): Condo[] {
    return [...this.approvedCondos, ...this.condosRequester];
  }

  /** The user's copy of a condominium, given as a record or an identifier. */
  findCondo(condo: unknown): Condo | undefined {
    return [this.defaultCondo, ...this.getAllCondos()].find(each => sameId(each, condo)) ?? undefined;
  }

  /** The user with a newer copy of one condominium, replaced in every list. */
  withCondo(condo: Condo): User {
    const newer = (each: Condo) => (sameId(each, condo) ? condo : each);
    const lists = Object.values(CONDOS_BY_ROLE).map(list => [list, this[list].map(newer)]);
    return withChanges<User>(this, {
      ...Object.fromEntries(lists),
      defaultCondo: this.defaultCondo && newer(this.defaultCondo),
    });
  }

  /** The units where the user lives, then those that the user only owns. */
  getResidences(): Residence[] {
    const owned = this.residencesVoter.filter(unit => !this.residencesUser.some(each => sameId(each, unit)));
    return [...this.residencesUser, ...owned].map(toResidence);
  }

  hasResidence(): boolean {
    return this.residencesUser.length + this.residencesVoter.length > 0;
  }

  /** Every role of the user in the condominium, in the condominium's own words. */
  getUserRoleLabel(condo = this.defaultCondo): string {
    const called = (key: LabelKey) => (condo ?? new Condo()).label(key, { capital: true });
    return [
      this.isSystemAdmin && 'Administrador Lotmira',
      this.isOwnerOnCondo(condo) && called('owner'),
      this.isAdminOnCondo(condo) && called('admin'),
      this.isGatekeeperOnCondo(condo) && called('gatekeeper'),
      this.isUserOnCondo(condo) && called('resident'),
      this.isJanitorOnCondo(condo) && called('janitor'),
      this.isRequesterOnCondo(condo) && 'Solicitante de acesso',
    ]
      .filter(Boolean)
      .join(', ');
  }

  /** The user with only the units of `defaultCondo` in the lists, also after that changes. */
  filterResidencesByDefaultCondo(): User {
    const defaultCondo = this.defaultCondo?._id ? this.defaultCondo : (this.approvedCondos[0] ?? null);
    return withChanges<User>(this, { defaultCondo, isKeptToDefaultCondo: true });
  }

  /** The user with these units in `defaultCondo`. Those of other condominiums stay. */
  withResidences(units: UserUnits): User {
    const replaced = (list: keyof UserUnits) => [
      ...this.sentUnits[list].filter(unit => !this.isInDefaultCondo(unit)),
      ...units[list],
    ];
    const sentUnits = {
      residencesUser: replaced('residencesUser'),
      residencesVoter: replaced('residencesVoter'),
      residencesRequester: replaced('residencesRequester'),
    };
    return withChanges<User>(this, { sentUnits });
  }

  /** The user with the document replaced: the first one of the same type. */
  withDocument(document: IdDocument): User {
    const place = this.ids.findIndex(({ type }) => type === document.type);
    return withChanges<User>(this, {
      ids: place < 0 ? [...this.ids, document] : this.ids.with(place, document),
    });
  }

  createBackObject(): Body {
    const condos = Object.values(CONDOS_BY_ROLE).map(list => [list, this[list].map(bodyOf)]);
    return {
      ...pick(this, BODY_MEMBERS),
      ...this.sentUnits,
      ...Object.fromEntries(condos),
      ids: this.ids.map(bodyOf),
      ...(this.picture && { picture: bodyOf(this.picture) }),
      ...(this.maritalStatus && { maritalStatus: this.maritalStatus }),
      ...(this.defaultCondo && { defaultCondo: bodyOf(this.defaultCondo) }),
      ...(this.sentResidence && { defaultResidence: this.sentResidence }),
    };
  }

  /**
   * The `defaultCondo` that the service sent if the user is a member of it, else the first one. A condominium that the user
   * has only asked to join is chosen while no other has approved the user.
   */
  private chooseCondo(named: unknown): Condo | null {
    const approved = [
      ...this.condosOwner,
      ...this.condosAdmin,
      ...this.condosGatekeeper,
      ...this.condos,
      ...this.condosJanitor,
    ];
    const own = approved.length ? approved : this.condosRequester;
    const isOwn = isReply(named) && own.some(condo => sameId(condo, named));
    return (this.isSystemAdmin || isOwn ? nested(Condo, named) : null) ?? own[0] ?? null;
  }

  private document(type: IdDocumentType): IdDocument | undefined {
    return this.ids.find(document => document.type === type);
  }

  private holds(role: Role, condo: unknown): boolean {
    return this[CONDOS_BY_ROLE[role]].some(each => sameId(each, condo));
  }

  private isInDefaultCondo(unit: Unit | null): boolean {
    return !this.defaultCondo || sameId(unit?.condo, this.defaultCondo);
  }

  private unitsOnShow(list: keyof UserUnits): readonly Unit[] {
    const units = this.sentUnits[list];
    return this.isKeptToDefaultCondo ? units.filter(unit => this.isInDefaultCondo(unit)) : units;
  }
}

const bodyOf = (record: Condo | File | IdDocument) => record.createBackObject();

const BODY_MEMBERS = [
  '_id',
  'firstName',
  'lastName',
  'occupation',
  'specialNeeds',
  'panicWord',
  'specialNeedsDetails',
  'phones',
  'tempPass',
  'birthDate',
  'signupStep',
  'activationKey',
  'email',
  'password',
  'params',
  'isSystemAdmin',
  'token',
  'residenceRequester',
] as const;
