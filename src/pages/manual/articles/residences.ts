/*
 * Explains units and the people tied to them: who is an owner and who a resident, how each gets
 * into a unit or leaves it, and how the administration registers units. catalogue.ts builds the
 * second category from this array, and even its title, '{Unidades}', is adapted to the
 * condominium. The articles go from everybody's questions to those of owners and then of
 * administrators. Many tasks therefore appear twice, once through {MINHAS UNIDADES} and once
 * through the ADMINISTRAÇÃO section.
 */
import type { Article } from '../article';

/**
 * Used by the four articles that a unit's owner can follow from {MINHAS UNIDADES}. The value goes
 * to the reader as written, since tutorialOf adapts titles, texts and captions but not roles.
 */
const OWNERS = 'Proprietários';
/**
 * Marks the articles that start from the ADMINISTRAÇÃO section. It is a label and not a
 * permission: owners and residents find these answers in the same category and in the search.
 */
const ADMINS = 'Administradores';

/**
 * Braces matter most here, because nearly every sentence names a unit or a resident. They take in
 * the article or contraction too, as in {na unidade}, {pela unidade} or {à minha unidade}: in
 * Portuguese these words agree with the noun in gender and number, so inOwnWords must receive them
 * together. A bare 'na' before the brace would stay feminine beside a masculine word. A
 * preposition that doesn't vary, like 'de' in 'de {uma unidade}', can stay outside. Keep the
 * capitals inside the braces where the text quotes a label, as in {MINHAS UNIDADES}.
 */
