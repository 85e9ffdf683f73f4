/*
 * Walks through classified ads, lost and found, place ratings, frequent questions and partners,
 * signed in as people with different rights. The tests work the labelled controls through the
 * shared steps, then compare the cards on the page with the mock server's data or with the
 * requests it received. Several keep an object from server.data and check it again after a later
 * step, so they rely on the server changing that object in place. A server.fail has to be set
 * before the step whose request it should hit, and repeating that step afterwards succeeds.
 */
import type { Page } from '@playwright/test';
import { expect, type MockServer, test } from './app';
import { attach, card, field, personOf, readAlert, select, sent, takeOption, tap, unitNamed } from './steps';

const PICTURE = 'src/assets/img/doc-icon.png';

/**
 * Modals can be stacked, and the last one in the document is taken as the one on top.
 */
const modal = (page: Page) => page.locator('ion-modal').last();
const adNamed = ({ data }: MockServer, title: string) => data.advertises.find(ad => ad['title'] === title)!;

/** Collects the addresses that the app opens in the phone's other apps. */
async function watchOtherApps(page: Page) {
  const opened: string[] = [];
  // Puts a function of the test process in the place of window.open. Callers do this before
  // app.open, so it is there when the app loads. The array is returned at once and fills later,
  // which is why they poll it.
  await page.exposeFunction('open', (address: string) => void opened.push(address));
  return opened;
}

