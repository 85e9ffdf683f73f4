/*
 * Holds the manual's answers about work at the gate, as plain data in Portuguese. catalogue.ts
 * turns the array into the 'Portaria' category, running titles, paragraphs and picture captions
 * through inOwnWords before they reach the page. Users for whom keepsGate() is false don't get
 * this category in the list, yet their searches still run over these questions. So an answer can
 * be read by somebody who doesn't work at the gate, which is why each one starts from the PORTARIA
 * section and carries a role.
 */
import type { Article } from '../article';

/**
 * The articles below take this through the shorthand property, so renaming the constant means
 * writing role: in each of them. It tells readers whom an answer is meant for and restricts
 * nothing: whether the category is listed depends on user.keepsGate(), and the search covers these
 * articles for everybody. tutorialOf hands it to Tutorial as it stands, without inOwnWords, so a
 * phrase in braces would not be adapted here, unlike in a title or a paragraph. That is why the
 * roles are written out in plain words.
 */
const role = 'Porteiros, síndicos e administradores';

/**
 * The order here is the order of the questions within the category, and also their order in the
 * list given to the search: an introduction, then deliveries, accesses and visitors. Content mixes
 * paragraphs and pictures in reading order; a picture is optional, as in remove-visitor. The
 * bulleted text in the first article is one string with \n in it, so it becomes a single text item
 * and not one per bullet. Some answers lean on others: close-delivery takes a parcel off the open
 * list, and gate-closed tells how to find it again, so change such pairs together.
 */
