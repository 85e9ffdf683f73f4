import { readFileSync } from 'node:fs';

/** Reads a clip of four seconds, which can be repeated without a visible jump. The files are made by scripts/film-clips.ts. */
export const readClip = (name: string) => readFileSync(new URL(`clips/${name}`, import.meta.url));

/** The parts that follow each occurrence of a separator. */
function split(bytes: Buffer, separator: Buffer): Buffer[] {
  const parts: Buffer[] = [];
  let position = bytes.indexOf(separator);
  while (position >= 0) {
    const start = position + separator.length;
    const next = bytes.indexOf(separator, start);
    parts.push(bytes.subarray(start, next < 0 ? undefined : next));
    position = next;
  }
  return parts;
}

/** The NAL units of a video clip. A zero at the end belongs to the next start code. */
export const unitsOf = (name: string) =>
  split(readClip(name), Buffer.of(0, 0, 1)).map(unit => (unit.at(-1) ? unit : unit.subarray(0, -1)));

const startOfImage = Buffer.of(0xff, 0xd8);

/** The JPEG files of a clip, three for each second. */
export const picturesOf = (name: string) =>
  split(readClip(name), startOfImage).map(rest => Buffer.concat([startOfImage, rest]));
