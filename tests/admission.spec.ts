/*
 * Opens pages directly by their address and checks whether the app lets the person in or leads to
 * the dashboard instead. A table gives the person, the page, the settings of the condominium and
 * the expected outcome, and each row becomes one test.
 */
import { expect, test } from './app';

// Rows with empty settings test the person's own rights; the others show what a setting closes, or
// leaves open to some. `finance: 'ONLY_ADMINS'`, for example, closes a page to julia but not to
// rogerio.
for (const [who, at, params, isOpen] of [
  ['julia', 'finance.summary', {}, true],
  ['julia', 'finance.summary', { finance: 'ONLY_ADMINS' }, false],
  ['julia', 'advice.occurrence', {}, false],
  ['julia', 'advices', { advices: 'DISABLED' }, false],
  ['julia', 'privates', { occurrences: 'DISABLED' }, false],
  ['julia', 'private.occurrence', { residentsOccurrencesCreation: 'DISABLED' }, false],
  ['julia', 'dependents', {}, false],
  ['julia', 'modal-residences-config', {}, false],
  ['julia', 'suppliers', {}, false],
  ['julia', 'create.finance.transaction', {}, false],
  ['severino', 'finance.transaction.details', {}, false],
  ['julia', 'gate.access.liberation', {}, false],
  ['julia', 'maintenance-action', {}, false],
  ['adilson', 'maintenance-action-summary', {}, true],
  ['julia', 'maintenance-ticket', { maintenanceTickets: 'DISABLED' }, false],
  ['rogerio', 'suppliers', { finance: 'ONLY_ADMINS' }, true],
  ['rogerio', 'financial', { financeModule: 'DISABLED' }, false],
  ['severino', 'locals.list', {}, false],
  ['julia', 'voting.occurrence', {}, false],
  ['renata', 'locals.list', {}, true],
  ['julia', 'condo.admin', {}, false],
  ['severino', 'condo.admins', {}, false],
  ['julia', 'keys', {}, false],
  ['julia', 'gate.notebook', {}, false],
  ['julia', 'gate.occurrence.list', {}, false],
  ['julia', 'gate.new.delivery', {}, false],
  ['julia', 'deliveries-tracking', {}, false],
  ['julia', 'cameras', { cameras: 'DISABLED' }, false],
  ['julia', 'virtual-key-list', { virtualKey: 'DISABLED' }, false],
  ['severino', 'create-key', {}, false],
  ['julia', 'documents', { condoDocuments: 'DISABLED' }, false],
] as const) {
  test(`${at} is ${isOpen ? 'open' : 'closed'} to ${who} ${JSON.stringify(params)}`, async ({
    app,
    service,
  }) => {
    // Merged into the seeded settings before the app starts, so that its first load already gets
    // them.
    Object.assign(service.data.condos[0]!.params, params);
    const page = await app.open({ as: `${who}@lotmira.test`, at });
    await expect(page.locator('#splash')).toBeHidden();
    // The `$` makes sure that the address ends with the expected page.
    await expect(page).toHaveURL(new RegExp(`#/${isOpen ? at : 'dashboard'}$`));
  });
}
