/*
 * Pins down the exact query that a search text becomes: everybody, a document number or the words
 * of a name.
 */
import { expect, test } from 'vitest';
import { contactSearch } from './contact-queries';

const all = { deleted: false, $sort: 'firstName lastName' };

test('no text finds everybody who was not deleted', () => {
  expect(contactSearch('')).toStrictEqual(all);
});

// One digit anywhere makes the whole text a document number. Brackets and dots are escaped to
// match themselves, not as parts of a pattern.
test.each([
  ['789-09', '789-09'],
  ['MG (12.3', 'MG \\(12\\.3'],
])('"%s" is the number of a document', (text, $regex) => {
  expect(contactSearch(text)).toStrictEqual({
    ...all,
    ids: { $elemMatch: { number: { $regex, $options: 'i' } } },
  });
});

test('each word is in the first or the last name, however it is accented', () => {
  const inName = ($regex: string) => ({
    $or: [{ firstName: { $regex, $options: 'i' } }, { lastName: { $regex, $options: 'i' } }],
  });
  // The words are trimmed, lower-cased and matched separately, so "Jr." may be in the last name
  // while "Caçá" is in the first.
  expect(contactSearch(' Caçá Jr.')).toStrictEqual({
    ...all,
    $and: [inName('[c, ç][a,á,à,ä,ã,â][c, ç][a,á,à,ä,ã,â]'), inName('jr\\.')],
  });
});
