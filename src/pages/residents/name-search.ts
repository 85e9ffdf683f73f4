import { searchWords } from '../../util/accents';

/**
 * Sorts people by how many of the typed words their name holds exactly as typed, accents included. The service's own search
 * ignores accents. People with the same number of matches keep their order.
 */
export function bestMatchesFirst<Person extends { readonly fullName: string }>(
  people: readonly Person[],
  text: string,
): Person[] {
  const words = searchWords(text);
  const countMatches = ({ fullName }: Person) => {
    const name = fullName.toLowerCase();
    return words.filter(word => name.includes(word)).length;
  };
  return people.toSorted((one, other) => countMatches(other) - countMatches(one));
}
