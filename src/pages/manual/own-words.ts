import type { Condo } from '../../models/condo';
import { capitalizeFirstLetter } from '../../util/words';

type Label = Parameters<Condo['label']>;

/** The words that articles are written in. */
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

/** Masculine and feminine. */
const AGREEING = (
  'o/a os/as um/uma do/da dos/das no/na nos/nas ao/à aos/às pelo/pela seu/sua seus/suas meu/minha ' +
  'outro/outra outros/outras novo/nova todos/todas'
)
  .split(' ')
  .map(pair => pair.split('/'));

/** A guess by the ending, and good for what places and posts are called: casa, unidade, torre; bloco, lote, diretor. */
const isFeminine = (word: string) => /^\S*(as?|dades?|ção|ções|torres?|su[ií]tes?)(\s|$)/i.test(word);

/** Puts the condominium's own words into a text: "{da sua unidade}" becomes "do seu bloco". */
export function inOwnWords(text: string, condo: Pick<Condo, 'label'>): string {
  return text.replace(/\{(.+?)\}/g, (_, written: string) => {
    const before = written.toLowerCase().split(' ');
    const usual = before.pop()!;
    const [key, form] = LABELS[usual];
    const isOnScreen = written === written.toUpperCase();
    // Screens know no other word than the usual one for a missing label, and say "Minhas Unidades", but "Casas".
    const own = condo.label(key, isOnScreen ? { plural: form?.plural } : form);
    if (isOnScreen) return own.toLowerCase() === usual ? written : own.toUpperCase();

    const agree = (word: string) => AGREEING.find(pair => pair.includes(word))?.[+isFeminine(own)] ?? word;
    const words = [...before.map(agree), own].join(' ');
    return written === written.toLowerCase() ? words : capitalizeFirstLetter(words);
  });
}
