import { expect, test } from 'vitest';
import { NEW_UNIT, newUnitBody } from './new-unit';

const common = { number: '1', block: '', identification: 'Um', extensionLine: '', obs: '' };
const house = { zipCode: '01310-100', address: 'Avenida Paulista', lot: '' };
const business = { company: '', lineOfWork: '', lessee: '', phone1: '', email2: '' };

test.each([
  ['APARTMENT', house, {}],
  ['HOUSE', house, house],
  [
    'BUSINESS',
    {},
    { ...business, phone2: '', email1: '', cnpj: '', contract: { startDate: '', endDate: '', status: '' } },
  ],
  [
    'BUSINESS',
    {
      cnpj: '01.222.333/0001-81',
      phone2: '(11) 98765-4321',
      email1: ' Loja@Exemplo.com',
      contract: { startDate: '2024-05-20', endDate: '' },
    },
    {
      ...business,
      cnpj: '01222333000181',
      phones: ['11987654321'],
      emails: ['loja@exemplo.com'],
      contract: { startDate: new Date(2024, 4, 20).toISOString(), endDate: '', status: '' },
    },
  ],
] as const)('the request for a unit of the type %s with %j', (type, typed, sent) => {
  expect(newUnitBody(type, { ...NEW_UNIT, ...common, ...typed })).toEqual({ ...common, ...sent, type });
});
