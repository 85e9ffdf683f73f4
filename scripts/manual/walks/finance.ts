/*
 * Holds the walks for accounts, transactions, reports and suppliers, keyed by article id. Those
 * that change something are done as helena, while julia only looks at figures and reports. Most
 * transaction walks start with the same helper and then work on a row that reads "Não pago", so
 * the data needs an unpaid transaction in the month that opens first.
 */
import type { Phone, Walk } from '../phone';

const openTransactions = (phone: Phone) => phone.open('helena', 'Financeiro', 'Transações');
const expense = (phone: Phone) => phone.top.getByRole('radio', { name: 'Despesa' });
/**
 * Finds the row by its state and not by its description, so it stops matching a transaction once
 * that is paid.
 */
const unpaid = (phone: Phone) => phone.part('item-row', 'Não pago');

export const financeWalks: Record<string, Walk> = {
  async account(phone) {
    await phone.open('helena', 'Financeiro', 'Contas do(a) condomínio', 'Criar conta');
    await phone.fill({ Nome: 'Fundo de obras', 'Saldo inicial': '1250000' });
    await phone.select('Tipo', 'Poupança');
    await phone.picture();
    await phone.send('Criar');
    // Opens the new account from the list, which fails if it wasn't created.
    await phone.tap('Fundo de obras');
  },

  async transactions(phone) {
    await phone.open('julia', 'Financeiro', 'Transações', 'Mês anterior');
    await phone.picture();
    await phone.tap(phone.part('item-row', 'Jardinagem'));
    await phone.see('Anexos');
    // Opens the app a second time, now as helena, to reach the details of an unpaid transaction.
    await openTransactions(phone);
    await phone.tap(unpaid(phone), 'Ver detalhes');
  },

  async 'create-transaction'(phone) {
    await openTransactions(phone);
    // `expense(phone)` is evaluated before "Criar transação" is tapped, when the form isn't open
    // yet. That works because a locator looks for its element only when it is used.
    await phone.tap('Criar transação', expense(phone));
    await phone.tap(phone.part('picked-field', 'Categoria'), 'Limpeza');
    await phone.select('Conta', 'Conta movimento');
    await phone.fill({ Descrição: 'Limpeza da piscina', Valor: '48000' });
    await phone.scrollTo(phone.part('segment-field', 'Tipo'));
    await phone.picture();
    // Comes after the picture, so that the further fields don't appear in it.
    await phone.tap('Mais detalhes');
    await phone.select('Se repete', 'Mensal');
    await phone.fill({ 'Número de parcelas': '12' });
    await phone.send('Criar');
  },

  async 'edit-transaction'(phone) {
    await openTransactions(phone);
    await phone.tap(unpaid(phone));
    await phone.picture('Editar transação');
    await phone.tap('Editar transação');
    await phone.fill({ Valor: '39000' });
    await phone.send('Salvar');
    // Editing the amount leaves the row unpaid, so the same locator finds it again. Marking it as
    // paid has to come last: after that the row no longer matches.
    await phone.send(unpaid(phone), 'Marcar como paga');
  },

  async 'remove-transaction'(phone) {
    await openTransactions(phone);
    await phone.send(unpaid(phone), 'Excluir transação', 'Sim');
  },

  async 'transactions-pdf'(phone) {
    await openTransactions(phone);
    await phone.tap('Mais opções');
    await phone.picture('Gerar PDF');
    await phone.tap('Gerar PDF');
    await phone.see('Compartilhar');
  },

  async summary(phone) {
    await phone.open('julia', 'Financeiro', 'Resumo financeiro');
    await phone.picture();
    await phone.tap('Saldo atual');
    await phone.see('Fundo de reserva');
  },

  async reports(phone) {
    await phone.open('julia', 'Financeiro', 'Relatórios', 'Gerar relatório');
    await phone.picture();
    // Only checks that the report can be shared: the picture was taken before this.
    await phone.tap('Compartilhar relatório');
    await phone.see('Abrir');
  },

  async 'create-supplier'(phone) {
    await phone.open('helena', 'Financeiro', 'Fornecedores', 'Criar fornecedor');
    await phone.fill({ Nome: 'Denise', Sobrenome: 'Prado', Empresa: 'Água Clara', Telefone: '19996405678' });
    await phone.scrollTo(phone.top.locator('picture-picker'));
    await phone.picture();
    await phone.send('Criar');
    // Goes on to a new expense to prove that the supplier can be chosen there. The transaction
    // itself is never sent.
    await phone.tap('Voltar', 'Transações', 'Criar transação', expense(phone));
    await phone.tap(phone.part('picked-field', 'Pago a'));
    // The list shows first and last name together, as the form above took them in two fields.
    await phone.mark('Denise Prado');
  },

  async 'edit-supplier'(phone) {
    // Takes whichever supplier is listed first, so the walk doesn't depend on a name. The same one
    // is edited and then deleted.
    await phone.open('helena', 'Financeiro', 'Fornecedores', phone.top.locator('item-row').first());
    await phone.picture('Editar');
    await phone.tap('Editar', 'Editar telefone');
    await phone.fill({ Telefone: '19996409876' });
    await phone.send('Salvar');
    await phone.send('Opções', 'Excluir fornecedor', 'Sim');
  },
};
