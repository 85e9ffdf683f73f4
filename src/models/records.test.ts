/*
 * Puts the record classes through shared checks, then tests rules of single classes. The shared
 * block builds each class in `kinds` from sparse or wrongly typed replies and requires that
 * reading, asking and serializing never throw. The tests after it cover identity, copies, units
 * and their rights, the choice of class for a post, and cleaned or displayed values. The last
 * table fixes the request bodies, compared after a round trip through JSON.
 */
import { describe, expect, it, test } from 'vitest';
import { ChatRoom } from './chat-room';
import { Comment } from './comment';
import { Condo } from './condo';
import { cleanEmails, cleanPhones, CondoContact, Contact, UserContact } from './contact';
import { Dependent } from './dependent';
import { File } from './file';
import { IdDocument } from './id-document';
import { Notification } from './notification';
import {
  AdviceOccurrence,
  GateOccurrence,
  Occurrence,
  OccurrenceBuilder,
  PrivateOccurrence,
  VotingOccurrence,
} from './occurrence';
import { Pet } from './pet';
import { sameId, withChanges } from './read';
import { Reservation } from './reservation';
import { ReservationLocal } from './reservation-local';
import { BusinessResidence, HouseResidence, Residence, ResidenceBuilder, toResidence } from './residence';
import { User } from './user';
import { CondoVehicle, Vehicle } from './vehicle';

/**
 * A class listed here gets the shared checks. Its constructor must work without arguments, because
 * the member names are read from an empty instance.
 */
const kinds = [
  ...[User, Condo, Residence, HouseResidence, BusinessResidence, File, IdDocument, Contact, CondoContact],
  ...[
    UserContact,
    Vehicle,
    CondoVehicle,
    Occurrence,
    GateOccurrence,
    VotingOccurrence,
    Comment,
    Notification,
  ],
  ...[ChatRoom, Reservation, ReservationLocal, Pet, Dependent],
];

// The name comes first in each pair because `%s` prints the first element as the title.
describe.each(kinds.map(kind => [kind.name, kind] as const))('%s', (_, kind) => {
  // Fields are found on an instance, getters and methods on the prototype. A field must therefore
  // be assigned in the constructor, even if to undefined, to be listed.
  const members = [
    ...Object.keys(new kind()),
    ...Object.keys(Object.getOwnPropertyDescriptors(kind.prototype)),
  ];
  // Gives each known member the same value: `full(7)` is { _id: 7, title: 7, ... }. Names of
  // getters and methods are included, so a reply that carries them is tried as well.
  const full = (value: unknown) => Object.fromEntries(members.map(member => [member, value]));

  it.each([
    ['nothing', undefined],
    ['an identifier', 'a1'],
    ['null members', full(null)],
    ['empty members', full('')],
    ['numbers', full(7)],
    ['identifiers', full('a1')],
    ['lists of nothing', full([null, undefined, ''])],
    ['lists of identifiers', full(['a1'])],
    ['empty records', full({})],
    ['records of nothing', full({ _id: null, type: null, residences: null, users: [null] })],
  ])('reads %s, answers every question and writes itself back', (_, sent) => {
    const record = new kind(sent);
    // Only what the class itself declares: inherited getters and methods are run where the parent
    // class is listed.
    const derived = Object.entries(Object.getOwnPropertyDescriptors(kind.prototype));
    for (const [name, { get, value }] of derived) {
      // Optional parameters count in `length`, so `canEdit(user?)` has 1 and is passed over. The
      // constructor is excluded because a class can't be called without `new`.
      const takesNothing = typeof value === 'function' && value.length === 0 && name !== 'constructor';
      // A getter is run directly; for a method `get` is undefined and `takesNothing` decides.
      // `createBackObject` takes no arguments, so it is run here too where the class declares it.
      // The name is the message that tells which member threw.
      if (get ?? takesNothing) expect(() => (get ?? value).call(record), name).not.toThrow();
    }
    // Fails if a record holds a cycle or if its conversion to JSON throws.
    expect(() => JSON.stringify(record)).not.toThrow();
  });
});