test.describe('classified ads', () => {
  test('a resident posts, finds, edits and removes an ad', async ({ app, server }) => {
    const page = await app.open({ as: 'julia@lotmira.test', at: 'classificados' });
    await expect(page.getByText('Não existem mais classificados')).toBeVisible();
    await tap(page, 'Criar anúncio');
    // Sending the empty form brings up the messages for the required fields.
    await tap(page, 'Criar');
    for (const words of [
      'Título é obrigatório',
      'Categoria é obrigatória',
      'Número de telefone é obrigatório',
    ]) {
      await expect(page.getByText(`* ${words}`)).toBeVisible();
    }
    await field(page, 'Título').fill('Mesa (4 lugares)');
    await field(page, 'Descrição').fill('De madeira maciça.');
    await select(page, 'Categoria', 'Móveis e eletrodomésticos', 'Selecionar');
    // Types key by key, as the field may format the number along the way. The stored phone must
    // still be bare digits.
    await field(page, 'Número de contato').pressSequentially('11987654321');
    // The upload is still running when the ad is created, so creating has to wait for the
    // picture's id, checked in the stored ad below.
    server.fail({ method: 'POST', path: 'condos/:condo/files/upload', how: 'late', after: 500 });
    await attach(page, PICTURE);
    // The last two digits are the cents: 123456 shows as R$ 1.234,56 and is stored as 1234.56.
    await field(page, 'Valor').pressSequentially('123456');
    await tap(page, 'Criar');
    // The public list: the other condominium's ad stands there too.
    await expect(card(page, 'Notebook')).toBeVisible();
    await expect(card(page, 'Mesa (4 lugares)')).toContainText('R$ 1.234,56');
    const ad = adNamed(server, 'Mesa (4 lugares)');
    const residence = unitNamed(server, '204C')._id;
    expect(ad).toMatchObject({
      price: 1234.56,
      phone: '11987654321',
      residence,
      pictures: [expect.any(String)],
    });

    await tap(page, 'Qual produto você procura?');
    // Lower case and an unclosed bracket: the search must ignore case and take the words
    // literally, since "(4" is not a valid regular expression.
    await field(page, 'Título ou descrição').fill('mesa (4');
    await page.getByRole('radio', { name: 'Meus anúncios' }).click();
    await page.getByRole('button', { name: 'Filtrar' }).last().click();
    await expect(page.getByRole('heading', { name: 'Meus anúncios' })).toBeVisible();
    await expect(page.locator('ad-card')).toHaveCount(1);

    await tap(page, 'Mesa (4 lugares)');
    await tap(page, 'Editar anúncio');
    // An emptied price has to be stored as null, not as zero or as the old amount.
    await field(page, 'Valor').clear();
    await modal(page)
      .getByRole('button', { name: /^Remover/ })
      .click();
    // One refusal: the form must stay open with its changes, because the second tap saves them
    // without entering anything again.
    server.fail({ method: 'PUT', path: 'condos/:condo/advertises/:id', how: 'refuse' });
    await tap(page, 'Salvar');
    expect(await readAlert(page)).toContain('Não foi possível criar seu anúncio, tente novmente');
    await tap(page, 'Salvar');
    // Saving leads back to the list with everybody's ads, although the filter for the resident's
    // own ads was set before.
    await expect(card(page, 'Notebook')).toBeVisible();
    // This is the object read before the edit, now showing the saved values.
    expect(ad).toMatchObject({ price: null, pictures: [] });

    await tap(page, 'Opções');
    await tap(page, 'Meus anúncios');
    await expect(card(page, 'Notebook')).toBeHidden();
    await tap(page, 'Mesa (4 lugares)');
    await tap(page, 'Remover anúncio');
    await readAlert(page, 'Sim');
    await expect(page.getByText('Anúncio removido com sucesso')).toBeVisible();
    await expect(page.getByText('Nenhum anúncio encontrado.')).toBeVisible();
  });

  test('an administrator without a unit can post no ad, and an ad that he edits keeps its unit', async ({
    app,
    server,
  }) => {
    const ad = adNamed(server, 'Bicicleta aro 26');
    // Copied before the edit, so the request can be compared with the unit that the ad had at the
    // start.
    const { residence } = ad;
    const page = await app.open({ as: 'rogerio@lotmira.test', at: 'classificados' });
    await tap(page, 'Criar anúncio');
    expect(await readAlert(page)).toContain('Somente condôminos com residência podem criar classificados.');
    await tap(page, 'Bicicleta aro 26');
    await tap(page, 'Editar anúncio');
    await field(page, 'Título').fill('Bicicleta');
    await tap(page, 'Salvar');
    // The administrator has no unit of his own, and the ad must not lose its unit or take over an
    // empty one. The price was not touched and has to be sent along unchanged.
    await expect.poll(() => sent(server, 'PUT', /advertises/)).toMatchObject([{ residence, price: 650 }]);
  });

  test('an ad has buttons to reach the advertiser, and a public one leaves out what the service does not send', async ({
    app,
    page,
    server,
  }) => {
    const opened = await watchOtherApps(page);
    const { _id, condo } = adNamed(server, 'Bicicleta aro 26');
    const julia = personOf(server, 'julia')._id;
    // An unread notification for this resident puts the 1 on the menu button. Opening the ads from
    // there must mark it as read on the server.
    const news = server.add('notifications', { type: 'ADVERTISE-NEW', condo: String(condo), user: julia });
    await app.open({ as: 'julia@lotmira.test' });
    await page
      .getByRole('button', { name: /Classificados/ })
      .filter({ hasText: '1' })
      .click();
    await expect.poll(() => news.read).toBe(true);
    await tap(page, 'Bicicleta aro 26');
    const details = page.locator('classificado-detail-page');
    await expect(details).toContainText(/Unidade\s*\d+[A-C]/);
    await tap(page, 'Ligar');
    await tap(page, 'Conversar no WhatsApp');
    // Compares the complete list in the order of the taps. The call uses the number as stored, 11
    // digits starting with 119, while WhatsApp gets the country code 55 in front. Decoding makes
    // the message readable for the pattern.
    await expect
      .poll(() => opened.map(decodeURIComponent))
      .toEqual([
        expect.stringMatching(/^tel:119\d{8}$/),
        expect.stringMatching(
          /phone=55119\d{8}&text=Olá, meu nome é Júlia Ferraz, tenho interesse no item Bicicleta aro 26\.$/,
        ),
      ]);

    await tap(details, 'Voltar');
    // Leaves out the price, the phone and the description, and gives plain ids for the picture,
    // the author and the unit.
    const bare = {
      _id,
      title: 'Patinete',
      pictures: ['1'],
      createdBy: '2',
      residence: '3',
      category: 'NEWER',
    };
    // The pattern is anchored at the start, so it matches the public list and not the addresses
    // that begin with condos.
    server.fail({ path: /^advertises/, how: 'malformed', body: JSON.stringify([bare]) });
    await tap(page, 'Qual produto você procura?');
    await page.getByRole('radio', { name: 'Todos' }).first().click();
    await page.getByRole('button', { name: 'Filtrar' }).first().click();
    await tap(page, 'Patinete');
    // A bare picture id is not enough to show the picture, so the placeholder image must appear.
    await expect(details.locator('picture-carousel img')).toHaveAttribute('src', /no-image/);
    await expect(details).not.toContainText(/undefined|Unidade/);
  });
});

