/*
 * Fills a store with the apartments and houses of condominiums and with made-up people to live in
 * them. The units come first, because addFamilies takes the finished list, creates people through
 * addPerson and then links them to each unit. A person's number stands in for chance: it picks the
 * names, documents, phone and dates. It also ends up in the e-mail address, so the ranges of
 * numbers that callers use must not overlap.
 */
import { addToUnit, setOwner } from '../people.ts';
import type { Condo, Unit, User } from '../records.ts';
import type { Store } from '../store.ts';
import { ago, birthDate, cpf, mailName, men, phone, pick, surnames, women } from './made-up.ts';
import { addPortrait } from './pictures.ts';

/** Adds a user whose sign-up is complete. The number decides all fields that are not given. */
export function addPerson(store: Store, number: number, fields: Partial<User> = {}): User {
  const firstName = fields.firstName ?? pick(number % 2 ? women : men, number * 3);
  const lastName = fields.lastName ?? pick(surnames, number * 7);
  // The given fields are spread last and win over the generated ones, while the e-mail already
  // contains a given name. The sign-up lies 30 to 929 days back: number 100 gives 30 + 1300 % 900
  // = 430 days.
  return store.add('users', {
    firstName,
    lastName,
    email: `${mailName(`${firstName} ${lastName}`)}.${number}@lotmira.test`,
    phones: [phone(number)],
    ids: [{ type: 'CPF', number: cpf(number), pictures: [] }],
    birthDate: birthDate(number),
    createdAt: ago(30 + ((number * 13) % 900)),
    ...(number % 5 < 3 && { picture: addPortrait(store, number) }),
    ...fields,
  });
}

/** Sixty apartments: three blocks of five floors, with four on each. */
export function addApartments(store: Store, condo: Condo): Unit[] {
  const apartments = ['A', 'B', 'C'].flatMap(block =>
    [1, 2, 3, 4, 5].flatMap(floor => [1, 2, 3, 4].map(door => ({ block, number: `${floor}0${door}` }))),
  );
  // Block A has the indexes 0 to 19, B 20 to 39 and C 40 to 59, so 204C is index 47. The
  // defaulters are the indexes 5, 22, 39 and 56; the first of them is 202A.
  return apartments.map(({ block, number }, index) =>
    store.add('residences', {
      condo: condo._id,
      type: 'APARTMENT',
      identification: number + block,
      number,
      block,
      fraction: 1 / apartments.length,
      defaulter: index % 17 === 5,
      extensionLine: `${index + 201}`,
      params: { residentCanUsePanicEvent: true, residentCanUseVirtualKey: true, residentCanUseQRCode: true },
    }),
  );
}

export function addHouses(store: Store, condo: Condo): Unit[] {
  return Array.from({ length: 14 }, (_, index) =>
    store.add('residences', {
      condo: condo._id,
      type: 'HOUSE',
      identification: `Casa ${index + 1}`,
      number: `${index + 1}`,
      lot: `${index + 1}`,
      block: index < 7 ? 'Nascente' : 'Poente',
      address: index < 7 ? 'Alameda do Sol' : 'Rua da Alvorada',
      zipCode: '13278-000',
    }),
  );
}

/**
 * The 0 leaves a unit without residents.
 */
const householdSizes = [2, 3, 1, 2, 4, 2, 3, 0, 3, 2];

/** Fills the units with families. The first person of each owns the unit, unless it is rented. */
export function addFamilies(store: Store, condo: Condo, units: Unit[], firstNumber: number) {
  let number = firstNumber;
  units.forEach((unit, index) => {
    // The surname depends on the unit's index and not on the running number, so a whole family
    // shares it.
    const lastName = pick(surnames, firstNumber + index * 5);
    const family = Array.from({ length: pick(householdSizes, index) }, () =>
      addPerson(store, number++, { lastName, condos: [condo._id], defaultCondo: condo._id }),
    );
    for (const person of family) addToUnit(unit, person, 'users');
    // Units 4, 13, 22 and so on are rented: their owner is one more person, who takes the next
    // number and is not added to the residents. An empty unit that isn't rented has no family[0],
    // so setOwner receives undefined.
    const isRented = index % 9 === 4;
    const owner = isRented
      ? addPerson(store, number++, { condos: [condo._id], defaultCondo: condo._id })
      : family[0];
    setOwner(store, unit, owner);
  });
}
