import { compareTexts } from '../../text/words';

interface Named {
  readonly identification: string;
}

/** Shorter names first: 11, 101, 1001. */
export function sortUnits<Unit extends Named>(units: readonly Unit[]): Unit[] {
  return units.toSorted(
    (one, other) =>
      one.identification.length - other.identification.length ||
      compareTexts(one.identification, other.identification),
  );
}

/** The units whose name holds the text; "*" finds all. Without a text, only as many as are shown at a time. */
export function findUnits<Unit extends Named>(units: readonly Unit[], text: string, shown: number) {
  const wanted = text.trim();
  if (!wanted) return units.slice(0, shown);
  if (wanted === '*') return units;
  return units.filter(({ identification }) => identification.toLowerCase().includes(text.toLowerCase()));
}
