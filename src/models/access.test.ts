/*
 * Checks how an access is read from the service's records, from complete to nearly empty, and what
 * it sends back. The cases fix the precedence between fields that compete, such as two dates or
 * two names for the approver.
 */
import { expect, test } from 'vitest';
import { Access } from './access';

const morning = '2025-05-15T11:00:00.000Z';
const evening = '2025-05-15T21:00:00.000Z';

// With both dates the entry wins, for the label as well as the date; with neither, both are empty.
test.each([
  [{ inDate: morning }, 'Entrada', morning],
  [{ outDate: evening }, 'Saída', evening],
  [{ inDate: morning, outDate: evening }, 'Entrada', morning],
  [{}, '', ''],
])('an access with %o reads "%s"', (sent, accessTypeLabel, accessDate) => {
  const access = new Access(sent);
  expect([access.accessTypeLabel, access.accessDate]).toEqual([accessTypeLabel, accessDate]);
});

test('a bare record is a visitor', () => {
  const access = new Access({ _id: 'a1' });
  expect([access.typeLabel, access.approvedByAsString]).toEqual(['Visitante', '']);
});

// Rui is shown only as long as no `condoContact` is sent, and Ana Lima only as long as
// `approvedByName` is empty.
test('the visitor goes before a user, and the name recorded before that of the approver', () => {
  const people = { user: { firstName: 'Rui' }, approvedBy: { firstName: 'Ana', lastName: 'Lima' } };
  expect(new Access(people).contact?.firstName).toBe('Rui');
  expect(new Access(people).approvedByAsString).toBe('Ana Lima');
  const access = new Access({ ...people, condoContact: { firstName: 'Bia' }, approvedByName: 'Dona Ana' });
  expect([access.contact?.firstName, access.approvedByAsString]).toEqual(['Bia', 'Dona Ana']);
});

test('the body names references by their identifiers and leaves out what is not set', () => {
  // These six keys are sent even when they are empty. `source` is "GATE" because `new Access()`
  // gets no record at all.
  const blank = {
    type: 'VISITOR',
    source: 'GATE',
    status: '',
    obs: '',
    approvedBy: null,
    approvedByName: '',
  };
  // The strict comparison also fails on a key whose value is undefined, so unset keys must really
  // be absent.
  expect(new Access().createBackObject()).toStrictEqual(blank);

  // `_id`, `condo`, `startDate` and `createdBy` must not appear in the body. The occurrence is
  // already an identifier and passes through as it is.
  const access = new Access({
    ...{ _id: 'a1', condo: 'c1', startDate: morning, createdBy: 'u2' },
    ...{ source: 'GATE', outDate: evening, local: 'Garagem', approvedBy: { _id: 'u1' } },
    ...{ condoContact: { _id: 'v1' }, residence: { _id: 'r1', identification: '101' }, occurrence: 'o1' },
  });
  expect(access.createBackObject()).toStrictEqual({
    ...blank,
    ...{ outDate: evening, local: 'Garagem', approvedBy: 'u1' },
    ...{ condoContact: 'v1', residence: 'r1', occurrence: 'o1' },
  });
});
