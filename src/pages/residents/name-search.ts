import { searchWords } from '../../util/accents';

/** Those first whose names hold most of the words without a difference in accents; the others keep their order. */
export function bestMatchesFirst<Person extends { readonly fullName: string }>(
  people: readonly Person[],
  text: string,
): Person[] {
  const words = searchWords(text);
  const hits = ({ fullName }: Person) => {
    const name = fullName.toLowerCase();
    return words.filter(word => name.includes(word)).length;
  };
  return people.toSorted((one, other) => hits(other) - hits(one));
}
