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

/** Whoever asks for one knows some by other names. */
export const DEVICE_TYPES_FORM_LABEL: Record<DeviceRequestType, string> = {
  ...DEVICE_TYPES_LABEL,
  RF: 'Controle de veículo',
  TA: 'Tag ativa',
  CT: 'Chaveiro pedestre',
  TP: 'Tag sem parar (veículo)',
  FACIAL: 'Facial',
};

/** What each maker's access hardware reads, by the name of its settings in a condominium. */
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

/** What can be asked for in a condominium, each type once. */
export function deviceTypesOf(condo: Condo): DeviceRequestType[] {
  const makers = Object.keys(INTEGRATIONS) as (keyof typeof INTEGRATIONS)[];
  return [...new Set(makers.flatMap(maker => (condo[maker].enabled ? INTEGRATIONS[maker] : [])))].sort();
}
