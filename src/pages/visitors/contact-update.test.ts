import { expect, test } from 'vitest';
import { CondoContact } from '../../models/contact';
import { contactUpdate, withFirst } from './contact-update';

const listed = new CondoContact({ _id: 'v1', firstName: 'Ana', lastName: 'Lima', phones: ['******54321'] });

test('a member that the list did not load is not sent, though it is empty in the form', () => {
  const { body } = contactUpdate(listed, { lastName: 'Reis', obs: '', ids: [], picture: null });
  expect(body).toStrictEqual({ lastName: 'Reis' });
});

test('members that the form does not show are not sent', () => {
  const stored = new CondoContact({ ...listed, obs: 'Vem de moto', condoVehicles: ['c1'], ids: [] });
  expect(contactUpdate(stored, { firstName: 'Bia' }).body).toStrictEqual({ firstName: 'Bia' });
});

test('what was added can be removed by the next save', () => {
  const { body, saved } = contactUpdate(listed, { obs: 'Vem de moto' });
  expect(body).toMatchObject({ obs: 'Vem de moto' });
  expect([saved._id, saved.fullName, saved.obs]).toEqual(['v1', 'Ana Lima', 'Vem de moto']);
  expect(contactUpdate(saved, { obs: '' }).body).toMatchObject({ obs: '' });
});

test('documents keep their pictures, also those known by identifier only', () => {
  const ids = [{ type: 'RG', number: '****5678X', pictures: ['f1'] }];
  const contact = new CondoContact({ ids });
  expect(contactUpdate(contact, { ids: contact.ids }).body).toStrictEqual({ ids });
});

test.each([
  [['1', '2'], '9', ['9', '2']],
  [['', '1', '2'], '9', ['9', '2']],
  [['1', '2'], '', ['2']],
  [[], '9', ['9']],
])('%j with the first one changed to "%s"', (entries, first, expected) => {
  expect(withFirst(entries, first)).toEqual(expected);
});
