import { reply, text } from './read';

/** The content of one of the app's own QR codes: a record's identifier and its feature. */
export interface AppCode {
  readonly _id: string;
  readonly feature: string;
}

/** The text of the QR code with which a delivery is picked up and tracked. */
export function deliveryCode({ _id }: { readonly _id: string }): string {
  return JSON.stringify({ _id, feature: 'DELIVERY' } satisfies AppCode);
}

/** Undefined if the scanned text is none of the app's codes. */
export function readAppCode(scanned: string): AppCode | undefined {
  try {
    const parsed: unknown = JSON.parse(scanned);
    const { _id, feature } = reply(typeof parsed === 'object' ? parsed : null);
    return typeof _id === 'string' && _id ? { _id, feature: text(feature) } : undefined;
  } catch {
    return undefined;
  }
}
