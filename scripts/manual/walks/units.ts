/*
 * Holds the walks for homes and the people in them, keyed by article id. Many need a neighbour
 * whom the data lacks, so they add her to the mock server first, as a mere member of the
 * condominium, as a resident or as someone who asks to join. Others change a setting of the
 * condominium. Such changes come before `open`, so that the app loads them.
 */
import { addToUnit } from '../../../mock-server/people.ts';
import { expect, type MockServer } from '../../../tests/app';
import { unitNamed } from '../../../tests/steps';
import type { Phone, Walk } from '../phone';

const ANA = 'Ana Quaresma';

/**
 * Returns the server's own object and not a copy, so assigning to it changes what the app is told.
 */
const settingsOf = ({ data }: MockServer) => data.condos[0]!.params;

/** Adds a neighbour. With a `list`, she lives in Marcos's unit (users) or asks to join it (requesters). */
function addAna(server: MockServer, list?: 'users' | 'requesters') {
  // She belongs to the condominium in every case; without a `list` she has no tie to a unit, so
  // she can still be invited or chosen.
  const condos = [server.data.condos[0]!._id];
  const ana = server.add('users', { firstName: 'Ana', lastName: 'Quaresma', condos });
  if (list) addToUnit(unitNamed(server, '502B'), ana, list);
}

async function openUnit(phone: Phone) {
  await phone.open('helena', 'Unidades');
  // Narrows the list down before the tap, so the unit needn't be in view among all others.
  await phone.search('502B');
  await phone.tap('502B');
}

async function chooseAna(phone: Phone) {
  // Needs the list of people to be open, and `addAna` to have run before the app was opened.
  await phone.mark(ANA);
  await phone.send('Selecionar');
}

