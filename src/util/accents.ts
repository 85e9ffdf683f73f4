/** The accented forms of each plain letter. */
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

/** The service knows the searches for people and ads by these classes. */
const WORD_CLASSES = new Map([
  ['a', '[a,á,à,ä,ã,â]'],
  ['e', '[e,é,ë,ê]'],
  ['i', '[i,í,ï]'],
  ['o', '[o,ó,ö,ò,õ,ô]'],
  ['u', '[u,ü,ú,ù]'],
]);

/** Lower case without accents: "Síndico" and "sindico" become the same text. */
export function foldAccents(text: string) {
  return lowerCase(text).replace(/[à-ÿœ]/g, plainLetter);
}

/** The folded text reduced to letters, digits and "_", for local searches. */
export function removeAccents(text: string) {
  return foldAccents(text).replace(/\W/g, '');
}

/** For local searches: tells the texts that hold what was typed, in any case but with its very accents. A star finds all. */
export function textsHolding(typed: string) {
  const term = typed.trim().toLowerCase();
  return (text: string) => term === '*' || text.toLowerCase().includes(term);
}

/** A pattern that finds exactly this text, whatever characters were typed. */
export function escapePattern(text: string) {
  return text.replace(/[\\^$.*+?()[\]{}|]/g, '\\$&');
}

/** A pattern that finds the text however it is accented, here or there. */
export function getRegexSearchString(text: string) {
  return escapePattern(lowerCase(text)).replace(
    /[a-zà-ÿ]/g,
    letter => TEXT_CLASSES.get(plainLetter(letter)) ?? letter,
  );
}

/** A pattern of the text as typed, whose plain vowels also find accented ones. */
export function widenVowels(text: string) {
  return escapePattern(text.normalize('NFC')).replace(/[aeiou]/g, vowel => WORD_CLASSES.get(vowel) ?? vowel);
}

/** The folded words of a search. Two blanks in a row hold an empty word, which is in every text. */
export function searchWords(text: string) {
  return typedWords(text).map(foldAccents);
}

/** One pattern for each word of a search; with `cedilla`, a typed "c" also finds "ç". */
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

/** Some keyboards and file names bring an accent as a character of its own: join it to its letter. */
function lowerCase(text: string) {
  return text.toLowerCase().normalize('NFC');
}
