import { capitalizeFirstLetter } from '../util/words';
import {
  type CondoParams,
  type CustomLabels,
  DEFAULT_LABELS,
  DEFAULT_PARAMS,
  type Feature,
  type GeneralParams,
  HARDWARE_PARAMS,
  INTEGRATION,
  type LabelKey,
  LINEAR,
  readLabels,
  type ReservationParams,
  ZKTECO,
} from './condo-settings';
import { File } from './file';
import {
  type Body,
  flag,
  isReply,
  list,
  nestedList,
  pick,
  reply,
  sameId,
  settings,
  text,
  word,
} from './read';

/** The dependents of a business. */
const EMPLOYEES = { singular: 'funcionário', plural: 'funcionários' };

/** A condominium, with its settings for the app. */
export class Condo {
  static readonly condoTypes = {
    APARTMENT: { type: 'APARTMENT', label: 'Apartamentos' },
    HOUSE: { type: 'HOUSE', label: 'Casas' },
    BUSINESS: { type: 'BUSINESS', label: 'Comercial' },
  } as const;

  readonly _id: string;
  readonly name: string;
  readonly type: CondoType | '';
  readonly pictures: File[];
  readonly documents: readonly unknown[];
  readonly address: string;
  readonly number: string;
  readonly neighborhood: string;
  readonly city: string;
  readonly state: string;
  readonly zipCode: string;
  readonly country: string;
  readonly location: unknown;
  readonly googlePlaceId: string;
  readonly cnpj: string;
  readonly phones: string[];
  readonly blockNames: string[];
  readonly timeZone: string;

  /** Its own labels for roles and units; null if only its identifier is known. Read them with `label`. */
  readonly customLabels: CustomLabels | null;
  readonly params: CondoParams;
  readonly generalParams: GeneralParams;
  readonly reservationParams: ReservationParams;
  readonly generalInfo: readonly { readonly label: string; readonly content: string }[];
  /** "ENABLED" if its managers may change its settings. */
  readonly selfConfig: string;
  /** Whether offers of partners are shown. */
  readonly marketplace: boolean;

  readonly hardwareParams: Readonly<typeof HARDWARE_PARAMS>;
  readonly linear: Readonly<typeof LINEAR>;
  readonly controlId: Readonly<typeof INTEGRATION>;
  readonly hikvision: Readonly<typeof INTEGRATION>;
  readonly intelbras: Readonly<typeof INTEGRATION>;
  readonly utech: Readonly<typeof INTEGRATION>;
  readonly alphadigi: Readonly<typeof INTEGRATION>;
  readonly bravas: Readonly<typeof INTEGRATION>;
  readonly intelbrasStandAlone: Readonly<typeof INTEGRATION>;
  readonly garen: Readonly<typeof INTEGRATION>;
  readonly zkteco: Readonly<typeof ZKTECO>;

  readonly whiteLabel: unknown;
  readonly createdBy: unknown;
  readonly createdAt: string | undefined;
  readonly updatedBy: unknown;

  constructor(value?: unknown) {
    const sent = reply(value);
    this._id = text(sent._id);
    this.name = text(sent.name);
    this.type = word(sent.type);
    this.pictures = nestedList(File, sent.pictures);
    this.documents = list(sent.documents, document => document);
    this.address = text(sent.address);
    this.number = text(sent.number);
    this.neighborhood = text(sent.neighborhood);
    this.city = text(sent.city);
    this.state = text(sent.state);
    this.zipCode = text(sent.zipCode);
    this.country = text(sent.country);
    this.location = sent.location;
    this.googlePlaceId = text(sent.googlePlaceId);
    this.cnpj = text(sent.cnpj);
    this.phones = list(sent.phones, text);
    this.blockNames = list(sent.blockNames, text);
    this.timeZone = text(sent.timeZone) || 'America/Sao_Paulo';

    this.customLabels = isReply(value) ? readLabels(sent.customLabels) : null;
    this.params = isReply(sent.params) ? sent.params : DEFAULT_PARAMS;
    this.generalParams = settings(sent.generalParams, {});
    this.reservationParams = settings(sent.reservationParams, {});
    this.generalInfo = list(sent.generalInfo, entry => settings(entry, { label: '', content: '' }));
    this.selfConfig = text(sent.selfConfig);
    this.marketplace = flag(sent.marketplace);

    this.hardwareParams = settings(sent.hardwareParams, HARDWARE_PARAMS);
    this.linear = settings(sent.linear, LINEAR);
    this.controlId = settings(sent.controlId, INTEGRATION);
    this.hikvision = settings(sent.hikvision, INTEGRATION);
    this.intelbras = settings(sent.intelbras, INTEGRATION);
    this.utech = settings(sent.utech, INTEGRATION);
    this.alphadigi = settings(sent.alphadigi, INTEGRATION);
    this.bravas = settings(sent.bravas, INTEGRATION);
    this.intelbrasStandAlone = settings(sent.intelbrasStandAlone, INTEGRATION);
    this.garen = settings(sent.garen, INTEGRATION);
    this.zkteco = settings(sent.zkteco, ZKTECO);

    this.whiteLabel = sent.whiteLabel;
    this.createdBy = sent.createdBy;
    this.createdAt = text(sent.createdAt) || undefined;
    this.updatedBy = sent.updatedBy;
  }

