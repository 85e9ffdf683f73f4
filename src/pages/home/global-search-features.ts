/*
 * Answers a search term with the pages that the viewer can open, as plain name, icon, page and
 * tags. Two fixed tables add search words to the features of the home page. A search first cuts
 * the tables down to what this viewer may see and turns labels and tags that depend on the
 * condominium into text. Only then does it compare words and sort by name.
 */
import type { Condo } from '../../models/condo';
import { mayOpenPage } from '../../navigation/page-access';
import type { PageName } from '../../navigation/page-table';
import { foldAccents } from '../../util/accents';
import { customLabel, features, HomeFeature, isOffered, nameOf } from './features';
import type { Viewer } from './viewer';

/** A page that the search finds by its name and by other words for it. */
export interface GlobalSearchFeature {
  /**
   * Already resolved for the viewer by nameOf, so it can be shown, matched and sorted as it is.
   */
  readonly name: string;
  readonly icon: string;
  readonly page: PageName;
  readonly tags: readonly string[];
}

/**
 * Tags may be a function because some words are known only once the viewer's condominium is.
 */
type SearchableFeature = HomeFeature & {
  readonly tags: readonly string[] | ((condo: Condo) => readonly string[]);
};

/**
 * Candidates for every viewer, managers included; allFeatures still drops what is not offered or
 * may not be opened.
 */
const residentFeatures: readonly SearchableFeature[] = [
  { ...features.accessQrCode, tags: ['qr', 'code', 'acesso'] },
  { ...features.accessScanner, tags: ['qr', 'code', 'acesso', 'ler'] },
  { ...features.virtualKeys, tags: ['chave', 'virtual'] },
  { ...features.tickets, tags: ['manutenção', 'chamados'] },
  { ...features.occurrences, tags: ['ocorrencias'] },
  { ...features.notices, tags: ['avisos', 'avisar'] },
  { ...features.liberations, tags: ['liberar', 'visitante', 'liberacao'] },
  { ...features.deliveries, tags: ['encomendas', 'correios', 'pacotes', 'entregas'] },
  { ...features.ads, tags: ['classificados', 'anuncios', 'comprar', 'vender'] },
  { ...features.reservations, tags: ['reservas', 'aprovar', 'reservar'] },
  { ...features.votings, tags: ['enquetes', 'perguntas'] },
  { ...features.finance, tags: ['dinheiro', 'financeiro', 'transação', 'contas'] },
  {
    ...features.documents,
    tags: ['documentos', 'arquivos', 'convencao', 'atas', 'regimento', 'interno'],
  },
  { ...features.faq, tags: ['perguntas', 'frequentes', 'faq'] },
  { ...features.lostAndFound, tags: ['achados', 'perdidos'] },
  { ...features.ratings, tags: ['avaliações', 'avaliação'] },
  { ...features.cameras, tags: ['cameras', 'cftv'] },
  { ...features.ownUnits, tags: ['unidades', 'minha', 'minha unidade', 'casa', 'apartamento'] },
  { ...features.ownCondos, tags: ['meu', 'meus', 'condomínio', 'condomínios'] },
];

/**
 * Added for managers only. In an entry, what follows the spread replaces the feature's own value,
 * as the name of `people` does.
 */
const managerFeatures: readonly SearchableFeature[] = [
  { ...features.newNotice, tags: ['avisos', 'avisar', 'criar', 'adicionar'] },
  { ...features.newOccurrence, tags: ['ocorrencias', 'criar', 'adicionar'] },
  { ...features.newVoting, tags: ['enquetes', 'perguntas', 'criar', 'adicionar'] },
  {
    ...features.people,
    name: customLabel('resident'),
    tags: ['condôminos', 'moradores', 'morador', 'pessoas', 'usuarios'],
  },
  { ...features.units, tags: ['residencias', 'casas', 'apartamentos'] },
  {
    ...features.condo,
    // Includes the condominium's own plural label, so that the word its users see also finds the
    // page.
    tags: condo => ['condomínios', 'condomínio', 'condo', condo.label('condo', { plural: true })],
  },
  { ...features.reservedPlaces, tags: ['reservas', 'aprovar', 'reservar', 'locais'] },
  { ...features.partners, tags: ['parceiros', 'parceiro'] },
];

/** The features that match at least one word of the term, so that "lista de condôminos" finds "Condôminos". */
export function findFeatures(searchTerm: string, viewer: Viewer): GlobalSearchFeature[] {
  const words = searchTerm.split(' ').map(foldAccents);
  // Filtering yields a new array, so the sort in place can't reorder the tables.
  return allFeatures(viewer)
    .filter(({ name, tags }) => {
      // Name and tags go through the same folding as the typed words; folding one side only would
      // lose matches.
      const texts = [name, ...tags].map(foldAccents);
      // A word may stand anywhere inside a text: 'aprova' finds the tag 'aprovar'.
      return words.some(word => texts.some(text => text.includes(word)));
    })
    .sort((one, other) => (one.name < other.name ? -1 : Number(one.name > other.name)));
}

function allFeatures(viewer: Viewer): GlobalSearchFeature[] {
  const all = viewer.user.isManager() ? [...residentFeatures, ...managerFeatures] : residentFeatures;
  // Filters before mapping, so tag functions run only for features that stay.
  return all
    .filter(feature => isOffered(feature, viewer) && mayOpenPage(feature.page, viewer))
    .map(feature => ({
      icon: feature.icon,
      page: feature.page,
      name: nameOf(feature, viewer),
      tags: typeof feature.tags === 'function' ? feature.tags(viewer.condo) : feature.tags,
    }));
}
