import { readAppCode } from '../../models/app-code';

/** What a QR code that this app understands stands for. */
export type ScannedCode =
  | { readonly feature: 'ACCESS'; readonly serial: string }
  | { readonly feature: 'DELIVERY' | 'MAINTENANCE_ACTION'; readonly _id: string };

/** Tells what a code is; nothing for any other text. Anybody can print one, so nothing in it is trusted. */
export function readCode(text: string): ScannedCode | undefined {
  if (/^\s*https?:\/\//i.test(text)) return readLink(text);
  const { _id = '', feature } = readAppCode(text) ?? {};
  const isKnown = feature === 'DELIVERY' || feature === 'MAINTENANCE_ACTION';
  return isKnown && /^[\w-]+$/.test(_id) ? { feature, _id } : undefined;
}

/** A resident's printed access code. */
function readLink(text: string): ScannedCode | undefined {
  try {
    const serial = new URL(text).searchParams.get('s');
    return serial ? { feature: 'ACCESS', serial } : undefined;
  } catch {
    return undefined;
  }
}