test.describe('lost and found', () => {
  test('the gate registers a key late in the evening, corrects it and hands it over', async ({
    app,
    page,
    server,
  }) => {
    // Half past ten in the evening at -03:00 is already 01:30 on 11 March in UTC. The form and the
    // card must show the local day, 10/03/2026, while the stored time is 2026-03-11T01:30:00.000Z.
    await page.clock.setFixedTime('2026-03-10T22:30:00-03:00');
    await app.open({ as: 'severino@lotmira.test', at: 'lost-and-founds' });
    await tap(page, 'Adicionar objeto');
    await tap(page, 'Adicionar');
    await expect(page.getByText('* Local de identificação é obrigatório')).toBeVisible();
    await field(page, 'Título').fill('Chave (tetra)');
    await field(page, 'Local de identificação').fill('Calçada');
    await expect(field(page, 'Data de identificação')).toHaveValue('10/03/2026');
    await attach(page, PICTURE);
    await tap(page, 'Adicionar');
    const key = card(page, 'Chave (tetra)');
    await expect(key).toContainText('10/03/2026');
    const stored = server.data.lostAndFounds.at(-1)!;
    expect(stored).toMatchObject({ foundAt: '2026-03-11T01:30:00.000Z', picture: expect.any(String) });

    // A long press opens the options. The gate may edit an object but is not offered its removal.
    await key.getByText('Calçada').click({ delay: 600 });
    await expect(page.getByRole('button', { name: 'Editar objeto perdido' })).toBeVisible();
    await expect(page.getByRole('button', { name: 'Remover objeto perdido' })).toBeHidden();
    await tap(page, 'Editar objeto perdido');
    await modal(page)
      .getByRole('button', { name: /^Remover/ })
      .click();
    await tap(page, 'Salvar');
    await expect(key.locator('img')).toHaveAttribute('src', /no-image/);
    // The object read after the registration now holds null, so removing the picture clears the
    // field on the server and not just on the card.
    expect(stored['picture']).toBeNull();

    await tap(page, 'Filtros');
    // The unclosed bracket again has to be searched for as plain text.
    await field(page, 'Título do objeto').fill('(tetra');
    // With every status shown, the key stays in the list after it has been handed over, so the
    // name of the person who took it can be checked on its card.
    await select(page, 'Status', 'Todos', 'Ok');
    await tap(page, 'Buscar');
    await expect(page.locator('item-card')).toHaveCount(1);
    await tap(key, 'Encerrar');
    // The spaces must not help a two-letter name through. The dialog stays open for the next name,
    // and the list of requests below holds nothing for this one.
    await field(page, 'Nome da pessoa que retirou...').fill(' Zé ');
    await tap(page, 'Confirmar');
    await field(page, 'Nome da pessoa que retirou...').fill('José Dias');
    await tap(page, 'Confirmar');
    await expect(key).toContainText('José Dias');
    await expect(key.getByRole('button', { name: 'Encerrar' })).toBeHidden();
    expect(sent(server, 'PUT', /withdraw$/)).toEqual([{ withdrawBy: 'José Dias' }]);
  });

  test('a janitor registers an object and hands it over', async ({ app, server }) => {
    const page = await app.open({ as: 'adilson@lotmira.test', at: 'lost-and-founds' });
    await tap(page, 'Adicionar objeto');
    await field(page, 'Título').fill('Guarda-chuva');
    await field(page, 'Local de identificação').fill('Garagem');
    await tap(page, 'Adicionar');
    const umbrella = card(page, 'Guarda-chuva');
    await tap(umbrella, 'Encerrar');
    await field(page, 'Nome da pessoa que retirou...').fill('José Dias');
    await tap(page, 'Confirmar');
    // The list shows only what waits for its owner.
    await expect(umbrella).toHaveCount(0);
    expect(server.data.lostAndFounds.at(-1)).toMatchObject({
      title: 'Guarda-chuva',
      status: 'CLOSED',
      withdrawBy: 'José Dias',
    });
  });

  test('a resident sees only items that nobody has collected, filters them by period, and can change nothing', async ({
    app,
    server,
  }) => {
    // Set before the page opens, so the very first load fails and the retry button has to recover
    // from it.
    server.fail({ path: 'condos/:condo/lost-and-founds', how: 'refuse' });
    const page = await app.open({ as: 'julia@lotmira.test', at: 'lost-and-founds' });
    await expect(page.getByText('Não foi possível obter os dados dos objetos...')).toBeVisible();
    await tap(page, 'Tentar novamente');
    // An array compares the number and the order of the cards as well as their texts, so a
    // collected object in the list would fail here.
    await expect(page.locator('item-card')).toHaveText([/Molho de chaves/, /Óculos de grau/]);
    // One pattern covers the buttons for handing over, for options and for adding, none of which a
    // resident may see.
    await expect(page.getByRole('button', { name: /Encerrar|Opções|Adicionar/ })).toHaveCount(0);
    await tap(page, 'Filtros');
    await select(page, 'Período', 'Última semana', 'Ok');
    await tap(page, 'Buscar');
    await expect(page.locator('item-card')).toHaveText([/Molho de chaves/]);
  });
});

