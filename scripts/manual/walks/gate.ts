/*
 * Holds the walks for the gatehouse: parcels, the notebook, messages, visitors and their accesses,
 * keyed by article id. Nearly all are done as severino; one changes to helena to close a
 * complaint. The helpers cover what recurs: choosing from a list, writing in the notebook and
 * taking the first row. Several walks look for fixed units and people, which have to be in the
 * mock server's data.
 */
import { sign } from '../../../tests/signature';
import type { Phone, Walk } from '../phone';

/**
 * Two walks look for this visitor by name: one picks him for a new access, the other opens his
 * release.
 */
const WAGNER = 'Wagner Brandão';

/**
 * Needs the list to be open already: callers first tap the field or button that opens it. Marking
 * alone isn't enough, as the choice is only taken over by "Selecionar".
 */
async function choose(phone: Phone, name: string) {
  await phone.mark(name);
  await phone.tap('Selecionar');
}

async function writeInNotebook(phone: Phone) {
  // Opens the app itself, so it can be called at any point of a walk. What was on the screen
  // before is left.
  await phone.open('severino', 'Livro');
  await phone.fill({ 'Escreva uma mensagem': 'Pedi silêncio ao 303B, pelo interfone.' });
  await phone.send('Enviar', phone.top.getByRole('radio').first(), 'Confirmar');
}

/**
 * Callers pass this to `open` before the list exists; the locator is looked up only when its turn
 * comes.
 */
const firstRow = (phone: Phone) => phone.top.locator('item-row').first();