  get phone(): string | undefined {
    return this.phones[0];
  }

  /** Whether a feature is switched off: `condo.isDisabled('pets')`. A feature without a value is on. */
  isDisabled(feature: Feature): boolean {
    return this.params[feature] === 'DISABLED';
  }

  /** The condominium's own label for a role or a unit, else the default one. */
  label(key: LabelKey, { plural = false, capital = false, otherwise }: LabelForm = {}): string {
    const number = plural ? 'plural' : 'singular';
    const usual = key === 'dependent' && this.isBusinessCondo() ? EMPLOYEES : DEFAULT_LABELS[key];
    const label = this.customLabels?.[key][number] || (otherwise ?? usual[number]);
    return capital ? capitalizeFirstLetter(label) : label;
  }

  isApartmentCondo(): boolean {
    return this.type === 'APARTMENT';
  }

  isBusinessCondo(): boolean {
    return this.type === 'BUSINESS';
  }

  /** Whether new members need the administration's approval. */
  needAccessRequest(): boolean {
    return this.params.newUsers !== 'NO_NEED_REQUEST';
  }

  canCreatePublicOccurrence(): boolean {
    return this.params.publicOccurrencesCreation === 'ANYONE';
  }

  /** Whether residents may write to other residents. */
  canCreatePrivateOccurrence(): boolean {
    return this.params.privateOccurrencesCreation === 'ANYONE';
  }

  canResidentsCreateOccurrence(): boolean {
    return this.params.residentsOccurrencesCreation === 'ENABLED';
  }

  canCreateResidence(): boolean {
    return this.params.residenceCreation === 'PERMITTED';
  }

  anyoneViewFinance(): boolean {
    return this.params.finance === 'ANYONE';
  }

  isCreatedByUser(user: unknown): boolean {
    return sameId(this.createdBy, user);
  }

  /** The systems of other manufacturers don't change what the app offers. */
  isHardwareEnabled(): boolean {
    const systems = [this.linear, this.controlId, this.hikvision, this.intelbras, this.utech];
    return systems.some(system => system.enabled);
  }

  /** The systems of other manufacturers have a route of their own. */
  createBackObject(): Body {
    return {
      ...pick(this, BODY_MEMBERS),
      pictures: this.pictures.map(picture => picture.createBackObject()),
      linear: pick(this.linear, Object.keys(LINEAR) as (keyof typeof LINEAR)[]),
    };
  }
}

const BODY_MEMBERS = [
  '_id',
  'name',
  'type',
  'customLabels',
  'documents',
  'selfConfig',
  'address',
  'number',
  'params',
  'reservationParams',
  'city',
  'state',
  'zipCode',
  'country',
  'cnpj',
  'phones',
  'blockNames',
  'location',
  'googlePlaceId',
  'neighborhood',
  'marketplace',
  'hardwareParams',
  'generalParams',
  'generalInfo',
  'createdBy',
  'updatedBy',
  'createdAt',
  'timeZone',
  'whiteLabel',
] as const;

export interface LabelForm {
  readonly plural?: boolean;
  readonly capital?: boolean;
  /** The text to use instead of the default label if the condominium has none of its own. */
  readonly otherwise?: string;
}

export type CondoType = keyof typeof Condo.condoTypes;
