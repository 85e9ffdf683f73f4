/*
 * Sends query strings through the same steps as a request, from `readQuery` to `queryRecords`, but
 * on a small store and without a server. The records are added once, when the module loads, and
 * all tests share them, so a test must not change them. The order of adding matters, because
 * results without `$sort` are expected in that order. The tests cover conditions, sorting, pages,
 * populated references and refused queries.
 */
import { expect, test } from 'vitest';
import { readQuery } from './query.ts';
import type { Collection } from './collections.ts';
import { queryRecords, type Reader } from './reply.ts';
import { createStore } from './store.ts';

const store = createStore();
const reader: Reader = { store, me: undefined, origin: 'http://here' };

store.add('files', { _id: 'f1', name: 'ana.svg', url: '/media/f1.svg' });
store.add('condos', { _id: 'c1', name: 'Acácias' });
store.add('residences', { _id: 'u1', condo: 'c1', identification: '101A', requesters: ['ana'] });
store.add('residences', { _id: 'u2', condo: 'c1', identification: '102A' });
store.add('users', {
  _id: 'ana',
  firstName: 'Ana',
  lastName: 'Zica',
  picture: 'f1',
  residencesUser: ['u1', 'u2'],
  condosRequester: ['c1'],
});
store.add('users', {
  _id: 'bia',
  firstName: 'Bia',
  lastName: 'Alves',
  residencesVoter: ['u2'],
  ids: [{ type: 'CPF', number: '529.982.247-25', pictures: [] }],
});
// The accent tests sorting and patterns: "Álan" must come before "Bia", though "Á" has a higher
// character code than "B".
store.add('users', {
  _id: 'alan',
  firstName: 'Álan',
  lastName: 'Alves',
  residenceRequester: { condo: 'c1', residence: 'u1' },
});
/**
 * `fields` comes last and can replace the defaults. What an occurrence leaves out, such as
 * `residence` or `deleted`, serves the tests for missing values.
 */
const occurrence = (_id: string, day: number, fields: object) =>
  store.add('occurrences', {
    _id,
    condo: 'c1',
    createdBy: 'ana',
    createdAt: `2026-05-0${day}T12:00:00.000Z`,
    ...fields,
  });
occurrence('o1', 1, { title: 'Ata (2024) & contas', type: 'ADVICE', price: 9, paid: true });
occurrence('o2', 2, { title: 'Piscina', type: 'PRIVATE', price: 10, residence: 'u1', status: 'CLOSED' });
occurrence('o3', 3, {
  title: 'Elevador',
  type: 'PRIVATE',
  price: 100,
  viewers: { users: ['bia'], residences: ['u1', 'u2'] },
});
// Has the same day as o3, so that sorting by `createdAt` meets a tie.
occurrence('o4', 3, { title: 'Elevador', type: 'GATE', deleted: true });

const ask = (collection: Collection, search: string) =>
  queryRecords(reader, collection, store.data[collection], readQuery(search));

// Each row has a collection, a query and the expected identifiers in order. A missing field counts
// as null or false, so `residence=null` finds o1, o3 and o4. Dates compare as instants:
// 09:00-03:00 is 12:00Z, which makes both bounds equal to o2's time. A descending first field also
// reverses ties, hence o4 before o3. With a limit of 2, page 1 starts at 2 and gives o2 o1, while
// page 0 with a push of 1 starts at 1 and gives o3 o2.
test.each([
  // Equality, also with references, lists of them, flags and nothing.
  ['occurrences', 'type=PRIVATE', 'o2 o3'],
  ['occurrences', 'viewers.residences=u2', 'o3'],
  ['users', 'condosRequester=c1', 'ana'],
  ['users', 'condosRequester[$ne]=c1', 'bia alan'],
  ['users', 'residenceRequester.condo=c1', 'alan'],
  ['occurrences', 'residence=null', 'o1 o3 o4'],
  ['occurrences', 'residence[$ne]=null', 'o2'],
  ['occurrences', 'paid=true', 'o1'],
  ['occurrences', 'deleted=false', 'o1 o2 o3'],
  ['occurrences', 'price=10', 'o2'],
  // Operators.
  ['occurrences', 'status[$in][0]=CLOSED&status[$in][1]=CANCELED', 'o2'],
  ['occurrences', 'price[$gte]=10&price[$lt]=100', 'o2'],
  ['occurrences', 'createdAt[$gte]=2026-05-02T09:00:00-03:00&createdAt[$lte]=2026-05-02T12:00:00.000Z', 'o2'],
  ['residences', 'requesters.0[$exists]=true', 'u1'],
  ['residences', 'requesters.0[$exists]=false', 'u2'],
  ['users', 'ids[$elemMatch][number][$regex]=982&ids[$elemMatch][type]=CPF', 'bia'],
  ['users', 'ids[$elemMatch][number][$regex]=982&ids[$elemMatch][type]=RG', ''],
  ['users', 'firstName[$regex]=^[a,á]&firstName[$options]=i', 'ana alan'],
  ['occurrences', `title[$regex]=${encodeURIComponent('Ata \\(2024\\) & c')}`, 'o1'],
  // Lists of conditions may start above 0.
  [
    'occurrences',
    '$and[2][$or][1][title]=Piscina&$and[2][$or][4][title]=Elevador&$and[3][type]=PRIVATE',
    'o2 o3',
  ],
  ['occurrences', '$or[0][residence]=u1&$or[1][viewers.residences]=u1', 'o2 o3'],
  // Order and pages.
  ['occurrences', '$sort=-createdAt', 'o4 o3 o2 o1'],
  ['users', '$sort=lastName firstName', 'alan bia ana'],
  ['users', '$sort=lastName -firstName', 'bia alan ana'],
  ['occurrences', '$sort=-createdAt&$limit=2&$page=1', 'o2 o1'],
  ['occurrences', '$sort=-createdAt&$limit=2&$page=0&$push=1', 'o3 o2'],
  ['occurrences', '$limit=2&$page=9', ''],
] as const)('%s?%s finds %j', (collection, search, found) => {
  const { records } = ask(collection, search);
  // No match gives an empty text, as the rows with '' expect.
  expect(records.map(record => (record as { _id: string })._id).join(' ')).toBe(found);
});

