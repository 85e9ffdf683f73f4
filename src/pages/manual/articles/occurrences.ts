/*
 * Explains how people communicate in the app: reports to the administration, notices, polls and
 * their comments, and visitors announced in advance. catalogue.ts builds the 'Ocorrências'
 * category from this array, adapting the phrases in braces to the condominium. Articles without a
 * role come first and speak to everyone; those for owners and administrators follow. The role is
 * only information for the reader, since this category is listed for every user.
 */
import type { Article } from '../article';

/**
 * Shared by the four articles on publishing and settings, so that their label stays the same. It
 * reaches Tutorial without passing through inOwnWords, so it has to be readable as it is, with no
 * braces.
 */
const ADMINS = 'Administradores';

/**
 * Several answers describe the same rule from two sides and must change together. For example,
 * voting says that a poll counted by {UNIDADE} is only for owners, and vote repeats it to the
 * voters; private-report says that the + button can be absent, and switch-off names the setting
 * behind that. The first article has no picture because it explains that the function doesn't
 * exist and points to the alternatives. In liberation there are two pictures, each placed right
 * after the step it illustrates: tutorialOf keeps the content in this order, so moving a picture
 * moves it on the page too.
 */
export const occurrences: Article[] = [
  {
    id: 'public-report',
    title: 'Como criar uma ocorrência pública, que todos vejam?',
    content: [
      'O aplicativo não tem ocorrências públicas: cada ocorrência é lida só pela administração e por quem a recebe. O que é para todos sai em AVISOS, e quem os publica é a administração.',
      'Se o assunto interessa a todos, crie uma ocorrência em OCORRÊNCIAS e peça que ele vire um aviso. Se já existe um aviso a respeito, toque em COMENTÁRIOS, no fim dele, e escreva ali.',
    ],
  },
  {
    id: 'private-report',
    title: 'Como criar uma ocorrência privada?',
    content: [
      'Na tela inicial, toque em OCORRÊNCIAS e depois no botão +. Para isso, você precisa fazer parte de {uma unidade}. O botão não aparece onde só a administração pode criar ocorrências.',
      'Escreva o TÍTULO e a DESCRIÇÃO. Para mandar uma foto, toque em ADICIONE UM ARQUIVO.',
      { picture: 'Uma nova ocorrência, já preenchida' },
      'A ocorrência vai para {o síndico} e {os administradores}. Onde é permitido, você pode incluir mais alguém em ENVIAR PARA, com os botões {UNIDADE} e {CONDÔMINO}.',
      'Toque em CRIAR. As respostas chegam em MENSAGENS, no fim da ocorrência.',
    ],
  },
  {
    id: 'edit-report',
    title: 'Como editar ou apagar uma ocorrência?',
    content: [
      'Na tela inicial, toque em OCORRÊNCIAS e depois nos três pontos da ocorrência.',
      'Toque em EDITAR, faça as mudanças e toque em SALVAR. Para excluí-la, toque em APAGAR e confirme.',
      { picture: 'As opções Editar e Apagar' },
      'Só quem criou a ocorrência pode editá-la. Depois de encerrada, ela não pode mais ser editada nem apagada.',
    ],
  },
  {
    id: 'liberation',
    title: 'Como autorizar com antecedência a entrada de visitantes?',
    content: [
      'Na tela inicial, toque em LIBERAÇÃO DE VISITANTES e depois no botão +.',
      'Escolha o primeiro e o último dia da visita. Se quiser, escreva uma DESCRIÇÃO e ajuste os DIAS E HORÁRIOS PERMITIDOS.',
      { picture: 'Uma nova liberação de visitante' },
      'Em LISTA DE PESSOAS, toque em ADICIONAR. Busque quem vem, marque os nomes e toque em SELECIONAR. Quem vem pela primeira vez é cadastrado em NOVO VISITANTE.',
      { picture: 'A escolha dos visitantes' },
      'Toque em CRIAR. A liberação aparece para a portaria.',
    ],
  },
  {
    id: 'edit-comment',
    title: 'Como editar ou apagar um comentário?',
    content: [
      'Abra os COMENTÁRIOS do aviso ou da enquete, ou as MENSAGENS da ocorrência. Toque nos três pontos ao lado do que você escreveu, ou segure o comentário até aparecerem as opções.',
      { picture: 'As opções de um comentário' },
      'Para corrigir, toque em EDITAR, mude o texto e toque em ATUALIZAR. Para excluir, toque em APAGAR e confirme.',
      'Cada pessoa só pode editar e apagar os próprios comentários.',
    ],
  },
  {
    id: 'vote',
    title: 'Como votar em uma enquete?',
    role: 'Proprietários',
    content: [
      'Na tela inicial, toque em ENQUETES e depois na alternativa que você prefere. O voto é enviado na hora.',
      { picture: 'Uma enquete, com o voto marcado' },
      'Até a data mostrada em ENCERRA EM, você pode mudar de ideia: é só tocar em outra alternativa. Depois dela, a enquete mostra o resultado.',
      'Nas enquetes contadas por {unidade}, só o proprietário vota. Nas contadas por pessoa, votam {todos os condôminos}.',
    ],
  },
  {
    id: 'notice',
    title: 'Como publicar um aviso?',
    role: ADMINS,
    content: [
      'Na seção ADMINISTRAÇÃO da tela inicial, toque em CRIAR AVISO.',
      'Escreva o TÍTULO e a DESCRIÇÃO. Para juntar fotos ou documentos, toque em ADICIONE UM ARQUIVO.',
      { picture: 'Um novo aviso, já preenchido' },
      'Toque em CRIAR. Todos passam a vê-lo em AVISOS, onde os três pontos permitem EDITAR ou APAGAR o aviso.',
    ],
  },
  {
    id: 'voting',
    title: 'Como criar uma enquete?',
    role: ADMINS,
    content: [
      'Na seção ADMINISTRAÇÃO da tela inicial, toque em CRIAR ENQUETE. Escreva o TÍTULO e a DESCRIÇÃO.',
      'Em VOTOS CONTABILIZADOS POR, escolha PESSOA, para que todos votem, ou {UNIDADE}, para que votem só os proprietários. Confira a DATA DE ENCERRAMENTO.',
      'Digite uma resposta em ADICIONE UMA ALTERNATIVA e toque no + à direita. Repita para as demais: são necessárias pelo menos duas.',
      { picture: 'Uma nova enquete, com duas alternativas' },
      'Toque em CRIAR. Depois disso, as alternativas e a forma de contar os votos não mudam mais.',
    ],
  },
  {
    id: 'block-comments',
    title: 'Como bloquear os comentários de um aviso ou de uma enquete?',
    role: ADMINS,
    content: [
      'Na tela inicial, toque em AVISOS ou em ENQUETES e depois nos três pontos da publicação.',
      'Toque em BLOQUEAR COMENTÁRIOS e confirme com BLOQUEAR. {Os condôminos} deixam de ver os comentários e de escrever novos.',
      { picture: 'A opção Bloquear comentários' },
      'Para voltar atrás, toque nos três pontos e em LIBERAR COMENTÁRIOS.',
    ],
  },
  {
    id: 'switch-off',
    title: 'Como desativar as ocorrências, os avisos ou as enquetes?',
    role: ADMINS,
    content: [
      'Na seção ADMINISTRAÇÃO da tela inicial, toque em {CONDOMÍNIO} e depois em CONFIGURAÇÕES. Se essa opção não aparecer, peça a mudança ao suporte.',
      'Desligue OCORRÊNCIAS, AVISOS ou ENQUETES e toque em SALVAR. O que foi desligado some da tela inicial.',
      { picture: 'As chaves que ligam e desligam as funções' },
      'Para manter as ocorrências, mas só as criadas pela administração, desligue apenas LIBERAR CRIAÇÃO DE OCORRÊNCIAS POR {CONDÔMINOS}.',
    ],
  },
];
