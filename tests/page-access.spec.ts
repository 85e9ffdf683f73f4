/*
 * Checks which pages a person can reach, either by address or through a tapped notification. A row
 * of the first table names a person, a page, condominium settings and the expected result. The
 * second group follows a notification to a page where a resident may look but not change anything.
 */
import { expect, test } from './app';
import { personOf, row, title, unitNamed } from './steps';

// One example for each kind of rule. All rules are tested beside their code, in src/navigation.
for (const [who, at, params, isOpen] of [
  ['julia', 'finance.summary', {}, true],
  ['julia', 'advices', { advices: 'DISABLED' }, false],
  ['julia', 'residents', {}, false],
  // This address opens the list of transactions, which isn't for gatekeepers.
  ['severino', 'finance.transaction.details', {}, false],
  ['julia', 'gate.new.delivery', {}, false],
] as const) {
  test(`${at} is ${isOpen ? 'open' : 'closed'} to ${who} ${JSON.stringify(params)}`, async ({
    app,
    server,
  }) => {
    // The settings must be in place before the app opens, since the page is entered by its address
    // during the opening.
    Object.assign(server.data.condos[0]!.params, params);
    const page = await app.open({ as: `${who}@lotmira.test`, at });
    await expect(page.locator('#splash')).toBeHidden();
    // A closed page ends at the dashboard: for `advices` with `DISABLED` the expected address ends
    // in `#/dashboard`.
    await expect(page).toHaveURL(new RegExp(`#/${isOpen ? at : 'dashboard'}$`));
  });
}

for (const [type, heading, found] of [
  ['USER-NEW-CONDO-USER', 'Usuários', 'Abel Quaresma'],
  ['USER-NEW-RESIDENCE-USER', 'Unidades', '101A'],
  ['RESERVATION-CREATED', 'Histórico de reservas', 'Aniversário do Abel'],
] as const) {
  test(`${type} leads a resident to what others have, and not to changing it`, async ({ app, server }) => {
    const condo = server.data.condos[0]!._id;
    const user = personOf(server, 'julia')._id;
    server.add('users', { firstName: 'Abel', lastName: 'Quaresma', email: '', condos: [condo] });
    server.add('users', { firstName: 'Abel', lastName: 'Abreu', email: '', condosRequester: [condo] });
    server.add('reservations', {
      condo,
      reservationLocal: server.data.reservationLocals[0]!._id,
      residence: unitNamed(server, '101A')._id,
      createdBy: personOf(server, 'marcos')._id,
      status: 'PENDING',
      observation: 'Aniversário do Abel',
      startDate: new Date().toISOString(),
      endDate: new Date().toISOString(),
    });
    server.add('notifications', { type, condo, user, heading: 'Novidade' });
    const page = await app.open({ as: 'julia@lotmira.test' });
    await page.getByRole('button', { name: /^Notificações/ }).click();
    await row(page, 'Novidade').click();
    await expect(title(page)).toContainText(heading);
    await expect(page.getByText(found, { exact: true }).first()).toBeVisible();
    const controls = /Adicionar|Analisar|Criar|Configurações|^Opções|Abel|101A|Salão|Churrasqueira/;
    // The names of entries are in the pattern as well, because an entry that can be opened would
    // be a button. Counting zero is meaningful as the entry has been seen just before.
    await expect(page.getByRole('button', { name: controls })).toHaveCount(0);
  });
}
