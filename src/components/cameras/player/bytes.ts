export type Bytes = Uint8Array<ArrayBuffer>;

export function join(parts: readonly ArrayLike<number>[]): Bytes {
  const joined = new Uint8Array(parts.reduce((sum, part) => sum + part.length, 0));
  let offset = 0;
  for (const part of parts) {
    joined.set(part, offset);
    offset += part.length;
  }
  return joined;
}

/** Reads a big-endian number of `length` bytes. Throws if the data ends before. */
export function numberAt(bytes: Bytes, offset: number, length = 1): number {
  return take(bytes, offset, length).reduce((number, byte) => number * 256 + byte, 0);
}

/** Returns a part of the data without copying it. Throws if the data ends before. */
export function take(bytes: Bytes, offset: number, length = bytes.length - offset): Bytes {
  if (length < 0 || offset + length > bytes.length) throw new RangeError('Truncated');
  return bytes.subarray(offset, offset + length);
}
