import { compareTexts } from '../../util/words';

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

/** Tells the units whose name holds the text; "*" finds all. */
export function unitsNamed(text: string) {
  const findsAll = ['', '*'].includes(text.trim());
  return ({ identification }: Named) => findsAll || identification.toLowerCase().includes(text.toLowerCase());
}