test('the total counts all matches, and $count asks for it alone', () => {
  expect(ask('occurrences', '$limit=1')).toMatchObject({ total: 4, records: [{ _id: 'o1' }] });
  // With `$count`, the list holds the number itself in place of the records.
  expect(ask('occurrences', 'type=PRIVATE&$count=true')).toEqual({ total: 2, records: [2] });
});

test('populates references with the selected fields', () => {
  const search = [
    '$select=title createdBy viewers.residences',
    '$populate[0][path]=createdBy',
    '$populate[0][select]=firstName picture',
    '$populate[0][populate][path]=picture',
    '$populate[0][populate][select]=url',
    '$populate[1][path]=viewers.residences',
    '$populate[1][select]=identification',
    '$populate[2]=_comments',
    '_id=o3',
  ].join('&');
  // `_id` is sent at each level although no `$select` names it. `_comments` isn't expected in the
  // reply; `toEqual` would overlook it if it were present but undefined.
  expect(ask('occurrences', search).records).toEqual([
    {
      _id: 'o3',
      title: 'Elevador',
      createdBy: { _id: 'ana', firstName: 'Ana', picture: { _id: 'f1', url: 'http://here/media/f1.svg' } },
      viewers: {
        residences: [
          { _id: 'u1', identification: '101A' },
          { _id: 'u2', identification: '102A' },
        ],
      },
    },
  ]);
});

test.each([
  [
    'a reference inside a record',
    'alan',
    '$populate[0][path]=residenceRequester&$populate[0][populate][path]=residence&$populate[0][populate][select]=identification&$select=residenceRequester',
    { residenceRequester: { condo: 'c1', residence: { _id: 'u1', identification: '101A' } } },
  ],
  [
    'a flat populate',
    'ana',
    '$populate=picture&$select=picture',
    { picture: { _id: 'f1', name: 'ana.svg' } },
  ],
  [
    'only references that match',
    'ana',
    '$populate[0][path]=residencesUser&$populate[0][match][identification]=102A&$select=residencesUser',
    { residencesUser: [{ _id: 'u2' }] },
  ],
])('populates %s', (_, _id, search, shown) => {
  // `toMatchObject` ignores further fields but compares the length of lists, so the reference that
  // fails `match` has to be dropped, not left as null or as a bare identifier.
  expect(ask('users', `_id=${_id}&${search}`).records).toMatchObject([shown]);
});

// The limits behind some rows: a pattern may have 2000 characters, so 3000 are too many. The
// option "g" would make a reused pattern remember its last position and skip matches. The last
// name splits into 31 parts, and 20 are allowed.
test.each([
  ['an unreadable pattern', 'title[$regex]=('],
  ['an endless pattern', `title[$regex]=${'a'.repeat(3000)}`],
  ['pattern options that keep a state', 'title[$regex]=a&title[$options]=g'],
  ['unknown operators', 'title[$where]=1'],
  ['unknown operators at the top', '$where=1'],
  ['a record for a value', 'title[$in][0][a]=1'],
  ['a member for an operator', 'title[a]=1'],
  ['a negative limit', '$limit=-1'],
  ['a condition without a field', '$and=1'],
  ['a query without end', `${'a[b]'.repeat(30)}=1`],
])('refuses %s', (_, search) => {
  // The call is wrapped in a function so that `toThrow` can catch the error. It looks for the text
  // within the message, which starts with the code.
  expect(() => ask('occurrences', search)).toThrow('BAD_REQUEST');
});

test('fields may have the names of built-in members', () => {
  // `readQuery` collects names in objects without a prototype, so `__proto__` is an ordinary key
  // there. Records are searched for their own members alone, so the inherited `constructor`
  // doesn't count and nothing matches.
  expect(ask('occurrences', '__proto__=x&constructor=y').records).toEqual([]);
});