export const unitWalks: Record<string, Walk> = {
  async overview(phone) {
    await phone.open('julia');
    await phone.picture();
    // Opens the first page for helena too, whose buttons differ from julia's, so that the names of
    // both count as shown.
    await phone.open('helena');
  },

  async staff(phone) {
    await phone.open('julia', 'Meus Condomínios', 'Ver detalhes');
    await phone.scrollTo(phone.part('page-section', 'Colaboradores'));
    await phone.picture();
  },

  async 'owner-and-resident'(phone) {
    await phone.open('julia', 'Minhas Unidades');
    await phone.picture();
  },

  async 'create-own-unit'(phone, server) {
    // Residents may not be allowed to create units, so the setting is changed before the app reads
    // it.
    settingsOf(server)['residenceCreation'] = 'PERMITTED';
    await phone.open('julia', 'Minhas Unidades', 'Opções', 'Adicionar unidade');
    // Searches for a unit that doesn't exist yet; the offer to create it is what the picture
    // shows.
    await phone.search('601A');
    await phone.picture('Cadastrar unidade');
    await phone.tap('Cadastrar unidade');
    await phone.fill({ Número: '601', Bloco: 'A', Identificação: '601A' });
    await phone.send('Criar');
    // Retries until the new unit is shown, and checks that its creator has become the owner.
    await expect(phone.part('page-section', 'Proprietário:')).toContainText('Júlia Ferraz');
  },

  async 'join-unit'(phone) {
    await phone.open('julia', 'Minhas Unidades', 'Opções', 'Adicionar unidade');
    await phone.tap(phone.part('item-row', '102A'));
    await phone.picture('Selecionar');
    await phone.send('Selecionar');
  },

  async 'unit-kind'(phone) {
    await phone.open('helena', 'Condomínio');
    // Only shows where the kind is set; the walk leaves it unchanged.
    await phone.picture(phone.part('select-field', 'Tipo'));
  },

  async 'invite-resident'(phone, server) {
    addAna(server);
    await phone.open('marcos', 'Minhas Unidades');
    await phone.picture('Convidar');
    await phone.tap('Convidar');
    await chooseAna(phone);

    // With this setting a resident is added directly instead of invited. The app is opened again
    // to load it, and the button is then called "Adicionar" where it was "Convidar".
    settingsOf(server)['newUsers'] = 'NO_NEED_REQUEST';
    await phone.open('marcos', 'Minhas Unidades');
    await phone.tap(phone.button('Adicionar', phone.part('page-section', 'Condôminos:')));
  },

  async 'remove-resident'(phone, server) {
    // She has to live in the unit already, or there would be nobody to remove.
    addAna(server, 'users');
    await phone.open('marcos', 'Minhas Unidades', ANA);
    await phone.picture('Remover');
    await phone.send('Remover', 'Sim');
    // In the second half marcos leaves the unit himself. This comes last, as he has no access to
    // its residents afterwards.
    await phone.send(
      phone.button('Marcos Andrade', phone.part('page-section', 'Condôminos:')),
      'Sair',
      'Sim',
    );
  },

  async 'accept-resident'(phone, server) {
    settingsOf(server)['newUsers'] = 'NO_NEED_REQUEST';
    // She is put among those who ask to join, which is what makes "Aceitar" appear.
    addAna(server, 'requesters');
    await phone.open('marcos', 'Minhas Unidades');
    await phone.picture('Aceitar');
    await phone.send('Aceitar', 'Sim');
  },

  async 'hand-over'(phone, server) {
    addAna(server);
    // Opens the owner's entry, from where the unit can be handed over to somebody else.
    await phone.open('marcos', 'Minhas Unidades', 'Marcos Andrade');
    await phone.picture('Alterar');
    await phone.tap('Alterar');
    await chooseAna(phone);
  },

  async 'create-house'(phone, server) {
    // The form for a unit follows the type of the condominium: this one asks for a postal code,
    // while the walk for apartments fills in a block.
    server.data.condos[0]!.type = 'HOUSE';
    await phone.open('helena', 'Unidades', 'Criar unidade', 'Criar um(a) unidade');
    await phone.fill({ CEP: '01310100' });
    await phone.fill({ Número: '15', Identificação: 'Casa 15' });
    await phone.picture();
    await phone.send('Criar');
  },

  async 'create-apartment'(phone) {
    await phone.open('helena', 'Unidades', 'Criar unidade', 'Criar um(a) unidade');
    await phone.fill({ Número: '601', Bloco: 'A', Identificação: '601A' });
    await phone.picture();
    await phone.send('Criar');
  },

  async 'create-apartments'(phone) {
    await phone.open('helena', 'Unidades', 'Criar unidade', 'Criar várias unidades');
    // These numbers decide what later steps can find: two blocks give two name fields, and four
    // apartments make the first floor of block D run from 101D to 104D. With only three, "Remover
    // 104D" would have no target.
    await phone.fill({ 'Número de blocos': '2', 'Número de andares': '5', 'Número de apartamentos': '4' });
    // The form has more than one question with the answer "Sim"; this answers the last of them.
    await phone.tap(phone.top.getByRole('radio', { name: 'Sim' }).last());
    await phone.picture();
    await phone.tap('Avançar');
    await phone.fill({ 'Nome do bloco 1': 'D', 'Nome do bloco 2': 'E' });
    await phone.tap('Avançar', 'Bloco D');
    await phone.picture('Concluir');
    // Removes one apartment from the preview before finishing, so that all but that one are
    // created.
    await phone.send('Remover 104D', 'Remover', 'Concluir', 'Continuar');
  },

  async 'give-unit'(phone, server) {
    addAna(server);
    await openUnit(phone);
    // The picture and the tap share this locator, so the button that is shown is also the one that
    // is used.
    const add = phone.button('Adicionar', phone.part('page-section', 'Condôminos:'));
    await phone.picture(add);
    await phone.tap(add);
    await chooseAna(phone);
    await phone.see(ANA);
  },

  async 'approve-resident'(phone, server) {
    addAna(server, 'requesters');
    await phone.open('helena', 'Usuários');
    // Picks the request by the role it asks for and not by a name.
    const request = phone.button('Analisar solicitação', phone.part('item-row', 'Proprietário e condômino'));
    await phone.picture(request);
    await phone.tap(request);
    await phone.picture('Aceitar');
    await phone.send('Aceitar', 'Sim');

    await phone.tap('Voltar', 'Voltar', 'Unidades', '502B');
    // Waits for the unit's own list of requests before "Aceitar" is used again. The first approval
    // was given on the users' page, this one is given in the unit.
    await phone.see('Solicitações:');
    await phone.send('Aceitar', 'Sim');
  },

  async 'change-owner'(phone, server) {
    addAna(server);
    await openUnit(phone);
    await phone.picture('Alterar');
    await phone.tap('Alterar');
    await chooseAna(phone);
    // Makes the first owner the owner again, this time through his own entry in the unit instead
    // of "Alterar".
    await phone.send('Marcos Andrade', 'Definir como proprietário');
  },
};
