import { readFileSync } from 'node:fs';

/** Four seconds that begin as they end. They are made by scripts/film-clips.ts. */
export const clip = (name: string) => readFileSync(new URL(`clips/${name}`, import.meta.url));

/** What stands between the marks. */
function split(bytes: Buffer, mark: Buffer): Buffer[] {
  const parts: Buffer[] = [];
  for (let at = bytes.indexOf(mark); at >= 0;) {
    const next = bytes.indexOf(mark, at + mark.length);
    parts.push(bytes.subarray(at + mark.length, next < 0 ? undefined : next));
    at = next;
  }
  return parts;
}

/** The NAL units of a video clip. A zero at the end belongs to the next start code. */
export const unitsOf = (name: string) =>
  split(clip(name), Buffer.of(0, 0, 1)).map(unit => (unit.at(-1) ? unit : unit.subarray(0, -1)));

const startOfImage = Buffer.of(0xff, 0xd8);

/** The JPEG files of a clip, three for each second. */
export const picturesOf = (name: string) =>
  split(clip(name), startOfImage).map(rest => Buffer.concat([startOfImage, rest]));
