/*
 * Checks the row lines and the page facts of the same unit side by side, with one table entry per
 * kind of unit. Each entry holds the raw data, the expected lines, and the expected facts joined
 * into one string.
 */
import { expect, test } from 'vitest';
import { toResidence } from '../../models/residence';
import { unitFacts, unitLines } from './unit-facts';

const NO_EXTENSION_LINE = 'Ramal: Não cadastrado';

// The entries leave some values out on purpose of showing the fallbacks: a house without a number
// keeps a blank after "Número:" in its row and has an empty "Endereço:" on its page.
test.each([
  [
    { type: 'APARTMENT', block: 'A', extensionLine: '201' },
    ['Bloco: A | Número: Não cadastrado', 'Ramal: 201'],
    'Número: Não informado; Bloco: A',
  ],
  [
    { type: 'HOUSE', zipCode: '13278000', address: 'Rua do Sol', lot: '7' },
    ['CEP: 13278-000 | Quadra: Não cadastrado | Lote: 7', 'Rua: Rua do Sol | Número: ', NO_EXTENSION_LINE],
    'CEP: 13278-000; Endereço: ; Quadra: Não informado; Lote: 7',
  ],
  [
    {
      type: 'BUSINESS',
      number: '1',
      block: 'B',
      cnpj: '11222333000181',
      phones: ['1932145500', '11987654321'],
    },
    [
      'CNPJ: 11.222.333/0001-81 | Empresa: Não cadastrado',
      'Telefones: (19) 3214-5500, (11) 98765-4321',
      NO_EXTENSION_LINE,
    ],
    'Número: 1; Bloco: B; Empresa: Não informado; CNPJ: 11.222.333/0001-81; ' +
      'Telefones: (19) 3214-5500\n(11) 98765-4321; Emails: Não cadastrado',
  ],
  [{ type: 'OTHER', number: '1' }, [NO_EXTENSION_LINE], ''],
])('%j is described in its row and on its page', (sent, lines, facts) => {
  expect(unitLines(toResidence(sent))).toEqual(lines);
  expect(
    unitFacts(toResidence(sent))
      .map(fact => fact.join(' '))
      .join('; '),
  ).toBe(facts);
});