export const residences: Article[] = [
  {
    id: 'owner-and-resident',
    title: 'Qual é a diferença entre {condômino} e proprietário?',
    content: [
      '{Condômino} é quem mora {na unidade} ou trabalha ali: família, inquilinos, funcionários. Pode haver várias pessoas nesse papel.',
      'Proprietário é quem responde {pela unidade}, mesmo que more em outro lugar. É uma pessoa só. É ela quem vota nas enquetes contadas por {unidade} e quem pode remover {condôminos}.',
      'A mesma pessoa pode ter os dois papéis. Para ver quem é quem, toque em {MINHAS UNIDADES}, na tela inicial.',
      { picture: 'O proprietário e {os condôminos} de {uma unidade}' },
    ],
  },
  {
    id: 'create-own-unit',
    title: 'Como cadastrar {a minha unidade}?',
    content: [
      'Na tela inicial, toque em {MINHAS UNIDADES}. Toque nos três pontos, no alto, e em ADICIONAR {UNIDADE}.',
      'Busque pelo número. Se a busca não encontrar nada, toque em CADASTRAR {UNIDADE}.',
      { picture: 'A busca sem resultado, com o botão de cadastro' },
      'Preencha os campos marcados com asterisco e toque em CRIAR. Quem faz o cadastro fica como proprietário.',
      'Se o botão de cadastro não aparecer, só a administração pode criar {unidades}. Peça a ela que faça isso por você.',
    ],
  },
  {
    id: 'join-unit',
    title: 'Como me adicionar a {uma unidade}?',
    content: [
      'Na tela inicial, toque em {MINHAS UNIDADES}. Toque nos três pontos, no alto, e em ADICIONAR {UNIDADE}.',
      'Marque {a sua unidade} na lista e toque em SELECIONAR.',
      { picture: 'A lista de {unidades}, com uma opção marcada' },
      'Se for preciso que alguém aceite o pedido, a tela mostra AGUARDANDO APROVAÇÃO até a resposta da administração ou do proprietário.',
    ],
  },
  {
    id: 'unit-kind',
    title: 'Como saber o tipo de {unidade} {do meu condomínio}?',
    content: [
      'Há três tipos: apartamentos, casas e comercial. O tipo vale para {todas as unidades} e define o que o cadastro pede: bloco e número, endereço, ou também os dados da empresa.',
      '{O síndico} e {os administradores} o encontram na seção ADMINISTRAÇÃO da tela inicial: basta tocar em {CONDOMÍNIO} e descer até o campo TIPO.',
      { picture: 'O campo Tipo, no fim dos dados gerais' },
      'Para os demais usuários, esse campo não aparece. Na dúvida, pergunte à administração.',
    ],
  },
  {
    id: 'invite-resident',
    title: 'Como adicionar {um condômino} {à minha unidade}?',
    role: OWNERS,
    content: [
      'Na tela inicial, toque em {MINHAS UNIDADES}. Ao lado de {CONDÔMINOS}, toque em CONVIDAR.',
      { picture: 'O botão Convidar' },
      'Busque a pessoa pelo nome, marque-a e toque em SELECIONAR. O pedido segue para a administração. Onde não é preciso aprovação, o botão se chama ADICIONAR e a pessoa entra na hora.',
      'Se não houver nenhum dos dois botões, só a administração adiciona pessoas {no seu condomínio}.',
    ],
  },
  {
    id: 'remove-resident',
    title: 'Como remover {um condômino} {da minha unidade}?',
    role: OWNERS,
    content: [
      'Na tela inicial, toque em {MINHAS UNIDADES}. Em {CONDÔMINOS}, toque no nome da pessoa.',
      'Toque em REMOVER e confirme com SIM.',
      { picture: 'A opção Remover' },
      'Se quem está de mudança é você, toque no seu próprio nome e em SAIR.',
    ],
  },
  {
    id: 'accept-resident',
    title: 'Como aceitar quem pediu para entrar {na minha unidade}?',
    role: OWNERS,
    content: [
      'Na tela inicial, toque em {MINHAS UNIDADES}. Os pedidos ficam no alto, em SOLICITAÇÕES.',
      'Toque em ACEITAR e confirme com SIM. Se você não conhece a pessoa, toque em REJEITAR.',
      { picture: 'Um pedido, com os botões Rejeitar e Aceitar' },
      'Se {o seu condomínio} exige a aprovação da administração, os pedidos não aparecem para você: é ela quem responde.',
    ],
  },
  {
    id: 'hand-over',
    title: 'Como passar {a minha unidade} para outro proprietário?',
    role: OWNERS,
    content: [
      'Na tela inicial, toque em {MINHAS UNIDADES}. Em PROPRIETÁRIO, toque no seu nome e em ALTERAR.',
      { picture: 'As opções do proprietário' },
      'Busque o novo proprietário pelo nome, marque-o e toque em SELECIONAR.',
      'Confira bem antes: a troca vale na hora, e só o novo proprietário ou a administração podem desfazê-la.',
    ],
  },
  {
    id: 'create-house',
    title: 'Como cadastrar uma casa?',
    role: ADMINS,
    content: [
      'Na seção ADMINISTRAÇÃO da tela inicial, toque em {UNIDADES}. Toque no botão + e em CRIAR UM(A) {UNIDADE}.',
      'Digite o CEP, e a RUA é preenchida sozinha. Informe o NÚMERO e a IDENTIFICAÇÃO, que é o nome pelo qual a casa aparece no aplicativo. Toque em CRIAR.',
      { picture: 'O cadastro de uma casa' },
      'Esses campos só aparecem quando o tipo {do condomínio} é de casas.',
    ],
  },
  {
    id: 'create-apartment',
    title: 'Como cadastrar um apartamento?',
    role: ADMINS,
    content: [
      'Na seção ADMINISTRAÇÃO da tela inicial, toque em {UNIDADES}. Toque no botão + e em CRIAR UM(A) {UNIDADE}.',
      'Preencha NÚMERO, BLOCO e IDENTIFICAÇÃO e toque em CRIAR.',
      { picture: 'O cadastro de um apartamento' },
      'A identificação é o nome pelo qual o apartamento aparece no aplicativo, e não pode se repetir. O mais comum é juntar o número e o bloco.',
    ],
  },
  {
    id: 'create-apartments',
    title: 'Como cadastrar vários apartamentos de uma vez?',
    role: ADMINS,
    content: [
      'Na seção ADMINISTRAÇÃO da tela inicial, toque em {UNIDADES}. Toque no botão + e em CRIAR VÁRIAS {UNIDADES}. Essa opção só existe quando o tipo {do condomínio} é de apartamentos.',
      'Informe quantos são os blocos, os andares e os apartamentos por andar. Confira a numeração no EXEMPLO e toque em AVANÇAR.',
      { picture: 'As perguntas sobre o prédio' },
      'Dê um nome a cada bloco e toque de novo em AVANÇAR.',
      'Toque em um bloco para ver os apartamentos dele, e na lixeira para tirar os que não existem. Por fim, toque em CONCLUIR e em CONTINUAR.',
      { picture: 'Os apartamentos de um bloco, antes de serem criados' },
      'Os apartamentos que já estavam cadastrados não são repetidos. Daí em diante, só a administração cria {unidades}.',
    ],
  },
  {
    id: 'give-unit',
    title: 'Como vincular {um condômino} a {uma unidade}?',
    role: ADMINS,
    content: [
      'O vínculo é feito {pela unidade}. Na seção ADMINISTRAÇÃO da tela inicial, toque em {UNIDADES}, busque pelo número e toque no resultado.',
      'Ao lado de {CONDÔMINOS}, toque em ADICIONAR.',
      { picture: 'O botão Adicionar, na página {da unidade}' },
      'Busque a pessoa pelo nome, marque-a e toque em SELECIONAR.',
    ],
  },
  {
    id: 'approve-resident',
    title: 'Como aceitar {um novo condômino}?',
    role: ADMINS,
    content: [
      'Na seção ADMINISTRAÇÃO da tela inicial, toque em USUÁRIOS. Quem pediu para entrar aparece em SOLICITAÇÕES DE ACESSO. Toque em ANALISAR SOLICITAÇÃO.',
      { picture: 'As solicitações de acesso' },
      'Confira os dados e, se a pessoa indicou {uma unidade}, o papel que terá ali. Toque em ACEITAR e confirme com SIM, ou toque em REJEITAR.',
      { picture: 'Uma solicitação, com os botões Rejeitar e Aceitar' },
      'Quem já faz parte {do condomínio} e pediu apenas {outra unidade} aparece em outro lugar: toque em {UNIDADES}. Os pedidos ficam na primeira lista, em destaque: toque {na unidade} e responda em SOLICITAÇÕES.',
    ],
  },
  {
    id: 'change-owner',
    title: 'Como alterar o proprietário de {uma unidade}?',
    role: ADMINS,
    content: [
      'Na seção ADMINISTRAÇÃO da tela inicial, toque em {UNIDADES}, busque pelo número e toque no resultado.',
      'Ao lado de PROPRIETÁRIO, toque em ALTERAR. Busque a pessoa pelo nome, marque-a e toque em SELECIONAR.',
      { picture: 'O botão Alterar, ao lado do proprietário' },
      'Se o novo proprietário já mora ali, há um atalho: toque no nome dele e em DEFINIR COMO PROPRIETÁRIO.',
    ],
  },
];
