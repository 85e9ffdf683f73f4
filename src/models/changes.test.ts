import { expect, test } from 'vitest';
import { Changes, filledMembers } from './changes';

const edited = {
  name: 'Rex',
  breed: 'Pug',
  age: 3,
  isLost: true,
  unit: { _id: 'u1', identification: '502B' },
  files: [{ _id: 'f1', name: 'rex.jpg' }],
  viewers: { users: ['p1'], units: [{ _id: 'u1' }] },
  hours: [{ _id: 'h1', from: '08:00' }],
  ids: [{ type: 'RG', number: '', pictures: [{ _id: 'f1' }] }],
};

test.each([
  [{ name: 'Rex', age: 3, isLost: true, breed: 'Pug' }, {}],
  [
    { name: 'Rox', age: 0, isLost: false, breed: '' },
    { name: 'Rox', age: 0, isLost: false, breed: '' },
  ],
  [{ unit: 'u1', files: ['f1'], viewers: { units: ['u1'] } }, {}],
  [{ unit: null, files: [], viewers: { units: [], users: [] } }, 'all'],
  [{ unit: 'u2', files: ['f1', 'f2'], viewers: { units: ['u1'], users: [] } }, 'all'],
  [{ hours: [{ _id: 'h1', from: '09:00' }] }, 'all'],
  [{ ids: [{ type: 'RG', number: '', pictures: ['f1'] }] }, {}],
  [{ ids: [{ type: 'CPF', number: '', pictures: ['f1'] }] }, 'all'],
  [{ name: undefined, chip: '', owner: null, tags: [] }, {}],
])('of %j, these members have changed: %j', async (body, changed) => {
  const sent = await new Changes().save(body, edited, async changes => changes);
  expect(sent ?? {}).toEqual(changed === 'all' ? body : changed);
});

test('a new record is saved without its empty members, but with those that are false or 0', () => {
  const body = { name: 'Rex', breed: '', unit: null, files: [], isLost: false, age: 0 };
  expect(filledMembers(body)).toEqual({ name: 'Rex', isLost: false, age: 0 });
});

test('without a change nothing is sent, but what a failed try has sent is corrected', async () => {
  const changes = new Changes();
  const sent: object[] = [];
  const save = (body: object) =>
    changes.save(body, edited, async changed => {
      sent.push(changed);
      throw new Error('No reply in time');
    });
  await save({ name: 'Rex', breed: 'Pug', age: 3 });
  for (const name of ['Rox', 'Rex']) await save({ name, breed: 'Pug', age: 3 }).catch(() => undefined);
  expect(sent).toEqual([{ name: 'Rox' }, { name: 'Rex' }]);
});

test('a changed list keeps what others have added, and loses what the user has removed or taken back', async () => {
  const changes = new Changes();
  const before = { files: [{ _id: 'f1' }, { _id: 'f2' }], hours: [{ from: '08:00' }] };
  const save = (files: unknown[], hours: unknown[], stored: { files: unknown[]; hours: unknown[] }) =>
    changes.save({ files, hours }, before, async changed => changes.withAdded(changed, stored));
  const theirs = { _id: 'theirs' };
  await save(['f2', 'wrong'], [{ from: '09:00' }], before);
  const stored = {
    files: ['f2', 'wrong', theirs],
    // The service has given the entry an identifier.
    hours: [{ _id: 'h1', from: '09:00' }],
  };
  expect(await save(['f2', 'mine'], [{ from: '10:00' }], stored)).toEqual({
    files: ['f2', 'mine', theirs],
    hours: [{ from: '10:00' }],
  });
});