// A record and its bare identifier are equal in either position. The last three rows keep records
// without an identifier from being taken for one another.
test.each([
  ['a', 'a', true],
  ['a', { _id: 'a', name: 'x' }, true],
  [{ _id: 'a' }, new User('a'), true],
  ['a', 'b', false],
  ['', '', false],
  [null, undefined, false],
  [{}, {}, false],
])('%j and %j are the same record: %j', (one, other, same) => {
  expect(sameId(one, other)).toBe(same);
});

// `isOpened` works on the copy only if the prototype was carried over, and is true because
// `isVoting` was sent. The label is "" since no type was sent: the class alone doesn't set it.
test('a changed record is a copy with its rules', () => {
  const voting = new VotingOccurrence({ _id: 'o', title: 'Pintura', isVoting: true });
  const renamed = withChanges(voting, { title: 'Fachada' });
  expect([voting.title, renamed.title, renamed.isOpened(), renamed.typeLabel]).toEqual([
    'Pintura',
    'Fachada',
    true,
    '',
  ]);
});

describe('a unit', () => {
  // The second call must return the very same object, so building a unit again neither copies it
  // nor loses its identity.
  it('is built by its type, once', () => {
    const house = ResidenceBuilder.build({ _id: 'r', type: 'HOUSE', lot: '7' });
    expect(house).toBeInstanceOf(HouseResidence);
    expect(ResidenceBuilder.build(house)).toBe(house);
  });

  // Without a known type nothing is wrapped: a bare 'r' remains a string, and a record remains the
  // same object.
  it.each([[null], ['r'], [{ _id: 'r' }], [{ _id: 'r', type: 'OTHER' }]])('%j stays as it came', sent => {
    expect(ResidenceBuilder.build(sent)).toBe(sent);
  });

  // Unlike the builder, `toResidence` gives a usable unit for any type. The reply carries
  // `isOwner: false`, which must not hide the method of that name, or the last call would throw.
  it.each(['OTHER', undefined])('of the type %s keeps its members, and its operations', type => {
    const unit = toResidence({ _id: 'r', type, block: 'B', lot: '7', voter: 'ana', isOwner: false });
    expect(unit).toMatchObject({ block: 'B', lot: '7' });
    expect(unit.isOwner('ana')).toBe(true);
  });

  // The owner and the users are separate: 'ana' votes for the unit but isn't among its users, and
  // 'rui' is the reverse.
  it('knows its people, whole or by identifier', () => {
    const unit = new Residence({ voter: 'ana', users: ['rui', { _id: 'eva' }] });
    expect([unit.isOwner('ana'), unit.isOwner('rui'), unit.isUser('eva'), unit.isUser('ana')]).toEqual([
      true,
      false,
      true,
      false,
    ]);
    // A unit without an owner is not owned by a user without an identifier.
    expect(new Residence({}).isOwner('')).toBe(false);
  });

  // Asking to join gives no right, nor do the gatekeeper's and janitor's roles. An administrator's
  // role counts only in the user's default condominium, here 'c', so administering 'd' doesn't
  // help.
  it.each([
    ['its owner', { _id: 'ana' }, true],
    ['who lives there', { _id: 'rui' }, true],
    ['who asks to', { _id: 'eva' }, false],
    ['an administrator', { condosAdmin: ['c'] }, true],
    ['the síndico', { condosOwner: ['c'] }, true],
    ['an administrator of another condominium', { condos: ['c'], condosAdmin: ['d'] }, false],
    ['gatekeeper and janitor', { condosGatekeeper: ['c'], condosJanitor: ['c'] }, false],
  ])('may be changed by %s: %j, %s', (_, person, may) => {
    // `person` is spread last, so its `_id` replaces 'me' in the first three rows, while the
    // others test a stranger to the unit with a role.
    const unit = new Residence({ voter: 'ana', users: ['rui'], requesters: ['eva'] });
    expect(unit.isWritableBy(new User({ _id: 'me', defaultCondo: { _id: 'c' }, ...person }))).toBe(may);
  });

  // Arguments come as apartment, floor, block, but the name starts with the floor: '3' + '02' +
  // 'A' is "302A". The block is put in capitals.
  it.each([
    ['02', '3', 'a', '302A'],
    ['01', '12', 'Torre 1', '1201TORRE 1'],
  ])('apartment %s on floor %s of block %s is %s', (apartment, floor, block, name) => {
    expect(Residence.createApartmentIdentification(apartment, floor, block)).toBe(name);
  });
});

