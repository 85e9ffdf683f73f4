/*
 * Builds users from small replies and checks what follows from the condominium on show: roles,
 * units, labels and sign-up steps. The real `User`, `Condo` and `IdDocument` run together, with
 * nothing mocked. A change yields another `User`, through `withChanges` or a method built on it,
 * so a test can compare the users before and after.
 */
import { describe, expect, it, test } from 'vitest';
import { Condo } from './condo';
import { IdDocument } from './id-document';
import { withChanges } from './read';
import { User } from './user';

/**
 * A record, since `chooseCondo` takes a named default only if it passes `isReply`; the role lists
 * may hold bare identifiers.
 */
const condo = (_id: string) => ({ _id, name: `Condomínio ${_id}` });
const unitsOf = (user: User) => user.getResidences().map(unit => unit.identification);
/**
 * The upper-case identification tells names from identifiers in the expectations: unit "a" is
 * shown as "A".
 */
const unit = (_id: string, condo: string) => ({ _id, condo, identification: _id.toUpperCase() });
/**
 * Just enough to pass step one, which only counts the documents, so an empty one will do. It has
 * no condominium.
 */
const registered = { firstName: 'Ana', lastName: 'Lima', birthDate: '1990-01-02', ids: [{}], phones: ['11'] };

describe('the condominium on show', () => {
  it.each([
    [
      'the one the service names',
      { condosOwner: ['c1'], condos: ['c2'], defaultCondo: condo('c2') },
      'c2',
      ['USER'],
    ],
    ['the first, when none is named', { condosOwner: ['c1'], condos: ['c1', 'c2'] }, 'c1', ['OWNER', 'USER']],
    [
      'the first, when the named one is left',
      { condosAdmin: ['c1'], defaultCondo: condo('c9') },
      'c1',
      ['ADMIN'],
    ],
    [
      'the one that has approved the user, when the service names one that the user waits for',
      { condosRequester: ['c1'], condosJanitor: ['c2'], defaultCondo: condo('c1') },
      'c2',
      ['JANITOR'],
    ],
    ['one that the user waits for', { condosRequester: [condo('c3')] }, 'c3', ['REQUESTER']],
    ['any, for the platform', { isSystemAdmin: true, defaultCondo: condo('c9') }, 'c9', []],
    ['none', { role: ['USER'] }, undefined, ['USER']],
  ])('is %s', (_, sent, id, role) => {
    const user = new User(sent);
    // Roles come in the order of `CONDOS_BY_ROLE`, not of the reply. Without a condominium, the
    // `role` that was sent is returned instead.
    expect([user.defaultCondo?._id, user.role]).toEqual([id, role]);
  });

  it('decides about roles and units whenever it changes', () => {
    const user = new User({
      condos: [condo('c1'), condo('c2')],
      condosOwner: [condo('c2')],
      residencesUser: [unit('a', 'c1'), unit('b', 'c2')],
      residencesVoter: [unit('b', 'c2'), unit('d', 'c2')],
      residencesRequester: [unit('e', 'c1')],
      defaultCondo: condo('c1'),
      defaultResidence: unit('a', 'c1'),
    }).filterResidencesByDefaultCondo();
    const onShow = (user: User) => [
      user.isOwner(),
      user.getUserRoleLabel(),
      unitsOf(user),
      user.residencesRequester.length,
      user.defaultResidence?._id,
    ];
    // Only the condominium changes. The units of both stay in `sentUnits`, which is why going back
    // can show "A" again.
    const there = withChanges(user, { defaultCondo: new Condo('c2') });
    const back = withChanges(there, { defaultCondo: new Condo('c1') });

    expect(onShow(user)).toEqual([false, 'Condômino', ['A'], 1, 'a']);
    // Unit "b" is both lived in and owned but is listed once. The default unit is the last match
    // among a, b, b, d and the sent a: in c2 that is d, in c1 the sent a.
    expect(onShow(there)).toEqual([true, 'Síndico, Condômino', ['B', 'D'], 0, 'd']);
    expect(onShow(back)).toEqual(onShow(user));
    expect(onShow(new User(there))).toEqual(onShow(there));
  });

  it('hides no unit of other people', () => {
    // Without `filterResidencesByDefaultCondo` the lists stay whole. Filtering would drop both
    // units here: one names no condominium, the other is in c2.
    const neighbour = new User({
      condos: ['c1'],
      residencesUser: [{ _id: 'a', identification: 'A' }, unit('b', 'c2')],
    });
    expect(unitsOf(neighbour)).toEqual(['A', 'B']);
  });

  it('takes new units without losing those elsewhere', () => {
    const user = new User({
      condos: ['c1', 'c2'],
      residencesUser: [unit('a', 'c1'), unit('b', 'c2')],
      residencesRequester: [unit('e', 'c1')],
    }).filterResidencesByDefaultCondo();
    // The default is c1, the first approved, so a and e are replaced by d while b stays stored,
    // hidden until c2 is on show.
    const moved = user.withResidences({
      residencesUser: [],
      residencesVoter: [unit('d', 'c1')],
      residencesRequester: [],
    });
    expect(unitsOf(moved)).toEqual(['D']);
    expect(unitsOf(withChanges(moved, { defaultCondo: new Condo('c2') }))).toEqual(['B']);
  });
});

