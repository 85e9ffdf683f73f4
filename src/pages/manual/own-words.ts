import type { Condo } from '../../models/condo';
import { capitalizeFirstLetter } from '../../util/words';

type Label = Parameters<Condo['label']>;

/** The words that a condominium can replace by its own, as the articles write them. */
const LABELS: Record<string, Label> = {
  condomínio: ['condo'],
  condomínios: ['condo', { plural: true }],
  unidade: ['residence', { otherwise: 'residência' }],
  unidades: ['residence', { plural: true, otherwise: 'residências' }],
  condômino: ['resident'],
  condôminos: ['resident', { plural: true }],
  administrador: ['admin'],
  administradores: ['admin', { plural: true }],
  síndico: ['owner'],
  porteiro: ['gatekeeper'],
  porteiros: ['gatekeeper', { plural: true }],
};

/** Words that agree with the noun after them: the masculine and the feminine form. */
const GENDER_FORMS = (
  'o/a os/as um/uma do/da dos/das no/na nos/nas ao/à aos/às pelo/pela seu/sua seus/suas meu/minha ' +
  'outro/outra outros/outras novo/nova todos/todas'
)
  .split(' ')
  .map(pair => pair.split('/'));

/** Guesses the gender by the ending. This is right for the usual names of places and roles: casa, unidade, torre; bloco, lote. */
const isFeminine = (word: string) => /^\S*(as?|dades?|ção|ções|torres?|su[ií]tes?)(\s|$)/i.test(word);

/** Puts the condominium's own words into a text: "{da sua unidade}" becomes "do seu bloco". */
export function inOwnWords(text: string, condo: Pick<Condo, 'label'>): string {
  return text.replace(/\{(.+?)\}/g, (_, phrase: string) => {
    const isNameOnScreen = phrase === phrase.toUpperCase();
    return isNameOnScreen ? replaceName(phrase, condo) : replaceNoun(phrase, condo);
  });
}

/** The app's pages say "Minhas Unidades" where the condominium has no word of its own, but "Casas" where it has one. */
function replaceName(name: string, condo: Pick<Condo, 'label'>) {
  const noun = name.toLowerCase().split(' ').at(-1)!;
  const [key, form] = LABELS[noun];
  // Without `otherwise`: that is the articles' default for a missing word, not the pages'.
  const label = condo.label(key, { plural: form?.plural });
  return label.toLowerCase() === noun ? name : label.toUpperCase();
}

/** Replaces the last word of the phrase, and makes the words before it agree with the new one. */
function replaceNoun(phrase: string, condo: Pick<Condo, 'label'>) {
  const words = phrase.toLowerCase().split(' ');
  const label = condo.label(...LABELS[words.pop()!]);
  const agreeingWords = words.map(word => {
    const forms = GENDER_FORMS.find(pair => pair.includes(word));
    if (!forms) return word;
    return isFeminine(label) ? forms[1] : forms[0];
  });
  const replaced = [...agreeingWords, label].join(' ');
  const isCapitalized = phrase !== phrase.toLowerCase();
  return isCapitalized ? capitalizeFirstLetter(replaced) : replaced;
}
