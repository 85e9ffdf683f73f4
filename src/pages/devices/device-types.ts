import { Condo } from '../../models/condo';

export const DEVICE_TYPES_LABEL = {
  RF: 'Controle remoto',
  TA: 'Tag RFID Ativo',
  CT: 'Cartão ou chaveiro',
  BM: 'Biometria',
  TP: 'Tag passivo (veícular)',
  SN: 'Senha',
  QR: 'QR Code',
  CARD: 'Cartão',
  FACIAL: 'Reconhecimento facial',
};

export type DeviceRequestType = keyof typeof DEVICE_TYPES_LABEL;

/** The names in the form for a new request, where some differ. */
export const DEVICE_TYPES_FORM_LABEL: Record<DeviceRequestType, string> = {
  ...DEVICE_TYPES_LABEL,
  RF: 'Controle de veículo',
  TA: 'Tag ativa',
  CT: 'Chaveiro pedestre',
  TP: 'Tag sem parar (veículo)',
  FACIAL: 'Facial',
};

/** The device types that the hardware of each manufacturer reads, by the name of its settings in `Condo`. */
const INTEGRATIONS = {
  linear: ['RF', 'CT', 'BM', 'TP'],
  controlId: ['BM', 'CARD', 'TP'],
  hikvision: ['FACIAL'],
  utech: ['CARD', 'QR', 'RF', 'BM'],
  intelbras: ['BM', 'FACIAL'],
  alphadigi: ['FACIAL'],
  bravas: ['CARD', 'RF', 'SN', 'FACIAL'],
  garen: ['FACIAL', 'CARD', 'QR', 'SN'],
  intelbrasStandAlone: ['FACIAL'],
  zkteco: ['BM', 'FACIAL', 'CARD', 'QR', 'SN'],
} as const satisfies Partial<Record<keyof Condo, readonly DeviceRequestType[]>>;

/** The device types that can be requested in a condominium. */
export function deviceTypesOf(condo: Condo): DeviceRequestType[] {
  const integrations = Object.keys(INTEGRATIONS) as (keyof typeof INTEGRATIONS)[];
  const types = integrations.filter(name => condo[name].enabled).flatMap(name => INTEGRATIONS[name]);
  return [...new Set(types)].sort();
}