test('an administrator adds the pool, a resident rates it, and the administrator reads the rating', async ({
  app,
  browser,
  server,
}) => {
  const page = await app.open({ as: 'rogerio@lotmira.test', at: 'condo-rating-local' });
  await tap(page, 'Adicionar local');
  await field(page, 'Nome').fill('Piscina');
  await field(page, 'Descrição').fill('Adulto e infantil');
  const newItem = field(page, 'Ex: Limpeza, organização, etc.');
  for (const item of ['Água', 'Sombra']) {
    await newItem.fill(item);
    await newItem.press('Enter');
    // The field empties once the item has been taken over. Waiting for that keeps the next text
    // from being typed into the previous one.
    await expect(newItem).toHaveValue('');
  }
  await tap(page, 'Remover 2 - Sombra');
  // Typed, but not added with the enter key: it must not be lost.
  await newItem.fill('Vestiário');
  await tap(page, 'Adicionar');
  await expect(card(page, 'Piscina')).toContainText('Novo!');

  // A page made by the browser gets its own context, so the resident can sign in while the
  // administrator stays signed in on the first page.
  const residentPage = await app.open({
    as: 'julia@lotmira.test',
    at: 'condo-rating-local',
    on: await browser.newPage(),
  });
  const giveStars = (item: string, stars: number) =>
    residentPage
      .getByRole('radiogroup', { name: item })
      .getByRole('radio', { name: `${stars} estrelas` })
      .click();
  await tap(card(residentPage, 'Piscina'), 'Avaliar');
  await giveStars('Água', 4);
  await tap(residentPage, 'Salvar');
  // One message, for the item without stars. That the form asks for "Vestiário" at all shows that
  // the item typed without the enter key was saved.
  await expect(residentPage.getByText('* Esta avaliação é obrigatória.')).toHaveCount(1);
  await giveStars('Vestiário', 3);
  // The mean of 4 and 3 stars is 3.5, updated before saving. The label writes it with a comma, the
  // card below with a point.
  await expect(residentPage.getByRole('img', { name: '3,5 de 5 estrelas' })).toBeVisible();
  await expect(residentPage.getByText('* Opinião é obrigatória.')).toBeVisible();
  await field(residentPage, 'Escreva aqui sua opinião').fill('Falta água quente.');
  await tap(residentPage, 'Salvar');
  // The resident sees the score, but the button that opens the ratings is disabled for her.
  await expect(card(residentPage, 'Piscina').getByRole('button', { name: '3.5 (1)' })).toBeDisabled();
  expect(sent(server, 'POST', /rating$/)).toEqual([
    {
      description: 'Falta água quente.',
      ratings: [
        { item: 'Água', rating: 4 },
        { item: 'Vestiário', rating: 3 },
      ],
      residence: { _id: unitNamed(server, '204C')._id, identification: '204C' },
    },
  ]);
  await residentPage.close();

  // The administrator's list was loaded before the rating, so the card still says it is new.
  // Opening it must fetch the rating nevertheless.
  await tap(card(page, 'Piscina'), 'Novo!');
  await expect(card(page, 'Júlia Ferraz - 204C')).toContainText(/Falta água quente\.\s*1 - Água/);
  await tap(page, 'Fechar');
  await takeOption(card(page, 'Portaria'), 'Editar local de avaliação');
  await field(page, 'Nome').fill('Guarita');
  await tap(page, 'Salvar');
  // Renaming the place must keep its score and its three ratings.
  await expect(card(page, 'Guarita')).toContainText('4.2 (3)');
  server.fail({ method: 'DELETE', path: /rating-local/, how: 'refuse' });
  await takeOption(card(page, 'Guarita'), 'Remover local de avaliação');
  await readAlert(page, 'Sim');
  // The first alert asks for confirmation and the second reports the refusal, so they are answered
  // one after the other.
  expect(await readAlert(page, 'OK')).toContain('Não foi possível remover este local');
});

