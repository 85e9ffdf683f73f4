/*
 * Assembles the manual for one user and one condominium. The articles are plain data with phrases
 * in braces; here each becomes a Tutorial with adapted text and picture addresses, grouped into
 * categories. From the same categories come two results: the list to browse, which depends on the
 * user, and the flat list to search, which doesn't. Nothing is kept between calls, so a change of
 * user or condominium needs a new call.
 */
import type { Viewer } from '../../navigation/page-access';
import { Article, pictureAt, picturesOf } from './article';
import { ads } from './articles/ads';
import { documents } from './articles/documents';
import { finance } from './articles/finance';
import { gate } from './articles/gate';
import { general } from './articles/general';
import { occurrences } from './articles/occurrences';
import { reservations } from './articles/reservations';
import { residences } from './articles/residences';
import { inOwnWords } from './own-words';
import { Tutorial, TutorialCategory, TutorialContent } from './tutorial';

/**
 * Both lists hold the same Tutorial objects, so a question found by the search is the very one in
 * its category, not a copy.
 */
export interface Catalogue {
  /** The categories that the user sees. */
  readonly tutorialList: readonly TutorialCategory[];
  /** The questions that can be searched: all of them, for every user. */
  readonly allQuestions: readonly Tutorial[];
}

/** The whole manual, with the condominium's own words for its units and people. */
export function instanciateQuestions({ user, condo }: Viewer): Catalogue {
  // Binds the condominium once, so the helpers below need only the text.
  const adapt = (text: string) => inOwnWords(text, condo);
  const category = (title: string, articles: readonly Article[]): TutorialCategory => ({
    title: adapt(title),
    list: articles.map(article => tutorialOf(article, adapt)),
  });

  const frequentQuestions = category('Geral', general);
  // The only category title with a phrase in braces, which is why category() adapts titles as
  // well.
  const residenceQuestions = category('{Unidades}', residences);
  const occurrenceQuestions = category('Ocorrências', occurrences);
  const reserveQuestions = category('Reservas', reservations);
  const docQuestions = category('Documentos', documents);
  const adQuestions = category('Classificados', ads);
  const financeQuestions = category('Financeiro', finance);
  // Built for every user, even when the list leaves it out, because allQuestions needs its
  // articles.
  const gateQuestions = category('Portaria', gate);

  // The two orders are independent: browsing starts with the general questions, while the search
  // receives those about units first. With keepsGate() false, tutorialList has seven categories
  // instead of eight, but allQuestions still joins the questions of all eight. A new category must
  // be added to both lists, or it can be browsed but not found, or the reverse.
  return {
    tutorialList: [
      frequentQuestions,
      residenceQuestions,
      occurrenceQuestions,
      reserveQuestions,
      docQuestions,
      adQuestions,
      financeQuestions,
      ...(user.keepsGate() ? [gateQuestions] : []),
    ],
    allQuestions: [
      residenceQuestions,
      occurrenceQuestions,
      frequentQuestions,
      adQuestions,
      gateQuestions,
      reserveQuestions,
      docQuestions,
      financeQuestions,
    ].flatMap(({ list }) => list),
  };
}

function tutorialOf(article: Article, adapt: (text: string) => string) {
  // A picture is stored as a caption only; its address comes from its position among the article's
  // pictures. In the article 'book' the pictures are at content positions 1 and 3, but count as 0
  // and 1. indexOf compares objects by identity, so picturesOf must return the same objects that
  // are in content: a copy would give -1. Adding a picture before others shifts the index of those
  // after it.
  const items = article.content.map(item =>
    typeof item === 'string'
      ? { type: TutorialContent.TYPE_TEXT, text: adapt(item) }
      : {
          type: TutorialContent.TYPE_IMAGE,
          url: pictureAt(article, picturesOf(article).indexOf(item)),
          alt: adapt(item.picture),
        },
  );
  // The role is passed on unadapted, so it can't use phrases in braces.
  return new Tutorial(adapt(article.title), items, article.role);
}
