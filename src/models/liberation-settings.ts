import type { Condo } from './condo';
import { Contact } from './contact';
import { flag, isReply, number, reply } from './read';

export const DEFAULT_MAX_DAYS = 180;

/** The fields that can be required of a visitor, besides name and type. */
export const VISITOR_FIELDS_LABEL = {
  rg: 'RG',
  cpf: 'CPF',
  birthDate: 'Data de nascimento',
  phone: 'Celular',
  email: 'E-mail',
  picture: 'Foto',
};

export type VisitorField = keyof typeof VISITOR_FIELDS_LABEL;

export type LiberationSettings = ReturnType<typeof liberationSettings>;

/** A condominium's settings for visitors. By default all fields and types are offered, and none is required. */
export function liberationSettings({ generalParams }: Pick<Condo, 'generalParams'>) {
  const sent = reply(generalParams.accessLiberation);
  return {
    /** How many days ahead a liberation may reach. */
    maxDays: number(sent.maxDays, 0) || DEFAULT_MAX_DAYS,
    /** Whether residents can choose that the gate calls them first. */
    useShouldCall: flag(sent.useShouldCall, true),
    visitorSelfRegistration: flag(sent.visitorSelfRegistration),
    visitorSelfRegistrationFromQrCode: flag(sent.visitorSelfRegistrationFromQrCode),
    availableFields: table(sent.availableFields, VISITOR_FIELDS_LABEL, { available: true }, rule => ({
      available: flag(reply(rule).available),
      required: flag(reply(rule).required),
    })),
    /** Residents can choose the types that are true, staff can choose all. */
    availableVisitorTypes: table(sent.availableVisitorTypes, Contact.TYPES_LABEL, true, on => flag(on)),
    gateKeeperMustRegisterResidence: flag(sent.gateKeeperMustRegisterResidence),
    gateKeeperMustRegisterVisitorDocument: flag(sent.gateKeeperMustRegisterVisitorDocument),
    residentMustRegisterVisitorDocument: flag(sent.residentMustRegisterVisitorDocument),
  } as const;
}

/** The entries that the service sent, in their order. If it sent none, each known key with the default value. */
function table<Value>(sent: unknown, known: object, otherwise: unknown, read: (value: unknown) => Value) {
  const entries = isReply(sent)
    ? Object.entries(sent)
    : Object.keys(known).map(key => [key, otherwise] as const);
  const values = Object.fromEntries(entries.map(([key, value]) => [key, read(value)]));
  return values as Readonly<Record<string, Value>>;
}