test('a question is written, found, read as text with its link, and deleted', async ({ app }) => {
  const page = await app.open({ as: 'helena@lotmira.test', at: 'condo-faq' });
  const rows = page.locator('item-row');
  await tap(page, 'Criar pergunta frequente');
  await field(page, 'Pergunta').fill('Oi');
  await tap(page, 'Criar');
  await expect(page.getByText('* Pergunta muito curta')).toBeVisible();
  await field(page, 'Pergunta').fill('Tem wi-fi no salão?');
  // The tags must be shown as typed, and the address without a scheme must become a link with
  // https in front.
  await field(page, 'Resposta').fill('<b>Sim</b>:\nwww.acacias.example/wifi');
  await tap(page, 'Criar');
  await expect(rows.last()).toHaveText('5. Tem wi-fi no salão?');

  await tap(page, 'Buscar');
  await page.getByRole('searchbox').fill('SALÃO');
  // The search ignores case, also for accented letters, and the numbering starts again within the
  // results: question 5 becomes 1.
  await expect(rows).toHaveText(['1. Tem wi-fi no salão?']);
  await rows.click();
  await expect(modal(page)).toContainText('<b>Sim</b>:');
  await expect(modal(page).getByRole('link')).toHaveAttribute('href', 'https://www.acacias.example/wifi');
  await tap(page, 'Fechar');

  await rows.click({ delay: 600 });
  await tap(page, 'Apagar pergunta');
  await readAlert(page, 'Sim');
  await expect(page.getByText('Pergunta excluída com sucesso!')).toBeVisible();
  // The search text is still there and its one match is gone, but other questions exist, so the
  // message for an empty list would be wrong.
  await expect(page.getByText('Nenhuma pergunta frequente cadastrada')).toBeHidden();

  // The search is cancelled right after typing. Running the clock for a second gives a delayed
  // search time to fire, and it must not filter the four questions again.
  await page.clock.install();
  await page.getByRole('searchbox').fill('boleto');
  await tap(page, 'Cancelar');
  await page.clock.runFor(1000);
  await expect(rows).toHaveCount(4);
});

test("a partner's phone is revealed and called, and stays revealed", async ({ app, page, server }) => {
  const opened = await watchOtherApps(page);
  // The number is read from the server's data, so the call can be compared with the stored form
  // instead of the formatted one on the button.
  const [phone] = server.data.partners[0]!['phones'] as string[];
  await app.open({ as: 'helena@lotmira.test', at: 'partner' });
  await tap(page, 'Verde Vivo Jardinagem');
  // Clicking the masked address must open nothing: the list below holds just the website and the
  // call.
  await page.getByText(/\*.*@verdevivo/).click();
  await tap(page, 'Acesse o site');
  await tap(page, 'Mostrar telefone');
  await page.getByRole('button', { name: /^\(11\) 9/ }).click();
  await expect.poll(() => opened).toEqual(['https://www.verdevivo.example', `tel:${phone}`]);
  await tap(page, 'Enviar mensagem');
  expect(await readAlert(page, 'OK')).toContain('Compartilhamento indisponível');

  await tap(page.locator('partner-details-page'), 'Voltar');
  await tap(page, 'Verde Vivo Jardinagem');
  // The phone is still revealed after leaving and coming back, while the e-mail address, which was
  // not asked for, is still masked.
  await expect(page.getByRole('button', { name: /^\(11\) 9/ })).toBeVisible();
  await expect(page.getByRole('button', { name: 'Mostrar e-mail' })).toBeVisible();
});
