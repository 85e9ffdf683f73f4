import { expect, test } from 'vitest';
import { Changes } from '../../models/changes';
import { CondoContact } from '../../models/contact';
import { isSameEntry, nameToSave, withFirst } from './contact-update';

const card = (type: string, number: string, pictures: string[] = []) => ({ type, number, pictures });

test.each([
  // Nobody else has changed anything. The stored entries are masked, those of the form no longer are.
  [['11912354321'], ['******54321'], ['******54321'], []],
  [[card('CPF', '123.456.789-09')], [card('CPF', '***.***.789-09')], [card('CPF', '******78909')], []],
  // A removed entry stays removed.
  [[], [card('RG', '****5678X')], [card('RG', '****5678X')], []],
  // Others have added a phone, a document of the same number and one with nothing but a photo.
  [['11912354321'], ['******54321'], ['******54321', '******11111'], ['******11111']],
  [
    [card('RG', '12345')],
    [],
    [card('RA', '***45'), card('RG', '', ['f1'])],
    [card('RA', '***45'), card('RG', '', ['f1'])],
  ],
])('%j, which was %j and is stored as %j, is sent with %j', async (changed, before, now, added) => {
  const changes = new Changes();
  const sent = await changes.save({ entries: changed }, { entries: before }, async body =>
    changes.withAdded(body, { entries: now }, isSameEntry),
  );
  expect(sent).toEqual({ entries: [...changed, ...added] });
});

test('only a name that was changed is split', () => {
  const contact = new CondoContact({ firstName: 'Ana Maria', lastName: 'Lima' });
  expect(nameToSave(contact, 'Ana Maria Lima ')).toEqual({});
  expect(nameToSave(contact, 'Ana Lima')).toEqual({ firstName: 'Ana', lastName: 'Lima' });
});

test.each([
  [['1', '2'], '9', ['9', '2']],
  [['', '1', '2'], '9', ['9', '2']],
  [['1', '2'], '', ['2']],
  [[], '9', ['9']],
])('%j with the first one changed to "%s"', (entries, first, expected) => {
  expect(withFirst(entries, first)).toEqual(expected);
});
