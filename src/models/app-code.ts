import { reply, text } from './read';

/** What one of the app's own QR codes holds: a record, and the feature that it belongs to. */
export interface AppCode {
  readonly _id: string;
  readonly feature: string;
}

/** The text of the code by which a delivery is picked up and tracked. */
export function deliveryCode({ _id }: { readonly _id: string }): string {
  return JSON.stringify({ _id, feature: 'DELIVERY' } satisfies AppCode);
}

/** Nothing for a scanned text that names no record. */
export function readAppCode(scanned: string): AppCode | undefined {
  try {
    const parsed: unknown = JSON.parse(scanned);
    const { _id, feature } = reply(typeof parsed === 'object' ? parsed : null);
    return typeof _id === 'string' && _id ? { _id, feature: text(feature) } : undefined;
  } catch {
    return undefined;
  }
}
