export type Bytes = Uint8Array<ArrayBuffer>;

export function join(parts: readonly ArrayLike<number>[]): Bytes {
  const joined = new Uint8Array(parts.reduce((sum, part) => sum + part.length, 0));
  let at = 0;
  for (const part of parts) {
    joined.set(part, at);
    at += part.length;
  }
  return joined;
}

/** The number that so many bytes hold, the highest first. Throws where they are not there. */
export function numberAt(bytes: Bytes, at: number, length = 1): number {
  return take(bytes, at, length).reduce((number, byte) => number * 256 + byte, 0);
}

/** So many bytes, not copied. Throws where they are not there. */
export function take(bytes: Bytes, at: number, length = bytes.length - at): Bytes {
  if (length < 0 || at + length > bytes.length) throw new RangeError('Truncated');
  return bytes.subarray(at, at + length);
}