export const gate: Article[] = [
  {
    id: 'gate',
    title: 'Onde ficam as funções da portaria?',
    role,
    content: [
      'Todas ficam na seção PORTARIA da tela inicial, cada uma com o seu ícone.',
      { picture: 'A tela inicial {do porteiro}' },
      'As mais usadas são:\n• LIVRO: o registro do plantão;\n• LIBERAÇÃO DE VISITANTES: quem {os condôminos} estão esperando;\n• ENCOMENDAS: o que chegou e o que foi retirado;\n• ACESSOS: as entradas e as saídas;\n• VISITANTES: o cadastro de quem vem de fora.',
    ],
  },
  {
    id: 'gate-open',
    title: 'Como ver as ocorrências em aberto na portaria?',
    role,
    content: [
      'Elas ficam em duas listas, na seção PORTARIA da tela inicial. ENCOMENDAS mostra o que ainda não foi retirado. LIBERAÇÃO DE VISITANTES mostra quem está sendo esperado, e em quais dias.',
      { picture: 'As encomendas que esperam a retirada' },
      'Para ver só o que é de {uma unidade}, toque no funil, escolha a RESIDÊNCIA e toque em FILTRAR.',
    ],
  },
  {
    id: 'gate-closed',
    title: 'Como ver as ocorrências já fechadas na portaria?',
    role,
    content: [
      'Na seção PORTARIA da tela inicial, abra ENCOMENDAS ou LIBERAÇÃO DE VISITANTES e toque no funil.',
      'Marque FECHADA e toque em FILTRAR. Para ver somente as fechadas, desmarque ABERTA.',
      { picture: 'O filtro, com a opção Fechada marcada' },
      'Para saber quem retirou uma encomenda, toque nos três pontos dela e em DETALHES DA ENCOMENDA.',
    ],
  },
  {
    id: 'create-delivery',
    title: 'Como registrar uma encomenda ou outra ocorrência na portaria?',
    role,
    content: [
      'Na seção PORTARIA da tela inicial, toque em ENCOMENDAS e depois no botão +.',
      'Em ENVIAR AVISO PARA, toque em SELECIONAR e escolha {a unidade}. O TÍTULO e a DESCRIÇÃO já vêm escritos.',
      { picture: 'Uma nova encomenda, com o destino escolhido' },
      'Se quiser, informe o código de rastreio e toque em ADICIONE FOTOS. Toque em CRIAR, e quem mora ali recebe o aviso.',
      'Os outros fatos do plantão vão para o LIVRO: escreva o que houve, toque na seta de enviar, escolha a prioridade e toque em CONFIRMAR.',
    ],
  },
  {
    id: 'edit-delivery',
    title: 'Como editar uma ocorrência da portaria?',
    role,
    content: [
      'Para corrigir uma encomenda, abra ENCOMENDAS, na seção PORTARIA da tela inicial, e toque nos três pontos dela. Toque em EDITAR, faça as mudanças e toque em SALVAR.',
      { picture: 'A edição de uma encomenda' },
      'Encomendas já retiradas e registros do LIVRO não podem ser editados. Nesses casos, escreva a correção em um novo registro.',
    ],
  },
  {
    id: 'close-delivery',
    title: 'Como dar baixa em uma encomenda?',
    role,
    content: [
      'Na seção PORTARIA da tela inicial, toque em ENCOMENDAS e, na que está sendo retirada, em ENCERRAR.',
      'Em RETIRADO POR, escreva o nome de quem a levou. Toque em ASSINAR, peça que a pessoa assine na tela e toque em SALVAR. Se ela assinou em papel, toque em ANEXAR e junte a foto do protocolo.',
      { picture: 'A retirada de uma encomenda' },
      'Toque em CONFIRMAR. A encomenda sai da lista das que estão em aberto.',
    ],
  },
  {
    id: 'noise',
    title: 'Como encerrar uma reclamação de barulho?',
    role,
    content: [
      'As reclamações de barulho não têm uma lista na portaria: chegam à administração, em OCORRÊNCIAS. {O porteiro} que atender a uma delas pode anotar o que fez no LIVRO.',
      'Quem encerra a reclamação é o autor dela, {o síndico} ou {um administrador}. Em OCORRÊNCIAS, toque em ENCERRAR, conte como o caso foi resolvido e toque em SALVAR.',
      { picture: 'Uma reclamação de barulho, com o botão Encerrar' },
    ],
  },
  {
    id: 'gate-messages',
    title: 'Como trocar mensagens com {os condôminos}?',
    role,
    content: [
      'Para falar de uma encomenda ou de uma liberação, toque em MENSAGENS, no fim do cartão dela. Escreva e toque na seta de enviar.',
      { picture: 'As mensagens sobre uma encomenda' },
      'Para outros assuntos, toque em MENSAGENS À PORTARIA, na seção PORTARIA da tela inicial. Toque {na unidade} e depois no nome da pessoa.',
    ],
  },
  {
    id: 'accesses',
    title: 'Como ver quem entrou e quem saiu?',
    role,
    content: [
      'Na seção PORTARIA da tela inicial, toque em ACESSOS. A lista abre com os registros de hoje, do mais recente ao mais antigo. A seta verde é uma entrada; a vermelha, uma saída.',
      { picture: 'A lista de acessos' },
      'Para ver outros dias, toque no funil e mude as datas.',
    ],
  },
  {
    id: 'create-access',
    title: 'Como registrar a entrada ou a saída de um visitante?',
    role,
    content: [
      'Na seção PORTARIA da tela inicial, toque em ACESSOS e depois no botão +.',
      'Toque em SELECIONAR VISITANTE, marque a pessoa e toque em SELECIONAR. Quem vem pela primeira vez precisa ser cadastrado antes, em VISITANTES.',
      'Escolha {a unidade} de destino, confira o TIPO DO ACESSO e, em LIBERADO POR, indique quem autorizou. Se a visita é {ao condomínio}, deixe o destino em branco.',
      { picture: 'Um novo acesso, pronto para ser registrado' },
      'Toque em ENTRADA ou em SAÍDA. O registro fica com a hora desse toque.',
    ],
  },
  {
    id: 'expected-visitor',
    title: 'Como registrar a entrada de um visitante já autorizado?',
    role,
    content: [
      'Na seção PORTARIA da tela inicial, toque em LIBERAÇÃO DE VISITANTES e procure a liberação. Confira as datas e se é preciso INTERFONAR.',
      'Em CONVIDADOS, toque no nome de quem chegou e depois em CRIAR ACESSO.',
      { picture: 'A opção Criar acesso' },
      'O visitante, {a unidade} e quem autorizou já vêm preenchidos. Toque em ENTRADA.',
    ],
  },
  {
    id: 'cancel-access',
    title: 'Como corrigir um acesso registrado por engano?',
    role,
    content: [
      'Um acesso não pode ser editado. Cancele o que está errado e registre outro.',
      'Na seção PORTARIA da tela inicial, toque em ACESSOS e depois no registro. Toque em CANCELAR ACESSO e confirme com SIM.',
      { picture: 'A opção Cancelar acesso' },
      'O registro continua na lista, marcado como CANCELADO.',
    ],
  },
  {
    id: 'visitors',
    title: 'Como consultar os visitantes cadastrados?',
    role,
    content: [
      'Na seção PORTARIA da tela inicial, toque em VISITANTES. Para achar alguém, toque na lupa e digite o nome.',
      { picture: 'A lista de visitantes' },
      'Por privacidade, parte dos telefones e dos documentos aparece coberta por asteriscos.',
    ],
  },
  {
    id: 'create-visitor',
    title: 'Como cadastrar um visitante?',
    role,
    content: [
      'Na seção PORTARIA da tela inicial, toque em VISITANTES e depois no botão +.',
      'Preencha o NOME COMPLETO e o TELEFONE e escolha o TIPO DO VISITANTE. Se puder, tire uma foto.',
      { picture: 'Um novo visitante, já preenchido' },
      'Em DOCUMENTOS, toque em ADICIONAR para guardar um RG ou um CPF. Por fim, toque em CRIAR. O veículo do visitante é cadastrado ao registrar a entrada dele, em ACESSOS.',
    ],
  },
  {
    id: 'edit-visitor',
    title: 'Como editar um visitante?',
    role,
    content: [
      'Na seção PORTARIA da tela inicial, toque em VISITANTES, no nome da pessoa e em EDITAR VISITANTE.',
      { picture: 'As opções de um visitante' },
      'Faça as mudanças e toque em SALVAR. Para alterar um dado coberto por asteriscos, toque antes no lápis ao lado dele.',
    ],
  },
  {
    id: 'remove-visitor',
    title: 'Como excluir um visitante?',
    role,
    content: [
      'Na seção PORTARIA da tela inicial, toque em VISITANTES e no nome da pessoa.',
      'Toque em EXCLUIR VISITANTE e confirme com SIM. Se a pessoa voltar, será preciso cadastrá-la de novo.',
    ],
  },
];
