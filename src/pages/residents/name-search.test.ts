/*
 * Takes typed text through the whole search for people without calling a service: the sample
 * people are filtered by the conditions that namedLike builds for a request, then put in order by
 * bestMatchesFirst.
 */
import { expect, test } from 'vitest';
import { namedLike } from '../../services/queries';
import { bestMatchesFirst } from './name-search';

const people = [
  { firstName: 'José', lastName: 'Silva' },
  { firstName: 'Jose', lastName: 'Santos' },
  { firstName: 'Maria', lastName: 'de Souza' },
  { firstName: 'Conceição', lastName: 'Lima (tia)' },
].map(person => ({ ...person, fullName: `${person.firstName} ${person.lastName}` }));

/** Searches as the service does, by the conditions of the request. */
function find(text: string) {
  const conditions = namedLike(text) as { $or: Record<string, { $regex: string; $options: string }>[] }[];
  return people.filter(person =>
    conditions.every(({ $or }) =>
      $or.some(test =>
        Object.entries(test).every(([field, { $regex, $options }]) =>
          new RegExp($regex, $options).test(person[field as 'firstName' | 'lastName']),
        ),
      ),
    ),
  );
}

test.each([
  ['jose', ['Jose Santos', 'José Silva']],
  ['silva jose', ['José Silva']],
  ['  Maria  Souza ', ['Maria de Souza']],
  ['conceição (tia)', ['Conceição Lima (tia)']],
  ['   ', ['José Silva', 'Jose Santos', 'Maria de Souza', 'Conceição Lima (tia)']],
  ['jose.', []],
])('the search "%s" finds %j', (text, names) => {
  // For "jose" the filter finds both people, José Silva first. Only "jose santos" holds the word
  // as typed, so it counts 1 against 0 and moves to the front.
  expect(bestMatchesFirst(find(text), text).map(({ fullName }) => fullName)).toEqual(names);
});
