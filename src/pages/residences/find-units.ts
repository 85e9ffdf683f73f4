import { compareTexts } from '../../util/words';

interface Named {
  readonly identification: string;
}

/** Sorts by identification, the shorter ones first: 11, 101, 1001. */
export function sortUnits<Unit extends Named>(units: readonly Unit[]): Unit[] {
  return units.toSorted(
    (one, other) =>
      one.identification.length - other.identification.length ||
      compareTexts(one.identification, other.identification),
  );
}

/** A filter for the units whose identification contains the text. An empty text and "*" find all units. */
export function unitFilter(text: string) {
  const findsAll = ['', '*'].includes(text.trim());
  return ({ identification }: Named) => findsAll || identification.toLowerCase().includes(text.toLowerCase());
}
