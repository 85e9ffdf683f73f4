/*
 * Checks the manual from three sides: the catalogue built for a user and a condominium, the
 * replacement of the phrases in braces, and the search over questions. The catalogue tests go
 * through `manualFor`, which builds real models, so they also depend on how `User` reads roles and
 * `Condo` reads labels. The other tests call `inOwnWords`, `search` and `shouldHighlightWord`
 * directly with small inputs.
 */
import { describe, expect, test } from 'vitest';
import { Condo } from '../../models/condo';
import { User } from '../../models/user';
import { instanciateQuestions } from './catalogue';
import { inOwnWords } from './own-words';
import { search, shouldHighlightWord } from './search';
import { Tutorial } from './tutorial';

const condoOf = (singular = 'unidade', plural = `${singular}s`) =>
  new Condo({ _id: 'c', customLabels: { residence: { singular, plural } } });

/**
 * The roles are spread last, so they can add to or override the default user, whose condominium is
 * always "c". A role held "elsewhere" must therefore leave the result unchanged.
 */
function manualFor(roles: object, condo = condoOf()) {
  return instanciateQuestions({ condo, user: new User({ _id: 'u', defaultCondo: { _id: 'c' }, ...roles }) });
}

describe('the catalogue', () => {
  test.each([
    [{ condos: ['c'] }, 'Financeiro'],
    [{ condosJanitor: ['c'] }, 'Financeiro'],
    [{ condos: ['c'], condosGatekeeper: ['elsewhere'] }, 'Financeiro'],
    [{ condosGatekeeper: ['c'] }, 'Portaria'],
    [{ condosAdmin: ['c'] }, 'Portaria'],
    [{ condosOwner: ['c'] }, 'Portaria'],
    [{ isSystemAdmin: true }, 'Portaria'],
  ])('for %o ends with the category %s, and can be searched as a whole', (roles, lastCategory) => {
    const { tutorialList, allQuestions } = manualFor(roles);
    expect(tutorialList.at(-1)!.title).toBe(lastCategory);
    expect(allQuestions).toHaveLength(64);
  });

  test("uses only the condominium's own word for units", () => {
    const { tutorialList, allQuestions } = manualFor({}, condoOf('bloco'));
    expect(tutorialList[1].title).toBe('Blocos');
    const texts = allQuestions.flatMap(({ title, content }) => [
      title,
      ...content.map(({ text, alt }) => text + alt),
    ]);
    // Catches both a "unidade" written without braces, which would stay in the text for "bloco",
    // and a brace left over from a phrase that was not replaced.
    expect(texts.filter(text => /\bunidade|[{}]/i.test(text))).toEqual([]);
  });

  test('makes articles and pronouns agree with a feminine word', () => {
    const condo = new Condo({ _id: 'c', customLabels: { condo: { singular: 'vila', plural: 'vilas' } } });
    const text = JSON.stringify(manualFor({}, condo).allQuestions);
    // Collects the word directly before each "vila" or "vilas". The set ignores repetition, so one
    // masculine form, such as "do vila", is enough to fail.
    expect(new Set(text.match(/\p{L}+(?= vilas?\b)/gu))).toEqual(
      new Set(['à', 'da', 'minha', 'na', 'outras', 'sua']),
    );
  });
});

test.each([
  ['unidade', '{À sua unidade} e {MINHAS UNIDADES}', 'À sua unidade e MINHAS UNIDADES'],
  ['casa', '{A sua unidade} em {MINHAS UNIDADES}', 'A sua casa em CASAS'],
  ['lote', '{todas as unidades}, {à minha unidade}', 'todos os lotes, ao meu lote'],
  ['sala comercial', '{pela unidade}', 'pela sala comercial'],
  ['$&', '{unidade}', '$&'],
  ['', '{da unidade}: ADICIONAR {UNIDADE}', 'da residência: ADICIONAR UNIDADE'],
])('where a unit is called "%s", "%s" reads "%s"', (word, text, read) => {
  expect(inOwnWords(text, condoOf(word))).toBe(read);
});

describe('the search', () => {
  const questions = [
    new Tutorial('Como votar?', [{ type: 0, text: 'Abra as ENQUETES.' }], 'Proprietários'),
    new Tutorial('Como criar uma ocorrência?', [{ type: 2, url: 'enquetes.webp' }]),
  ];

  // Case, accents and word order don't matter, but every typed word must occur in the same
  // question, so "votar ocorrência" finds none. "comovotar" fails because the words are joined
  // with spaces before the comparison.
  test.each([
    ['   ', []],
    ['OCORRÊNCIA?', [1]],
    ['ocorr', [1]],
    ['proprietario  enquete como', [0]],
    ['votar ocorrência', []],
    ['comovotar', []],
    ['?', [0, 1]],
  ])('for "%s" finds the questions %j', (text, indexes) => {
    expect(search(questions, text)).toEqual(indexes.map(index => questions[index]));
  });

  // Unlike in the search, where "?" matches every question, a typed word that ends up empty must
  // mark nothing.
  test.each([
    ['CRIAR ocorrencia', ['criar', 'ocorrência?']],
    [' criar  ', ['criar']],
    ['?', []],
  ])('for "%s" marks the words %j', (text, marked) => {
    expect(questions[1].title.split(' ').filter(word => shouldHighlightWord(word, text))).toEqual(marked);
  });
});
