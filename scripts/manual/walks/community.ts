/*
 * Holds the walks for reports, notices, polls, reservations, documents and ads, keyed by the id of
 * the article they belong to. A walk first changes the mock server's data if it needs to, then
 * opens the app as one of the demo people and goes on by the labels on the screen. Calls to
 * `picture` name no file, so their number and order have to follow the article. Steps after the
 * last picture still matter: they try out what the article promises and bring the names it
 * mentions onto a screen.
 */
import { expect, type MockServer } from '../../../tests/app';
import { personOf } from '../../../tests/steps';
import type { Phone, Walk } from '../phone';

/** Makes one of today's reservations wait for approval. */
function makeBookingPending({ data }: MockServer) {
  // The Swedish locale writes a date as year-month-day, such as 2031-04-09, which is also how an
  // ISO timestamp begins. The day is that of the local time zone.
  const today = new Date().toLocaleDateString('sv-SE');
  // Without a reservation for today, `find` gives undefined and the next line throws, so the walk
  // stops before it opens the app.
  const booking = data.reservations.find(({ date }) => String(date).startsWith(today))!;
  booking.status = 'PENDING';
}

/** Reserves the 25th of the month that is shown, which is so far ahead that nobody else has reserved it. */
async function reserveDay(phone: Phone) {
  // Expects the calendar to show next month already: both callers tap "Próximo mês" first. Every
  // month has a 25th, and `.available` leaves out days that can't be reserved.
  await phone.tap(phone.part('lotmira-calendar .available', '25'), '10:00 às 16:00');
  await phone.send(phone.top.getByRole('checkbox'), 'Reservar');
}

const barbecue = (phone: Phone) => phone.button('Reservar', phone.part('item-card', 'Churrasqueira'));

async function openOwnAds(phone: Phone, server: MockServer) {
  // Has to happen before the app opens, so that the list of own ads is loaded with this one in it.
  // The callers then look for "Bicicleta aro 26" there, so that has to be the first ad in the
  // data.
  server.data.advertises[0]!['createdBy'] = personOf(server, 'julia')._id;
  await phone.open('julia', 'Classificados', 'Opções');
}