test('the platform administrator owns and enters every condominium', () => {
  // No condominium is on show, so `role` is empty and ownership rests on the flag alone.
  // `isAdminOnCondo` doesn't consult that flag.
  const user = new User({ isSystemAdmin: true });
  expect([
    user.isOwner(),
    user.isOwnerOnCondo('c'),
    user.isApprovedOnCondo('c'),
    user.isAdminOnCondo('c'),
  ]).toEqual([true, true, true, false]);
});

test.each([
  ['nothing', {}, [true, false, false]],
  ['no document', { ...registered, ids: [], condos: ['c'] }, [true, false, false]],
  ['no condominium', registered, [false, true, false]],
  ['a request', { ...registered, condosRequester: ['c'] }, [false, false, true]],
])('sign-up with %s', (_, sent, steps) => {
  const user = new User(sent);
  expect([user.isOnSignUpStepOne(), user.isOnSignUpStepTwo(), user.isFullyRegistered()]).toEqual(steps);
  // A request ends sign-up but is no approval, so only the row with `condos` has an approved
  // condominium.
  expect(user.hasApprovedCondo()).toBe('condos' in sent);
});

test('roles are named in the words of the condominium', () => {
  const customLabels = {
    owner: { singular: 'gestor', plural: 'gestores' },
    resident: { singular: '', plural: '' },
  };
  const own = new Condo({ _id: 'c1', customLabels });
  const user = new User({ condosOwner: ['c1'], condos: ['c1'], condosRequester: ['c2'], defaultCondo: own });
  // The empty singular for residents falls back to the standard word.
  expect(user.getUserRoleLabel()).toBe('Gestor, Condômino');
  expect(user.getUserRoleLabel(new Condo('c2'))).toBe('Solicitante de acesso');
  expect(withChanges(user, { isSystemAdmin: true }).getUserRoleLabel()).toBe(
    'Administrador Lotmira, Gestor, Condômino',
  );
});

test('documents are found and replaced by their type', () => {
  const user = new User({
    ids: [
      { type: 'RG', number: '1' },
      { type: 'CPF', number: '***98224***' },
    ],
  });
  expect([user.cpf?.number, user.passport]).toEqual(['***98224***', undefined]);
  const edited = user
    .withDocument(new IdDocument({ type: 'CPF', number: '529.982.247-25' }))
    .withDocument(new IdDocument({ type: 'RA', number: '7' }));
  // The CPF keeps its place because it is replaced by index; the RA, a type not yet present, goes
  // to the end.
  expect(edited.ids.map(({ type }) => type)).toEqual(['RG', 'CPF', 'RA']);
  expect(edited.cpf?.number).toBe('529.982.247-25');
});
