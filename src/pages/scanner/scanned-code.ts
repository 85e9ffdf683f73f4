import { readAppCode } from '../../models/app-code';

/** The content of a QR code that this app can process. */
export type ScannedCode =
  | { readonly feature: 'ACCESS'; readonly serial: string }
  | { readonly feature: 'DELIVERY' | 'MAINTENANCE_ACTION'; readonly _id: string };

/** Undefined if the code isn't one of this app's. Anybody can print a code, so its text is not trusted. */
export function readCode(text: string): ScannedCode | undefined {
  if (/^\s*https?:\/\//i.test(text)) return readLink(text);
  const { _id = '', feature } = readAppCode(text) ?? {};
  const isKnown = feature === 'DELIVERY' || feature === 'MAINTENANCE_ACTION';
  return isKnown && /^[\w-]+$/.test(_id) ? { feature, _id } : undefined;
}

/** A resident's printed access code is a link. */
function readLink(text: string): ScannedCode | undefined {
  try {
    const serial = new URL(text).searchParams.get('s');
    return serial ? { feature: 'ACCESS', serial } : undefined;
  } catch {
    return undefined;
  }
}