export const communityWalks: Record<string, Walk> = {
  async 'public-report'(phone) {
    await phone.open('julia', 'Avisos', 'Comentários');
    await phone.fill({ '': 'Vale também para o elevador de serviço?' });
    await phone.send('Enviar');
  },

  async 'private-report'(phone) {
    await phone.open('julia', 'Ocorrências', 'Criar ocorrência');
    await phone.fill({
      Título: 'Lâmpada queimada no corredor',
      Descrição: 'O corredor do 2º andar do bloco C está no escuro desde ontem.',
    });
    // The picture shows the completed form, so it comes after `fill` and before the form is sent.
    await phone.picture();
    await phone.send('Criar');
    await phone.see('Lâmpada queimada no corredor');
  },

  async 'edit-report'(phone) {
    await phone.open('julia', 'Ocorrências', 'Opções');
    await phone.picture('Editar');
    await phone.tap('Editar');
    await phone.fill({ Título: 'Goteira no banheiro' });
    await phone.send('Salvar');
    // Deletes the same report that was just renamed. The first "Apagar" is the entry in the menu,
    // the second confirms it.
    await phone.send('Opções', 'Apagar', 'Apagar');
  },

  async liberation(phone) {
    await phone.open('marcos', 'Liberação de visitantes', 'Criar liberação');
    await phone.fill({ Descrição: 'Revisão das tomadas da cozinha' });
    await phone.picture();
    // Looks for the button inside the list of people, so that a button of the same name elsewhere
    // on the screen can't be meant.
    await phone.tap(phone.button('Adicionar', phone.part('page-section', 'Lista de pessoas')));
    await phone.tap(phone.top.locator('item-row').first());
    await phone.picture('Selecionar');
    await phone.send('Selecionar', 'Criar');
  },

  async 'edit-comment'(phone) {
    await phone.open('julia', 'Avisos', 'Voltar', 'Ocorrências', 'Mensagens');
    // Holds the pointer down for 600 ms, as a long press on the newest comment. A plain click has
    // no such delay, which is why this step uses the locator itself rather than `tap`.
    await phone.top.locator('comment-bubble .text').last().click({ delay: 600 });
    // Waits until the menu of the long press is there, as the picture below names no element of
    // its own.
    await phone.see('Apagar');
    await phone.picture();
    await phone.tap('Editar');
    await phone.fill({ Mensagem: 'Pode ser às 10h?' });
    await phone.send('Atualizar');
    // Reaches the menu the second way, by the button in the comment bubble, and deletes the
    // comment that was edited above.
    await phone.send(phone.top.locator('comment-bubble icon-button').last(), 'Apagar', 'Apagar');
  },

  async vote(phone) {
    await phone.open('marcos', 'Enquetes');
    // A locator is looked up anew at each use, so this one means the options that are unchecked at
    // that moment. With A, B and C all unchecked, the first call votes for A; then only B and C
    // match, and the second call changes the vote to B.
    const others = phone.top.getByRole('radio', { checked: false });
    await phone.send(others.first());
    await phone.send(others.first());
    await phone.picture();
  },

  async notice(phone) {
    await phone.open('helena', 'Criar aviso');
    await phone.fill({
      Título: 'Limpeza da caixa d’água',
      Descrição: 'Na terça-feira ficaremos sem água das 8h às 12h. Encha algumas garrafas na véspera.',
    });
    await phone.picture();
    await phone.send('Criar');
    // Goes back to the list and opens a menu there, so that its entries count as shown too.
    await phone.tap('Avisos', 'Opções');
  },

  async voting(phone) {
    await phone.open('helena', 'Criar enquete');
    await phone.fill({ Título: 'Horário da piscina', Descrição: 'Até que horas ela deve abrir no verão?' });
    await phone.select('Votos contabilizados por', 'Pessoa');
    // One field serves for all choices: each text has to be added before the next is filled in, or
    // it would be overwritten.
    for (const choice of ['Até as 20h', 'Até as 22h']) {
      await phone.fill({ 'Adicione uma alternativa': choice });
      await phone.tap('Adicionar alternativa');
    }
    // Adding the choices can move the page, so it is scrolled back to a known place before the
    // picture.
    await phone.scrollTo(phone.part('select-field', 'Votos contabilizados por'));
    await phone.picture();
    await phone.send('Criar');
  },

  async 'block-comments'(phone) {
    await phone.open('helena', 'Avisos', 'Opções');
    await phone.picture('Bloquear comentários');
    await phone.send('Bloquear comentários', 'Bloquear');
    // Lifts the block again by the same menu, whose entry now has the opposite name.
    await phone.send('Opções', 'Liberar comentários', 'Liberar');
  },

  async 'switch-off'(phone) {
    await phone.open('helena', 'Condomínio', 'Configurações');
    // The pattern is tied to the start of the switch's name, so a switch that only mentions the
    // word further on doesn't match.
    await phone.tap(phone.top.getByRole('switch', { name: /^Ocorrências/ }));
    await phone.picture(phone.part('switch-field', 'módulo de ocorrências'));
    await phone.send('Salvar');
    await phone.tap('Voltar');
    // `toBeHidden` also passes if the button isn't in the page at all, and it retries until the
    // page has caught up with the saved setting.
    await expect(phone.button('Ocorrências')).toBeHidden();
  },

  async book(phone) {
    await phone.open('julia', 'Reservas', 'Nova reserva');
    await phone.picture(barbecue(phone));
    // The month has to change before `reserveDay`, which takes the 25th of whatever month is
    // shown.
    await phone.tap(barbecue(phone), 'Próximo mês');
    await phone.picture();
    await reserveDay(phone);
    await phone.see('Churrasqueira');
  },

  async 'cancel-booking'(phone) {
    // Makes a reservation of its own to cancel, so the walk doesn't depend on one that is in the
    // data or that another walk has made.
    await phone.open('julia', 'Reservas', 'Nova reserva', barbecue(phone), 'Próximo mês');
    await reserveDay(phone);
    await phone.tap('Opções');
    await phone.picture('Cancelar reserva');
    await phone.send('Cancelar reserva', 'Sim');
  },

  async 'approve-booking'(phone, server) {
    // Changes the data before the app opens, so that the list is loaded with a pending reservation
    // in it.
    makeBookingPending(server);
    await phone.open('helena', 'Controle de Reservas', 'Filtros', 'Filtrar');
    await phone.tap(phone.part('item-card', 'Pendente'));
    await phone.picture('Aprovar reserva');
    await phone.send('Aprovar reserva', 'Sim');
  },

  async 'refuse-booking'(phone, server) {
    makeBookingPending(server);
    await phone.open(
      'helena',
      'Controle de Reservas',
      phone.part('item-card', 'Pendente'),
      'Cancelar reserva',
    );
    // Takes the picture at the question that "Cancelar reserva" raises, before "Sim" answers it.
    await phone.picture('Sim');
    await phone.send('Sim');
  },

  async 'create-area'(phone) {
    await phone.open('helena', 'Locais de Reserva', 'Criar local');
    await phone.fill({
      'Nome do local': 'Espaço gourmet',
      Descrição: 'Na cobertura do bloco B, com forno de pizza.',
      Valor: '15000',
      Lotação: '30',
      Termo: 'Devolva o espaço limpo até as 22h.',
    });
    // Filling in the last field can leave the page scrolled down; the first picture is to start at
    // the name.
    await phone.scrollTo(phone.part('text-field', 'Nome do local'));
    await phone.picture();
    // Each day's group can have an "Adicionar" of its own, so the button is looked up within
    // Sunday's. The locator is used twice: for the tap and, after scrolling, for the second
    // picture.
    const add = phone.button('Adicionar', phone.top.getByRole('group', { name: 'Domingo' }));
    await phone.tap(add);
    await phone.scrollTo(phone.part('h2', 'Períodos de locação'));
    await phone.picture(add);
    await phone.send('Criar');
  },

  async 'edit-area'(phone) {
    await phone.open('helena', 'Locais de Reserva', 'Churrasqueira');
    await phone.picture();
    await phone.tap('Editar');
    await phone.fill({ Lotação: '25' });
    await phone.send('Salvar');
    // Opens the area again from the list after saving, then disables it. The second "Desabilitar"
    // confirms the first.
    await phone.send('Churrasqueira', 'Desabilitar', 'Desabilitar');
  },

  async download(phone) {
    await phone.open('julia', 'Documentos', 'Regulamentos', 'Regimento interno.pdf');
    await phone.picture('Baixar');
    await phone.tap('Baixar');
    await phone.see('Abrir');
  },

  async upload(phone) {
    await phone.open('helena', 'Documentos', 'Regulamentos', 'Criar');
    await phone.picture('Novo arquivo');
    // The listener has to be in place before the tap that opens the file chooser, or the event
    // would be missed. It serves one chooser only, and the path is relative to the folder that the
    // command runs in.
    phone.page.once('filechooser', chooser => chooser.setFiles('src/assets/img/no-image.png'));
    await phone.send('Novo arquivo');
    await phone.see('no-image.png');
    await phone.tap('Criar', 'Nova pasta');
    await phone.fill({ Nome: 'Obras' });
    await phone.select('Quem tem acesso');
    await phone.send('Salvar');
  },

  async 'remove-document'(phone) {
    await phone.open('helena', 'Documentos', 'Regulamentos', 'Opções');
    await phone.picture('Apagar');
    await phone.send('Apagar', 'Apagar');
  },

  async 'create-ad'(phone) {
    await phone.open('julia', 'Classificados', 'Criar anúncio');
    await phone.fill({
      Título: 'Mesa de jantar',
      Descrição: 'De madeira, com quatro cadeiras. Retirar no bloco C.',
      Valor: '45000',
      'Número de contato': '19996401234',
    });
    await phone.select('Condição', 'Usado');
    await phone.select('Categoria', 'Móveis e eletrodomésticos');
    // Scrolls to the switch after the two selections, so that the picture doesn't depend on where
    // they left the page.
    await phone.scrollTo(phone.part('switch-field', 'Anúncio público'));
    await phone.picture();
    await phone.send('Criar');
    await phone.tap('Opções', 'Meus anúncios');
    // Proves that the new ad is listed among julia's own, not just that the form was sent.
    await phone.see('Mesa de jantar');
  },

  async 'edit-ad'(phone, server) {
    await openOwnAds(phone, server);
    await phone.picture('Meus anúncios');
    await phone.tap('Meus anúncios', 'Bicicleta aro 26', 'Editar anúncio');
    await phone.fill({ Valor: '60000' });
    await phone.send('Salvar');
  },

  async 'remove-ad'(phone, server) {
    await openOwnAds(phone, server);
    await phone.tap('Meus anúncios', 'Bicicleta aro 26');
    await phone.picture('Remover anúncio');
    await phone.send('Remover anúncio', 'Sim');
    // Carries on as helena with another ad, because the first is already gone. Her way to the
    // button is through the general list instead of "Meus anúncios".
    await phone.open('helena', 'Classificados');
    await phone.send('Sofá de três lugares', 'Remover anúncio', 'Sim');
  },
};
