import type { Locator, Page } from '@playwright/test';
import { expect, type Service, test } from './app';
import { changes, field, readAlert, tap, unitNamed } from './steps';

// Marcos lives in 502B, with his mother Otília. Rogério administers, Severino keeps the gate.

const row = (on: Page | Locator, text: string) => on.locator('item-row').filter({ hasText: text });
const openForm = (page: Page) => page.locator('household-form');

async function select(page: Page, label: string, option: string) {
  await page.locator('select-field').filter({ hasText: label }).click();
  await page.getByRole('radio', { name: option, exact: true }).click();
  await tap(page, 'Ok');
}

async function pickUnit(page: Page, name: string) {
  await field(page, 'Residência:').click();
  await page.locator('residence-picker-modal').getByText(name).click();
  await tap(page, 'Selecionar');
}

const motorcycle = ({ data }: Service) => data.vehicles.find(({ plate }) => plate === 'FZR4E21')!;

test('an administrator registers a vehicle of a brand that the app does not know', async ({
  app,
  service,
}) => {
  const { _id: residence } = unitNamed(service, '101A');
  const page = await app.open({ as: 'rogerio@lotmira.test', at: 'vehicles' });
  await tap(page, 'Adicionar veículo');
  const form = openForm(page);
  await tap(form, 'Adicionar');
  await expect(page.getByText('Preencha os campos obrigatórios.')).toBeVisible();
  for (const problem of ['Marca é', 'Placa é', 'Chassi é', 'Modelo é', 'Residência é']) {
    await expect(form.getByText(`* ${problem} obrigat`)).toBeVisible();
  }

  await select(page, 'Marca', 'HONDA');
  await select(page, 'Tipo', 'Bicicleta');
  await expect(form.getByText('* Marca é obrigatória')).toBeVisible();
  await expect(form.getByText('* Placa é obrigatório')).toBeHidden();
  await select(page, 'Tipo', 'Carro');
  await select(page, 'Marca', '+ OUTRA MARCA');
  await field(page, 'Digite a marca...').fill(' Tesla ');
  await tap(page, 'Salvar');
  await select(page, 'Cor:', '+ OUTRA COR');
  await tap(page.getByRole('alertdialog', { name: 'Inserir cor diferente' }), 'Cancelar');
  await field(form, 'Placa:').pressSequentially('tes1a23x');
  await expect(field(form, 'Placa:')).toHaveValue('TES1A23');
  await field(form, 'Modelo:').fill('Model y');
  await field(form, 'Vaga de garagem:').fill('g7');
  await pickUnit(page, '101A');

  service.fail({ method: 'POST', path: /vehicles$/, how: 'refuse' });
  await tap(form, 'Adicionar');
  await expect(page.getByText('Não foi possível cadastrar o veículo, tente novamente')).toBeVisible();
  await tap(form, 'Adicionar');
  await expect(page.getByText('Veículo cadastrado com sucesso.')).toBeVisible();
  await expect(page.locator('item-row').first()).toHaveText(/TES1A23 - Model y\s*Tesla\s*101A\s*G7/);
  const body = {
    type: 'CAR',
    brand: 'Tesla',
    model: 'Model y',
    plate: 'TES1A23',
    chassis: '',
    parkingSpot: 'G7',
    residence,
  };
  expect(changes(service)).toEqual(Array(2).fill(['POST', `residences/${residence}/vehicles`, body]));

  await tap(page, 'Adicionar veículo');
  await select(page, 'Tipo', 'Caminhão');
  await select(page, 'Marca', 'Tesla');
});

test('what is cleared in a vehicle is taken back, and a refused removal keeps it', async ({
  app,
  service,
}) => {
  const { voter: user, documents: pictures } = unitNamed(service, '502B');
  const vehicle = Object.assign(motorcycle(service), { user, pictures: [...pictures], color: 'Furta-cor' });
  const page = await app.open({ as: 'rogerio@lotmira.test', at: 'vehicles' });
  await page.getByRole('searchbox', { name: 'Veículo' }).fill('fzr4');
  await expect(page.locator('item-row')).toHaveCount(1);
  await expect(row(page, 'FZR4E21')).toContainText('Condômino: Marcos Andrade');
  await row(page, 'FZR4E21').click();
  await tap(page, 'Editar veículo');
  const form = openForm(page);
  await tap(form, 'Limpar Condômino');
  await form.getByRole('button', { name: /^Remover/ }).click();
  await tap(form, 'Atualizar');
  await expect(page.getByText('Veículo atualizado com sucesso.')).toBeVisible();
  await expect(row(page, 'FZR4E21')).not.toContainText('Marcos');
  expect(vehicle).toMatchObject({ user: null, pictures: [], color: 'Furta-cor', brand: 'HONDA' });

  const remove = async () => {
    await row(page, 'FZR4E21').click();
    await tap(page, 'Remover veículo');
    expect(await readAlert(page, 'Sim')).toContain('Deseja remover este veículo?');
  };
  service.fail({ method: 'DELETE', path: /vehicles/, how: 'refuse' });
  await remove();
  expect(await readAlert(page)).toContain('Não foi possível remover este veículo');
  await remove();
  await expect(page.getByText('Veículo removido com sucesso')).toBeVisible();
  await expect(page.getByText('Nenhum veículo encontrado.')).toBeVisible();
});
