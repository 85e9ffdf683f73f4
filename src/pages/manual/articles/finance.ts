/*
 * Holds the manual's answers about the condominium's finances: accounts, transactions, the
 * summary, reports and suppliers. Each article is plain data whose texts and pictures are shown in
 * the order of `content`. Several build on one another: a transaction needs an account, which the
 * first article explains, and an expense can name a supplier, which a later one tells how to
 * create. A change to one of these screens may therefore touch more than one article.
 */
import type { Article } from '../article';

/**
 * Shared by the articles on accounts, on changing transactions and on their PDF. The two on
 * suppliers write their role out themselves, so a change here doesn't reach them.
 */
const MANAGERS = 'Síndico e Administradores';

/**
 * Every article starts at FINANCEIRO, and most go on to TRANSAÇÕES or FORNECEDORES, so a new name
 * for one of these buttons has to be put into each text that leads through it. Capitals and braces
 * can meet, as in {CONDOMÍNIO}, where a name on the screen holds a word that may be replaced.
 * Titles can have braces too, as the first one does, so they need the same replacement as the
 * content. An article may do without pictures: for `remove-transaction`, `picturesOf` gives an
 * empty list.
 */
export const finance: Article[] = [
  {
    id: 'account',
    title: 'Como cadastrar as contas {do condomínio}?',
    role: MANAGERS,
    content: [
      'Toda transação pertence a uma conta, como a do banco ou o fundo de reserva. Na tela inicial, toque em FINANCEIRO, em CONTAS DO(A) {CONDOMÍNIO} e no botão +.',
      'Preencha NOME, TIPO e SALDO INICIAL e toque em CRIAR.',
      { picture: 'Uma nova conta, já preenchida' },
      'A lista mostra o saldo de cada conta. Toque em uma delas para EDITAR ou EXCLUIR.',
    ],
  },
  {
    id: 'transactions',
    title: 'Como ver as receitas e as despesas?',
    content: [
      'Na tela inicial, toque em FINANCEIRO e em TRANSAÇÕES. {Os condôminos} só veem o financeiro se a administração o tiver liberado.',
      'As setas mudam o mês. Para ver uma conta só, toque no funil, no alto.',
      { picture: 'As transações de um mês' },
      'Toque em uma transação para ver os detalhes e os anexos. Se você é da administração, aparece um menu: escolha VER DETALHES.',
    ],
  },
  {
    id: 'create-transaction',
    title: 'Como lançar uma receita ou uma despesa?',
    role: MANAGERS,
    content: [
      'Na tela inicial, toque em FINANCEIRO, em TRANSAÇÕES e no botão +.',
      'Escolha RECEBIMENTO ou DESPESA, e PAGA ou NÃO PAGA. Informe VALOR, CATEGORIA, CONTA, DATA DE PAGAMENTO e DESCRIÇÃO.',
      { picture: 'Uma nova despesa, já preenchida' },
      'Para um lançamento que volta todo mês, toque em MAIS DETALHES e preencha SE REPETE e NÚMERO DE PARCELAS.',
      'Anexe o comprovante, se houver, e toque em CRIAR.',
    ],
  },
  {
    id: 'edit-transaction',
    title: 'Como editar uma transação ou marcá-la como paga?',
    role: MANAGERS,
    content: [
      'Na tela inicial, toque em FINANCEIRO e em TRANSAÇÕES. Vá até o mês da transação e toque nela.',
      'Toque em EDITAR TRANSAÇÃO, faça as mudanças e toque em SALVAR.',
      { picture: 'As opções de uma transação' },
      'Para apenas dar baixa, toque em MARCAR COMO PAGA, no mesmo menu.',
    ],
  },
  {
    id: 'remove-transaction',
    title: 'Como excluir uma transação?',
    role: MANAGERS,
    content: [
      'Na tela inicial, toque em FINANCEIRO e em TRANSAÇÕES. Vá até o mês da transação e toque nela.',
      'Toque em EXCLUIR TRANSAÇÃO e confirme com SIM. Não é possível desfazer.',
    ],
  },
  {
    id: 'transactions-pdf',
    title: 'Como gerar um PDF das transações?',
    role: MANAGERS,
    content: [
      'Na tela inicial, toque em FINANCEIRO e em TRANSAÇÕES. Escolha o mês e, no funil, a conta: o arquivo terá o que estiver na lista.',
      'Toque nos três pontos, no alto, e em GERAR PDF. Essa opção só existe quando o mês tem transações.',
      { picture: 'A opção Gerar PDF' },
      'Quando o arquivo ficar pronto, escolha ABRIR ou COMPARTILHAR.',
    ],
  },
  {
    id: 'summary',
    title: 'O que mostra o resumo financeiro?',
    content: [
      'Na tela inicial, toque em FINANCEIRO e em RESUMO FINANCEIRO. O SALDO ATUAL soma todas as contas; toque nele para escolher só algumas.',
      { picture: 'O resumo financeiro' },
      'A PREVISÃO PARA O MÊS compara o que já foi recebido e pago com o total previsto.',
      'Mais abaixo ficam as transações que vencem hoje e as TRANSAÇÕES EM ATRASO.',
    ],
  },
  {
    id: 'reports',
    title: 'Como gerar um relatório financeiro?',
    content: [
      'Na tela inicial, toque em FINANCEIRO e em RELATÓRIOS.',
      'Escolha o período, a conta e se o relatório é de RECEBIMENTOS ou de DESPESAS. Em AGRUPAR, diga se as somas são por categoria ou por pessoa. Toque em GERAR RELATÓRIO.',
      { picture: 'O gráfico das despesas por categoria' },
      'O gráfico mostra a parte de cada grupo no total. Para guardar ou enviar o relatório, toque no ícone de compartilhar, no alto.',
    ],
  },
  {
    id: 'create-supplier',
    title: 'Como cadastrar um fornecedor?',
    role: 'Síndico e administradores',
    content: [
      'Na tela inicial, toque em FINANCEIRO, em FORNECEDORES e no botão +. Preencha NOME, SOBRENOME e TELEFONE e, se quiser, EMPRESA e EMAIL. Toque em CRIAR.',
      { picture: 'Um novo fornecedor, já preenchido' },
      'Ao lançar uma despesa, escolha o fornecedor em PAGO A. Assim os relatórios mostram quanto foi pago a cada um.',
    ],
  },
  {
    id: 'edit-supplier',
    title: 'Como editar ou excluir um fornecedor?',
    role: 'Síndico e administradores',
    content: [
      'Na tela inicial, toque em FINANCEIRO, em FORNECEDORES e no nome do fornecedor. Toque em EDITAR, faça as mudanças e toque em SALVAR.',
      { picture: 'Os dados de um fornecedor, com o botão Editar' },
      'O telefone e o e-mail aparecem com asteriscos, por privacidade. Para mudá-los, toque no lápis ao lado.',
      'Para excluir, toque nos três pontos do fornecedor, na lista, depois em EXCLUIR FORNECEDOR, e confirme com SIM.',
    ],
  },
];
