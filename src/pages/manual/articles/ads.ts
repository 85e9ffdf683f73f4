/*
 * Holds the manual's answers about publishing, editing and removing a classified ad, as plain data
 * in reading order. A picture has only a description here, because `pictureAt` makes its file name
 * from the article's `id`: the first one of `create-ad` is `create-ad.webp`.
 */
import type { Article } from '../article';

/**
 * The braces also take in the words that change with the noun, as in {O síndico} and {outros
 * condomínios}. All three articles name CLASSIFICADOS and MEUS ANÚNCIOS, so renaming either on the
 * screen means changing each of them.
 */
export const ads: Article[] = [
  {
    id: 'create-ad',
    title: 'Como publicar um anúncio?',
    content: [
      'Na tela inicial, toque em CLASSIFICADOS e depois no botão +. Para anunciar, você precisa fazer parte de {uma unidade}.',
      'Preencha TÍTULO, DESCRIÇÃO, CONDIÇÃO, CATEGORIA e NÚMERO DE CONTATO. O VALOR e as fotos são opcionais.',
      { picture: 'Um novo anúncio, já preenchido' },
      'Com ANÚNCIO PÚBLICO ligado, pessoas de {outros condomínios} também veem o anúncio e o seu telefone. Desligue-o para anunciar só aos vizinhos. Por fim, toque em CRIAR. Para ver o que você publicou, toque nos três pontos, no alto, e em MEUS ANÚNCIOS.',
    ],
  },
  {
    id: 'edit-ad',
    title: 'Como editar um anúncio?',
    content: [
      'Na tela inicial, toque em CLASSIFICADOS. Toque nos três pontos, no alto, e em MEUS ANÚNCIOS.',
      { picture: 'A opção Meus anúncios' },
      'Toque no anúncio e em EDITAR ANÚNCIO. Faça as mudanças e toque em SALVAR.',
      'Depois de salvar, a lista mostra os anúncios públicos. Se o seu é só para os vizinhos, volte a MEUS ANÚNCIOS para vê-lo.',
    ],
  },
  {
    id: 'remove-ad',
    title: 'Como excluir um anúncio?',
    content: [
      'Na tela inicial, toque em CLASSIFICADOS. Toque nos três pontos, no alto, e em MEUS ANÚNCIOS.',
      'Toque no anúncio, depois em REMOVER ANÚNCIO, e confirme com SIM.',
      { picture: 'As opções de um anúncio' },
      '{O síndico} e {os administradores} também podem remover os anúncios {do condomínio}.',
    ],
  },
];