describe('an occurrence', () => {
  it.each([
    ['GATE', GateOccurrence],
    ['ADVICE', AdviceOccurrence],
    ['PRIVATE', PrivateOccurrence],
  ])('of type %s is built by it', (type, kind) => {
    expect(OccurrenceBuilder.build({ type })).toBeInstanceOf(kind);
  });

  // The last value checks that the type isn't looked up among the inherited members of an object,
  // where "constructor" would be found.
  it.each([[undefined], ['o1'], [{}], [{ type: 'TICKET' }], [{ type: 'constructor' }]])(
    'is none for %j',
    sent => {
      expect(OccurrenceBuilder.build(sent)).toBeNull();
    },
  );
});

// Asterisks survive the cleaning, so a masked number or address isn't damaged by passing through a
// form. Empty entries and an address without "@" are dropped.
test('a contact keeps what a form holds in a clean form', () => {
  expect(cleanPhones(['(11) 98765-4321', '', '(11) *****-4321'])).toEqual(['11987654321', '11*****4321']);
  expect(cleanEmails(['a***@mail.com', 'ana', 'ana@mail.com'])).toEqual(['a***@mail.com', 'ana@mail.com']);
});

// `toBe` compares identity: a copy with equal members would fail.
test('a contact of a user holds that very user', () => {
  const user = new User('u');
  expect(new UserContact({ user }).user).toBe(user);
});

// The trailing space in 'Lima ' must be trimmed before splitting, or the last word would be empty.
// With no last name the separating space remains.
test.each([
  ['Ana', 'de Souza Lima', 'Ana Lima'],
  ['Ana', 'Lima ', 'Ana Lima'],
  ['Ana', '', 'Ana '],
])('%s %s is called %j for short', (firstName, lastName, name) => {
  expect([new Contact({ firstName, lastName }), new User({ firstName, lastName })]).toMatchObject([
    { shortFullName: name },
    { shortFullName: name },
  ]);
});

// A known code shows its label, and other text shows as typed. A vehicle without a type counts as
// a car.
test('a vehicle is called by its labels, or by what somebody typed', () => {
  const known = new Vehicle({ brand: 'ROLLS_ROYCE', color: 'GRENA' });
  const typed = new Vehicle({ brand: 'Gurgel', color: 'Vinho', type: 'MOTORCYCLE' });
  expect([known.typeLabel, known.brandLabel]).toEqual(['Carro', 'ROLLS-ROYCE']);
  expect([typed.typeLabel, typed.brandLabel]).toEqual(['Moto', 'Gurgel']);
});

// The hours must come out as written, 08:00 and 12:00, and not be shifted to the zone of the
// machine that runs the test.
test('a reservation tells the hours that the service wrote, in any time zone', () => {
  const reservation = new Reservation({
    startDate: '2026-12-19T08:00:00.000Z',
    endDate: '2026-12-19T12:00:00.000Z',
  });
  expect(reservation.reservationDate).toBe('19/12/26 - 08:00 até 12:00');
});

// Asterisks mark the CPF as hidden, and the birth date is recognized by its far future year. A
// plain phone and a missing RG are not reported as hidden.
test('a dependent tells which data is hidden', () => {
  const dependent = new Dependent({ cpf: '***.982.247-**', birthDate: '3000-01-01', phone: '11987654321' });
  expect(dependent.isDataMasked).toEqual({ cpf: true, rg: false, phone: false, birthDate: true });
});

