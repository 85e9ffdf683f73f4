import { expect, test } from 'vitest';
import { changedMembers } from './changes';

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
])('of %j, these members have changed: %j', (body, changed) => {
  expect(changedMembers(body, edited)).toEqual(changed === 'all' ? body : changed);
});

test('a new record is saved without its empty members, but with those that are false or 0', () => {
  const body = { name: 'Rex', breed: '', unit: null, files: [], isLost: false, age: 0 };
  expect(changedMembers(body)).toEqual({ name: 'Rex', isLost: false, age: 0 });
});

test('a changed list keeps what others have added to it, and loses what the user has removed', () => {
  const before = { files: [{ _id: 'f1' }, { _id: 'f2' }], units: ['u1'] };
  const stored = { files: [{ _id: 'f1' }, { _id: 'f2' }, { _id: 'theirs' }], units: ['u1', 'u2'] };
  expect(changedMembers({ files: ['f2', 'mine'], units: ['u1'] }, before, stored)).toEqual({
    files: ['f2', 'mine', { _id: 'theirs' }],
  });
});
