/*
 * Answers the first questions of a newcomer: what the app offers to each kind of user, and who
 * runs the condominium. catalogue.ts puts these articles in the 'Geral' category, the first in the
 * list, so they are what the manual page shows expanded when it opens.
 */
import type { Article } from '../article';

/**
 * Neither article has a role, as both are meant for everyone. The overview names functions from
 * the other categories, so it needs a look whenever one of those is renamed or moved.
 */
export const general: Article[] = [
  {
    id: 'overview',
    title: 'O que posso fazer no aplicativo?',
    content: [
      'O aplicativo reúne quem mora, quem administra e quem cuida da portaria. Tudo começa na tela inicial: cada ícone abre uma função, e um número vermelho mostra quantas novidades há nela.',
      { picture: 'A tela inicial de quem mora {no condomínio}' },
      '{Os condôminos} podem:\n• ler os AVISOS e votar nas ENQUETES;\n• falar com a administração em OCORRÊNCIAS;\n• fazer RESERVAS de áreas comuns;\n• liberar visitantes e acompanhar ENCOMENDAS;\n• consultar DOCUMENTOS e anunciar nos CLASSIFICADOS.',
      '{O síndico} e {os administradores} veem também a seção ADMINISTRAÇÃO, onde publicam avisos e enquetes, aprovam USUÁRIOS e cuidam {das unidades} e do FINANCEIRO. {Os porteiros} trabalham na seção PORTARIA.',
      'Quem mora ou administra pode achar uma função digitando o nome dela em ACESSO RÁPIDO, no alto da tela inicial. O que é das seções PORTARIA e ZELADORIA só abre pelos ícones delas. Se outra função não aparecer, pode estar desativada {no seu condomínio} ou não ser para o seu perfil.',
    ],
  },
  {
    id: 'staff',
    title: 'Quem são {os administradores} {do meu condomínio}?',
    content: [
      'São as pessoas que, junto com {o síndico}, aprovam os novos usuários, respondem às ocorrências e mantêm os cadastros em dia.',
      'Para saber quem são, toque em {MEUS CONDOMÍNIOS}, na tela inicial, e depois em VER DETALHES. Os nomes ficam mais abaixo, em COLABORADORES.',
      { picture: 'Os colaboradores {do condomínio}, por função' },
    ],
  },
];