/** What each record sends: exactly these members, references as identifiers. */
test.each([
  [
    new IdDocument({ _id: 'd', type: 'CPF', number: '1', pictures: ['f1', { _id: 'f2' }] }),
    { type: 'CPF', number: '1', pictures: ['f1', 'f2'] },
  ],
  [
    new UserContact({
      _id: 'c',
      firstName: 'Ana',
      ids: [{ type: 'RG', number: '2' }],
      user: 'u',
      picture: 'f',
    }),
    {
      firstName: 'Ana',
      lastName: '',
      birthDate: '',
      ids: [{ type: 'RG', number: '2', pictures: [] }],
      emails: [],
      phones: [],
      type: '',
      picture: 'f',
    },
  ],
  [
    new CondoContact({
      type: 'SUPPLIER',
      condo: 'c',
      company: 'Luz',
      condoVehicles: [{ _id: 'v', plate: 'ABC' }],
    }),
    {
      firstName: '',
      lastName: '',
      birthDate: '',
      ids: [],
      emails: [],
      phones: [],
      type: 'SUPPLIER',
      picture: null,
      condoVehicles: ['v'],
      company: 'Luz',
      service: '',
      obs: '',
    },
  ],
  [
    new CondoVehicle({ plate: 'ABC1D23', user: { _id: 'u' }, parkingSpot: '' }),
    {
      plate: 'ABC1D23',
      chassis: '',
      model: '',
      type: 'CAR',
      brand: '',
      color: '',
      pictures: [],
      user: 'u',
    },
  ],
  [
    new CondoVehicle({ residence: { _id: 'r', type: 'HOUSE' }, parkingSpot: '12' }),
    expect.objectContaining({ user: null, residence: 'r', parkingSpot: '12' }),
  ],
  [
    new Comment({
      description: 'Oi',
      condo: 'c',
      likers: ['u1', { _id: 'u2' }],
      createdBy: 'u1',
      visible: false,
    }),
    {
      description: 'Oi',
      condo: 'c',
      pictures: [],
      likers: ['u1', 'u2'],
      visible: false,
      createdBy: 'u1',
      updatedBy: null,
      moderatedBy: null,
    },
  ],
  [
    new GateOccurrence({
      type: 'GATE',
      subType: 'ACCESS',
      condo: 'c',
      title: 'Visita',
      startDate: '2026-01-02T10:00:00.000Z',
      userContacts: [{ _id: 'k', user: 'u' }],
      destUser: { _id: 'u' },
      trackingNumbers: ['BR1'],
    }),
    {
      condo: 'c',
      title: 'Visita',
      description: '',
      type: 'GATE',
      status: 'OPENED',
      params: {},
      closingDetails: '',
      viewers: { users: [], residences: [] },
      comments: [],
      residence: null,
      otherData: null,
      pictures: [],
      destUser: 'u',
      destDependent: null,
      subType: 'ACCESS',
      subTypeAttachments: [],
      shouldCall: true,
      daysAllowed: [],
      startDate: '2026-01-02T10:00:00.000Z',
      endDate: null,
      userContacts: ['k'],
    },
  ],
  [
    new Condo({
      _id: 'c',
      name: 'Aurora',
      pictures: ['f'],
      linear: { enabled: true },
      zkteco: { port: '1' },
    }),
    expect.objectContaining({
      name: 'Aurora',
      pictures: [expect.objectContaining({ _id: 'f' })],
      linear: expect.objectContaining({ enabled: true, residentPasswordFormat: 'ONLY-PASS' }),
    }),
  ],
  [
    // With the units of every condominium, although the user shows only those of one.
    new User({
      _id: 'u',
      firstName: 'Ana',
      condos: ['c1', 'c2'],
      residencesUser: [{ _id: 'r', condo: 'c2' }],
    }).filterResidencesByDefaultCondo(),
    expect.objectContaining({
      firstName: 'Ana',
      condos: [expect.objectContaining({ _id: 'c1' }), expect.objectContaining({ _id: 'c2' })],
      residencesUser: [{ _id: 'r', condo: 'c2' }],
    }),
  ],
  [new File('f'), { _id: 'f', name: '', tags: [], thumbnail: '', url: '', type: '', format: '' }],
])('%o sends itself', (record, body) => {
  // The round trip turns dates into ISO strings and drops undefined members, so the comparison is
  // with what is really sent. Extra members fail the test, except in rows that use
  // `objectContaining`. In the gate row the tracking number must be absent, because the subtype is
  // ACCESS.
  expect(JSON.parse(JSON.stringify(record.createBackObject()))).toEqual(body);
});
