/*
 * Checks how a contact's personal data gets into the short form and back into what is saved. Most
 * cases build a contact from the same data, apply the changes of a draft and compare the resulting
 * body; the others look at the formatting and at the splitting of names.
 */
import { expect, test } from 'vitest';
import { CondoContact } from '../../models/contact';
import { withChanges } from '../../models/read';
import { splitName } from '../../util/words';
import { formatPersonalData, NO_PERSONAL_DATA, personalChanges, personalDataOf } from './personal-data';

/**
 * The RG stands second, behind a passport that the form doesn't show, so a number written by
 * position instead of by type would fail the tests.
 */
const known = {
  phones: ['19988887777', '1932140077'],
  emails: ['a@lotmira.test', 'b@lotmira.test'],
  birthDate: '1980-02-03',
  ids: [
    { type: 'PASSPORT', number: 'FZ123456', pictures: [] },
    { type: 'RG', number: '23.456.789-X', pictures: ['f1'] },
  ],
};
const draft = { ...NO_PERSONAL_DATA, name: 'Ana Lima', type: 'VISITOR', picture: null } as const;
/**
 * Passes no loaded values, so they count as empty and any text in a personal field is a change.
 */
const bodyOf = (contact: CondoContact, typed: object) =>
  withChanges(contact, personalChanges(contact, { ...draft, ...typed })).createBackObject();

test('an RG keeps its letter', () => {
  expect(formatPersonalData(personalDataOf(new CondoContact(known)))).toEqual({
    ...{ phone: '(19) 98888-7777', email: 'a@lotmira.test' },
    ...{ cpf: '', rg: '23456789X', birthDate: '1980-02-03' },
  });
});

test('empty fields take nothing from a visitor', () => {
  expect(bodyOf(new CondoContact({ _id: 'v1', ...known }), {})).toMatchObject(known);
});

// The form shows "(19) 98888-7777", which equals the loaded text, so the contact keeps its
// "19988887777" unformatted.
test('a field that still holds the loaded value leaves the contact as it is', () => {
  const contact = new CondoContact({ _id: 'v1', ...known });
  const loaded = formatPersonalData(personalDataOf(contact));
  const { ids, phones, emails, birthDate } = contact;
  const unchanged = { ids, phones, emails, birthDate };
  expect(personalChanges(contact, { ...draft, ...loaded }, loaded)).toMatchObject(unchanged);
});

// The RG keeps its place and its picture because only the number is exchanged. There is no CPF
// yet, so one is appended.
test('what is typed replaces the one entry that the form shows', () => {
  const typed = { phone: '(11) 91111-2222', rg: '99887766', cpf: '123.456.789-09' };
  expect(bodyOf(new CondoContact({ _id: 'v1', ...known }), typed)).toMatchObject({
    phones: ['(11) 91111-2222', '1932140077'],
    ids: [
      known.ids[0],
      { type: 'RG', number: '99887766', pictures: ['f1'] },
      { type: 'CPF', number: typed.cpf },
    ],
  });
});

// The missing _id marks the contact as new, which drops the second phone and e-mail.
test('somebody from the address book brings one phone and one e-mail', () => {
  expect(bodyOf(new CondoContact(known), {})).toMatchObject({
    phones: ['19988887777'],
    emails: ['a@lotmira.test'],
  });
});

// The second row has blanks at both ends and two in the middle, yet "de Souza" stays whole.
test.each([
  ['Ana', 'Ana', ''],
  [' Ana  de Souza ', 'Ana', 'de Souza'],
])('"%s" is split at its first blank', (name, firstName, lastName) => {
  expect(splitName(name)).toEqual({ firstName, lastName });
});
