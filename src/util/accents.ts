/** The accented forms of each letter. */
const ACCENTS = {
  a: 'àáâãäå',
  ae: 'æ',
  c: 'ç',
  e: 'èéêë',
  i: 'ìíîï',
  n: 'ñ',
  o: 'òóôõö',
  oe: 'œ',
  u: 'ùúûü',
  y: 'ýÿ',
};

const PLAIN_LETTERS = new Map(
  Object.entries(ACCENTS).flatMap(([plain, accented]) => [...accented].map(letter => [letter, plain])),
);

const TEXT_CLASSES = new Map(
  (['a', 'c', 'e', 'i', 'o', 'u'] as const).map(plain => [plain as string, `[${plain}${ACCENTS[plain]}]`]),
);

/** The searches for people and ads use exactly these character classes, which the service expects. */
const WORD_CLASSES = new Map([
  ['a', '[a,á,à,ä,ã,â]'],
  ['e', '[e,é,ë,ê]'],
  ['i', '[i,í,ï]'],
  ['o', '[o,ó,ö,ò,õ,ô]'],
  ['u', '[u,ü,ú,ù]'],
]);

/** Converts a text to lower case without accents: "Síndico" becomes "sindico". */
export function foldAccents(text: string) {
  return lowerCase(text).replace(/[à-ÿœ]/g, plainLetter);
}

/** For local searches: lower case, without accents, and only letters, digits and "_". */
export function removeAccents(text: string) {
  return foldAccents(text).replace(/\W/g, '');
}

/** For local searches: a test for texts that contain the typed one. It ignores case but not accents; "*" matches all. */
export function textsHolding(typed: string) {
  const term = typed.trim().toLowerCase();
  return (text: string) => term === '*' || text.toLowerCase().includes(term);
}

/** Escapes a typed text for use in a regular expression. */
export function escapePattern(text: string) {
  return text.replace(/[\\^$.*+?()[\]{}|]/g, '\\$&');
}

/** A pattern that matches the text with or without accents. */
export function getRegexSearchString(text: string) {
  return escapePattern(lowerCase(text)).replace(
    /[a-zà-ÿ]/g,
    letter => TEXT_CLASSES.get(plainLetter(letter)) ?? letter,
  );
}

/** A pattern of the text in which vowels without an accent also match accented ones. */
export function widenVowels(text: string) {
  return escapePattern(text.normalize('NFC')).replace(/[aeiou]/g, vowel => WORD_CLASSES.get(vowel) ?? vowel);
}

/**
 * The words of a search, in lower case and without accents. Two spaces in a row contain an empty word, which matches
 * every text.
 */
export function searchWords(text: string) {
  return typedWords(text).map(foldAccents);
}

/** One pattern for each word of a search. With `cedilla`, a typed "c" also matches "ç". */
export function searchPatterns(text: string, { cedilla = false } = {}) {
  return typedWords(text).map(word => Array.from(word, letter => letterPattern(letter, cedilla)).join(''));
}

function letterPattern(letter: string, cedilla: boolean) {
  const plain = plainLetter(letter);
  if (cedilla && plain === 'c') return '[c, ç]';
  const known = WORD_CLASSES.get(plain);
  if (known) return known.includes(letter) ? known : known.replace(']', `,${letter}]`);
  return plain === letter ? escapePattern(letter) : `(${plain}|${letter})`;
}

function plainLetter(letter: string) {
  return PLAIN_LETTERS.get(letter) ?? letter;
}

function typedWords(text: string) {
  return lowerCase(text.trim()).split(' ');
}

/** Some keyboards and file names have accents as separate characters, so they are joined with their letters first. */
function lowerCase(text: string) {
  return text.toLowerCase().normalize('NFC');
}
