import { expect, test } from 'vitest';
import { CondoContact } from '../../models/contact';
import { IdDocument } from '../../models/id-document';
import { recordChanges, recordOf, unmaskCards, type VisitorRecord } from './visitor-record';

const contact = new CondoContact({
  phones: ['******87777', '*****40077'],
  ids: ['CPF', 'RG', 'PASSPORT'].map((type, index) => ({ type, number: `***${index}` })),
});
const record = recordOf(contact);
const [cpf, rg, passport] = record.ids;
const added = { type: 'RA' as const, number: '', pictures: [], originalIndex: -1 };
const changesOf = (typed: Partial<VisitorRecord>) => recordChanges(contact, { ...record, ...typed });

test('unmasking brings no removed card back and overwrites nothing typed meanwhile', () => {
  const real = [
    { type: 'CPF', number: '1110' },
    { type: 'RG', number: '2221' },
    { type: 'PASSPORT', number: '3332' },
  ].map(document => new IdDocument(document));
  const cards = unmaskCards([rg, { ...passport, number: 'FZ1' }, added], contact.ids, real);
  expect(cards.map(({ type, number }) => `${type} ${number}`)).toEqual(['RG 2221', 'PASSPORT FZ1', 'RA ']);
  expect(contact.ids[1].number).toBe('***1');
});

test('an unmasked number goes only into a card of the same type, wherever the document stands by now', () => {
  const real = [
    { type: 'PASSPORT', number: 'FZ1' },
    { type: 'CPF', number: '1110' },
  ].map(document => new IdDocument(document));
  const cards = unmaskCards([cpf, rg], contact.ids, real);
  expect(cards.map(({ type, number }) => `${type} ${number}`)).toEqual(['CPF 1110', 'RG ***1']);
});

test('a card without type or number is left out, and a half-masked or emptied number goes back as it came', () => {
  const cards = [
    { ...cpf, number: '***09' },
    { ...rg, type: '' as const },
    { ...passport, number: '' },
    added,
  ];
  expect(changesOf({ ids: cards }).ids?.map(({ number }) => number)).toEqual(['***0', '***2']);
});

test('a stored document without a number keeps its pictures, also when its type is changed', () => {
  const scanned = new CondoContact({ ids: [{ type: 'RG', pictures: ['f1'] }] });
  const draft = recordOf(scanned);
  expect(recordChanges(scanned, draft).ids).toEqual(scanned.ids);
  const ids = [{ ...draft.ids[0], type: 'DRIVER_LICENCE' as const }];
  expect(recordChanges(scanned, { ...draft, ids }).ids).toMatchObject([
    { type: 'DRIVER_LICENCE', pictures: scanned.ids[0].pictures },
  ]);
});

test.each([
  [record.phone, ['******87777', '*****40077']],
  ['******8-7770', ['******87777', '*****40077']],
  ['(11) 91111-2222', ['11911112222', '*****40077']],
  ['', ['******87777', '*****40077']],
])('with "%s" in the field the phones are %j', (phone, phones) => {
  expect(changesOf({ phone }).phones).toEqual(phones);
});