export const gateWalks: Record<string, Walk> = {
  async gate(phone) {
    await phone.open('severino');
    await phone.picture();
  },

  async 'gate-open'(phone) {
    await phone.open('severino', 'Encomendas');
    await phone.picture();
    // Goes back from the parcels first, as the releases are reached from the page before.
    await phone.tap('Voltar', 'Liberação de visitantes', 'Filtros', phone.part('picked-field', 'Residência'));
    await choose(phone, '502B');
    await phone.tap('Filtrar');
    // Expects a release for the chosen unit to be left after filtering.
    await phone.see('Troca do quadro de luz');
  },

  async 'gate-closed'(phone) {
    // Matches a checkbox by its name, so that the same word elsewhere on the screen isn't tapped.
    const box = (name: string) => phone.top.getByRole('checkbox', { name });
    // Each tap flips a checkbox, so the outcome depends on how the filter starts. A new default
    // would need other taps here.
    await phone.open('severino', 'Encomendas', 'Filtros', box('Fechada'), box('Aberta'));
    await phone.picture('Filtrar');
    await phone.tap('Filtrar', 'Opções', 'Detalhes da encomenda');
    await phone.see('Júlia Ferraz');
  },

  async 'create-delivery'(phone) {
    await phone.open('severino', 'Encomendas', 'Nova encomenda');
    await phone.tap(phone.button('Selecionar', phone.part('page-section', 'Enviar aviso para')));
    await choose(phone, '204C');
    await phone.picture();
    await phone.send('Criar');
    // Ends in the notebook, a separate part of the app, after the parcel has been created.
    await writeInNotebook(phone);
  },

  async 'edit-delivery'(phone) {
    await phone.open('severino', 'Encomendas', 'Opções', 'Editar');
    await phone.fill({ Descrição: 'Caixa grande, dos Correios.' });
    await phone.picture('Salvar');
    await phone.send('Salvar');
  },

  async 'close-delivery'(phone) {
    await phone.open('severino', 'Encomendas', 'Encerrar');
    await phone.fill({ 'Retirado por': 'Júlia Ferraz' });
    await phone.picture('Assinar');
    await phone.tap('Assinar');
    // The signature is drawn on the page itself, since there is no label to tap. It has to come
    // after "Assinar" has opened the place for it and before "Salvar".
    await sign(phone.page);
    await phone.send('Salvar');
    // "Salvar" ends the signature and "Confirmar" then closes the parcel, so the two are separate
    // steps in this order.
    await phone.send('Confirmar');
  },

  async noise(phone) {
    await writeInNotebook(phone);
    await phone.open('helena', 'Ocorrências');
    // The card is kept in a variable because the scroll, the picture and the tap must all mean the
    // same complaint. Its own "Encerrar" is used, not that of another card.
    const complaint = phone.part('item-card', 'Barulho de obra');
    await phone.scrollTo(complaint);
    await phone.picture(phone.button('Encerrar', complaint));
    await phone.tap(phone.button('Encerrar', complaint));
    await phone.fill({ 'Insira os detalhes': 'A obra passou para os dias úteis.' });
    await phone.send('Salvar');
  },

  async 'gate-messages'(phone) {
    await phone.open('severino', 'Encomendas', 'mensagens');
    await phone.fill({ '': 'A caixa é pesada: traga um carrinho.' });
    await phone.send('Enviar');
    // This second message is only typed: the picture shows it beside "Enviar", and the chat is
    // then closed without sending it.
    await phone.fill({ '': 'Fica guardada aqui até você chegar.' });
    await phone.picture('Enviar');
    await phone.tap('Fechar', 'Voltar', 'Mensagens à portaria');
    await phone.search('204C');
    await phone.tap('204C', 'Júlia Ferraz');
    // Finds an earlier message in the resident's chat, which shows that the search led to the
    // right one.
    await phone.see('montador de móveis');
  },

  async accesses(phone) {
    await phone.open('severino', 'Acessos', 'Filtros');
    // Makes sure that the filter is open, as the picture below names no element to look for.
    await phone.see('Data inicial');
    await phone.picture();
  },

  async 'create-access'(phone) {
    await phone.open('severino', 'Acessos', 'Novo acesso', 'Selecionar visitante');
    await choose(phone, WAGNER);
    // The visitor has been chosen by now; the unit comes next, through the same kind of list and
    // the same helper.
    await phone.tap(phone.part('picked-field', 'Unidade'));
    await choose(phone, '502B');
    await phone.select('Liberado por', 'Marcos Andrade');
    await phone.picture('Entrada');
    await phone.send('Entrada');
  },

  async 'expected-visitor'(phone) {
    await phone.open('severino', 'Liberação de visitantes', WAGNER);
    await phone.picture('Criar acesso');
    // The release leads to a new access with nothing more to fill in: "Entrada" follows at once.
    await phone.send('Criar acesso', 'Entrada');
  },

  async 'cancel-access'(phone) {
    await phone.open('severino', 'Acessos', firstRow(phone));
    await phone.picture('Cancelar acesso');
    await phone.send('Cancelar acesso', 'Sim');
  },

  async visitors(phone) {
    await phone.open('severino', 'Visitantes');
    await phone.picture('Buscar');
    await phone.tap('Buscar');
    await phone.search('Wagner');
    // Passes only if the visitor that was found is shown with asterisks.
    await phone.see('***');
  },

  async 'create-visitor'(phone) {
    await phone.open('severino', 'Visitantes', 'Novo visitante');
    await phone.fill({ 'Nome completo': 'Lúcia Mendonça', Telefone: '19996404321' });
    await phone.select('Tipo do visitante', 'Visitante');
    await phone.picture();
    await phone.send('Criar');
  },

  async 'edit-visitor'(phone) {
    await phone.open('severino', 'Visitantes', firstRow(phone));
    await phone.picture('Editar visitante');
    await phone.tap('Editar visitante', 'Editar telefone');
    // The number is changed in a step of its own, which "Editar telefone" opens first.
    await phone.fill({ Telefone: '19996408765' });
    await phone.send('Salvar');
  },

  async 'remove-visitor'(phone) {
    await phone.open('severino', 'Visitantes');
    await phone.send(firstRow(phone), 'Excluir visitante', 'Sim');
  },
};
