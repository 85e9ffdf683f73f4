import { reply, settings } from './read';

type Switch = 'ENABLED' | 'DISABLED';

/** The features that a condominium can switch off. */
export type Feature =
  | 'accessControl'
  | 'accessLiberation'
  | 'ads'
  | 'advices'
  | 'cameras'
  | 'condoDocuments'
  | 'condoFaq'
  | 'condoRating'
  | 'deliveries'
  | 'deliveriesTracking'
  | 'dependents'
  | 'deviceAccessRequest'
  | 'financeModule'
  | 'gateChat'
  | 'gateNotebook'
  | 'intercom'
  | 'keys'
  | 'lostAndFounds'
  | 'maintenance'
  | 'maintenanceTickets'
  | 'occurrences'
  | 'panicButton'
  | 'pets'
  | 'reservations'
  | 'residenceHardwareEventsHistory'
  | 'virtualKey'
  | 'voting';

interface Rules {
  newUsers: 'NEED_REQUEST' | 'NO_NEED_REQUEST';
  publicOccurrencesCreation: 'ONLY_ADMINS' | 'ANYONE';
  privateOccurrencesCreation: 'ONLY_ADMINS' | 'ANYONE';
  residentsOccurrencesCreation: Switch;
  commentsModeration: 'NONE' | 'REQUIRED';
  residenceCreation: 'PERMITTED' | 'PROHIBITED';
  finance: 'ONLY_ADMINS' | 'ANYONE';
  maintenanceTicketsVisibility: 'RESTRICTED' | 'ANYONE';
  /** New users can find the condominium when they sign up. */
  searchable: Switch;
}

export type CondoParams = Readonly<Partial<Rules & Record<Feature, Switch>>>;

/** For a condominium without any `params`. If only some are missing, those stay without a value. */
export const DEFAULT_PARAMS: CondoParams = {
  newUsers: 'NEED_REQUEST',
  publicOccurrencesCreation: 'ONLY_ADMINS',
  privateOccurrencesCreation: 'ONLY_ADMINS',
  residentsOccurrencesCreation: 'ENABLED',
  commentsModeration: 'NONE',
  residenceCreation: 'PROHIBITED',
  finance: 'ONLY_ADMINS',
  financeModule: 'ENABLED',
  accessLiberation: 'ENABLED',
  deviceAccessRequest: 'ENABLED',
  deliveries: 'ENABLED',
  deliveriesTracking: 'DISABLED',
  keys: 'ENABLED',
  voting: 'ENABLED',
  reservations: 'ENABLED',
  condoDocuments: 'ENABLED',
  ads: 'ENABLED',
  maintenance: 'ENABLED',
  maintenanceTickets: 'ENABLED',
  maintenanceTicketsVisibility: 'RESTRICTED',
  lostAndFounds: 'ENABLED',
  condoRating: 'ENABLED',
  condoFaq: 'ENABLED',
  advices: 'ENABLED',
  occurrences: 'ENABLED',
  virtualKey: 'DISABLED',
  cameras: 'DISABLED',
  pets: 'ENABLED',
  panicButton: 'ENABLED',
  intercom: 'DISABLED',
  gateChat: 'DISABLED',
  residenceHardwareEventsHistory: 'DISABLED',
  dependents: 'ENABLED',
};

/** Settings of single features. */
export interface GeneralParams {
  readonly accessLiberation?: {
    /** How many days ahead a liberation may reach. */
    readonly maxDays?: number;
    readonly useShouldCall?: boolean;
    readonly visitorSelfRegistration?: boolean;
    readonly visitorSelfRegistrationFromQrCode?: boolean;
    readonly availableFields?: Readonly<Record<string, { available: boolean; required: boolean }>>;
    readonly availableVisitorTypes?: Readonly<Record<string, boolean>>;
    readonly gateKeeperMustRegisterResidence?: boolean;
    readonly gateKeeperMustRegisterVisitorDocument?: boolean;
    readonly residentMustRegisterVisitorDocument?: boolean;
  };
  readonly residences?: {
    readonly voterCanAddResidenceUser?: boolean;
    readonly residentCanViewVoter?: boolean;
  };
}

/** How many reservations one unit may hold at a time, in all areas that use the quota. */
export interface ReservationParams {
  readonly numberOfSimultaneousReservations?: number;
  /** Milliseconds. */
  readonly timeOfSimultaneousReservations?: number;
  readonly simultaneousReservationsPeriodIsFixed?: boolean;
}

interface Label {
  readonly singular: string;
  readonly plural: string;
}

export const DEFAULT_LABELS = {
  dependent: { singular: 'dependente', plural: 'dependentes' },
  resident: { singular: 'condômino', plural: 'condôminos' },
  residence: { singular: 'unidade', plural: 'unidades' },
  janitor: { singular: 'zelador', plural: 'zeladores' },
  gatekeeper: { singular: 'porteiro', plural: 'porteiros' },
  admin: { singular: 'administrador', plural: 'administradores' },
  owner: { singular: 'síndico', plural: 'síndicos' },
  condo: { singular: 'condomínio', plural: 'condomínios' },
};

export type LabelKey = keyof typeof DEFAULT_LABELS;
export type CustomLabels = Readonly<Record<LabelKey, Label>>;

/** A label that the service sent is kept as it is, even if one of its forms is empty. */
export function readLabels(value: unknown): CustomLabels {
  const sent = reply(value);
  const keys = Object.keys(DEFAULT_LABELS) as LabelKey[];
  const labels = keys.map(key => [
    key,
    sent[key] ? settings(sent[key], { singular: '', plural: '' }) : DEFAULT_LABELS[key],
  ]);
  return Object.fromEntries(labels);
}

export const LINEAR = {
  /** The installation's licence code. */
  licence: '',
  enabled: false,
  receivers: [] as unknown[],
  /** Residents create their own access QR codes, valid for this many uses and minutes. */
  residentQrCode: false,
  residentQrCodeCredits: 1,
  residentQrCodeTime: 5,
  residentPasswordFormat: 'ONLY-PASS',
};

/** The access hardware of another manufacturer. */
export const INTEGRATION = { enabled: false };
export const ZKTECO = { enabled: false, host: '', port: '' };

/** Who may create which kind of access device. Times are in minutes, credits are uses. */
export const HARDWARE_PARAMS = {
  gatekeeperCanRegisterDevice: false,
  gatekeeperCanEditDevice: false,
  gatekeeperCanDeleteDevice: false,
  visitorsQRCodeFromUser: 'DISABLED' as Switch,
  visitorsQRCodeFromGatekeeper: 'DISABLED' as Switch,
  visitorsQRCodeFromGatekeeperDefaultCredits: 2,
  visitorsQRCodeFromGatekeeperDefaultTime: 1440,
  visitorsPasswordFromGatekeeper: 'DISABLED' as Switch,
  visitorsPasswordFromGatekeeperDefaultCredits: 2,
  visitorsPasswordFromGatekeeperDefaultTime: 1440,
  visitorsFacialFromGatekeeper: 'DISABLED' as Switch,
  visitorsFacialFromGatekeeperDefaultTime: 1440,
  residentPrintedQrCode: false,
  visitorPrintedQrCode: false,
  visitorsFacialFromUser: 'DISABLED' as Switch,
};
