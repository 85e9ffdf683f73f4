/*
 * Checks the two ways of ignoring accents: folding a text to plain letters, and building patterns
 * that match accented forms. The exact character classes are compared as strings, because the
 * service expects them in that form. Other tests run the patterns against names.
 */
import { expect, test } from 'vitest';
import {
  escapePattern,
  foldAccents,
  getRegexSearchString,
  removeAccents,
  searchPatterns,
  searchWords,
  widenVowels,
} from './accents';

test('folding leaves the plain letters', () => {
  expect(foldAccents('SÍNDICO d’Água, nº 2')).toBe('sindico d’agua, nº 2');
  // Here the cedilla and the tilde are separate characters, which must be joined to their letters
  // before folding finds them.
  expect(foldAccents('Cora\u0063\u0327a\u0303o')).toBe('coracao');
  expect(removeAccents('  São João, Œuvre_2 ')).toBe('saojoaooeuvre_2');
});

test.each([
  ['praça', 'PRACA da Sé', true],
  ['praca', 'Praça da Sé', true],
  ['Ata (2024)', 'ata (2024)', true],
  ['Ata (2024)', 'ata 2024', false],
  ['a.b', 'axb', false],
  ['[x] \\ $1 {2}|^*+?', '[X] \\ $1 {2}|^*+?', true],
])('a search for %j in %j: %j', (typed, name, found) => {
  expect(new RegExp(getRegexSearchString(typed), 'i').test(name)).toBe(found);
  // Once escaped, a text full of special characters still matches itself.
  expect(new RegExp(escapePattern(typed), 'i').test(typed)).toBe(true);
});

test('the service gets its own classes for each word', () => {
  expect(getRegexSearchString('Ação')).toBe('[aàáâãäå][cç][aàáâãäå][oòóôõö]');
  // The double space leaves an empty pattern between the two words, and the full stop is escaped.
  expect(searchPatterns(' José  Luc. ')).toEqual(['j[o,ó,ö,ò,õ,ô]s[e,é,ë,ê]', '', 'l[u,ü,ú,ù]c\\.']);
  expect(searchPatterns('aci', { cedilla: true })).toEqual(['[a,á,à,ä,ã,â][c, ç][i,í,ï]']);
  // Only plain vowels are widened: "á" stays as typed.
  expect(widenVowels('Sofá 3.0 a')).toBe('S[o,ó,ö,ò,õ,ô]fá 3\\.0 [a,á,à,ä,ã,â]');
  expect(searchWords(' José  Luís ')).toEqual(['jose', '', 'luis']);
});

test.each(['Gonçalves', 'Muñoz', 'Lægreid', 'Antônio', 'Irène', 'Åsa', 'Benoît'])(
  '%s finds itself and its plain form',
  name => {
    // Letters outside the shared classes get their own alternative: "æ" becomes "(ae|æ)", and "å"
    // is added to the class of "a".
    const [pattern] = searchPatterns(name);
    expect(name).toMatch(new RegExp(pattern, 'i'));
    expect(foldAccents(name)).toMatch(new RegExp(pattern, 'i'));
  },
);

test.each(['Mônica', 'Monica', 'Mo\u0302nica'])('every search for %s finds Mônica', typed => {
  for (const pattern of [searchPatterns(typed)[0], widenVowels(typed), getRegexSearchString(typed)])
    expect('Mônica').toMatch(new RegExp(pattern, 'i'));
});
