import type { Locator, Page } from '@playwright/test';
import { expect, type MockServer, test } from './app';
import { tapRowAction } from './finance-steps';
import { card, field, takeOption } from './steps';

/*
 * Every form that changes a stored record. Each is saved three times: with nothing changed, with a change whose reply comes
 * too late, and with that change taken back.
 */

interface Form {
  readonly as: string;
  readonly at?: string;
  /** The stored record that the form changes. */
  readonly record: (server: MockServer) => object;
  /** Opens the form from the page. */
  readonly open?: (page: Page) => Promise<unknown>;
  /** A field or a switch of the form. */
  readonly edit: (page: Page) => Locator;
  /** What is typed into the field, if a text doesn't fit. */
  readonly typed?: string;
  /** The form's button, if it is neither "Salvar" nor "Atualizar". */
  readonly button?: string;
  /** In seconds; 10 by default. */
  readonly timeout?: number;
}

const named = (rows: readonly object[], name: string) =>
  rows.find(record => Object.values(record).includes(name))!;

const forms: Record<string, Form> = {
  'a key': {
    as: 'helena',
    at: 'keys',
    record: ({ data }) => named(data.keys, 'Churrasqueira'),
    open: page => takeOption(card(page, 'Churrasqueira'), 'Editar chave'),
    edit: page => page.getByRole('switch', { name: 'Visível para portaria' }),
    timeout: 30,
  },
  'an account': {
    as: 'helena',
    at: 'checking.accounts',
    record: ({ data }) => named(data.checkingAccounts, 'Caixa da portaria'),
    open: page => tapRowAction(page, 'Caixa da portaria', 'Editar'),
    edit: page => field(page, 'Saldo inicial*'),
    typed: '10.000,00',
  },
  'a notice': {
    as: 'helena',
    at: 'advices',
    record: ({ data }) => named(data.occurrences, 'Piscina fechada para tratamento da água'),
    open: page => takeOption(card(page, 'Piscina fechada para tratamento da água'), 'Editar'),
    edit: page => field(page, 'Título'),
  },
};

for (const [name, form] of Object.entries(forms)) {
  test(`the form of ${name} saves what it shows: nothing, a change, and its correction`, async ({
    app,
    page,
    server,
  }) => {
    const { as, at, record, open, edit, typed = 'Engano', button, timeout = 10 } = form;
    const stored = record(server);
    const { updatedAt: _, ...before } = structuredClone(stored) as { updatedAt?: string };
    const writes = () => server.requests.filter(({ method }) => method !== 'GET').length;
    const save = page.getByRole('button', { name: button ?? /^(Salvar|Atualizar)$/, exact: true });

    await app.open({ as: `${as}@lotmira.test`, at });
    await open?.(page);
    await expect(edit(page)).toBeVisible();
    const writesBefore = writes();
    await save.click();
    await expect(save).toHaveCount(0);
    expect(writes()).toBe(writesBefore);

    if (open) await open(page);
    else await page.reload();
    const isSwitch = (await edit(page).getAttribute('role')) === 'switch';
    const original = isSwitch ? '' : await edit(page).inputValue();
    const change = (text: string) => (isSwitch ? edit(page).click() : edit(page).fill(text));
    await change(typed);
    server.fail({ method: 'PUT', path: /./, how: 'late', after: 60_000 });
    await page.clock.install();
    await save.click();
    await expect.poll(() => stored).not.toMatchObject(before);
    await page.clock.fastForward(timeout * 1000);
    const loading = page.locator('ion-loading');
    await expect(loading).toHaveCount(0);
    const alert = page.getByRole('alertdialog');
    if (await alert.count()) await alert.getByRole('button').click();
    await expect(alert).toHaveCount(0);

    await change(original);
    await save.click();
    await expect.poll(() => stored).toMatchObject(before);
  });
}
