/*
 * Gives the occupied units of a demo condominium their vehicles, dependents, pets and emergency
 * contacts, and adds 18 contacts for the gate. What a unit gets follows from its position in the
 * list through remainders, so the same list gives the same households. Other seed code relies on
 * the contacts: finance finds them by service, and the gate posts take the first two in the store,
 * so they have to be added before those.
 */
import type { Condo, Unit, User } from '../records.ts';
import type { Store } from '../store.ts';
import { ago, birthDate, cpf, men, phone, pick, surnames, women } from './made-up.ts';
import { addPortrait } from './pictures.ts';

const cars = [
  ['CHEVROLET', 'Onix'],
  ['HYUNDAI', 'HB20'],
  ['FIAT', 'Argo'],
  ['VOLKSWAGEN', 'T-Cross'],
  ['TOYOTA', 'Corolla'],
  ['JEEP', 'Renegade'],
  ['HONDA', 'Civic'],
] as const;
const colors = ['PRATA', 'BRANCO', 'PRETO', 'CINZA', 'VERMELHO', 'AZUL'];

const pets = [
  ['Pipoca', 'DOG', 'Vira-lata', 'SMALL', 'FEMALE'],
  ['Thor', 'DOG', 'Golden Retriever', 'BIG', 'MALE'],
  ['Mingau', 'CAT', 'Sem raça definida', 'SMALL', 'MALE'],
  ['Frida', 'CAT', 'Siamês', 'SMALL', 'FEMALE'],
  ['Kiwi', 'BIRD', 'Calopsita', 'SMALL', 'MALE'],
  ['Paçoca', 'RABBIT', 'Mini Lion', 'SMALL', 'MALE'],
  ['Luna', 'DOG', 'Border Collie', 'MEDIUM', 'FEMALE'],
  ['Bento', 'DOG', 'Shih-tzu', 'SMALL', 'MALE'],
  ['Amora', 'CAT', 'Persa', 'SMALL', 'FEMALE'],
  ['Zeus', 'DOG', 'Labrador', 'BIG', 'MALE'],
  ['Mel', 'DOG', 'Poodle', 'SMALL', 'FEMALE'],
  ['Tico', 'RODENT', 'Hamster', 'SMALL', 'MALE'],
  ['Cacau', 'DOG', 'Beagle', 'MEDIUM', 'FEMALE'],
  ['Simba', 'CAT', 'Maine Coon', 'MEDIUM', 'MALE'],
  ['Tuca', 'REPTILE', 'Jabuti', 'SMALL', 'FEMALE'],
] as const;

/**
 * The order matters: contacts cycle through these types, and each full cycle moves on to the next
 * company.
 */
const visitorTypes = ['VISITOR', 'RELATIVE', 'PROVIDER', 'SUPPLIER', 'EMPLOYEE', 'DRIVER'];
/** Company and service of the contacts who come to work, by type. */
const companies: Record<string, [string, string][] | undefined> = {
  PROVIDER: [
    ['Hidráulica Boa Vista', 'Encanador'],
    ['Elétrica Taquaral', 'Eletricista'],
    ['Cambuí Pinturas', 'Pintor'],
  ],
  SUPPLIER: [
    ['Jardins & Cia', 'Jardinagem'],
    ['Prumo Elevadores', 'Elevadores'],
    ['Brilho Produtos de Limpeza', 'Material de limpeza'],
  ],
  EMPLOYEE: [['', 'Diarista']],
};

function addVehicle(store: Store, condo: Condo, { _id, identification, users }: Unit, index: number) {
  const [brand, model] = pick(cars, index);
  // The remainders keep every part of the plate at a fixed width. Index 27 gives the letters BKQ,
  // then 7, H and 37: BKQ7H37.
  const letters = [index, index * 3 + 7, index * 5 + 11]
    .map(n => String.fromCharCode(65 + (n % 26)))
    .join('');
  store.add('vehicles', {
    condo: condo._id,
    residence: _id,
    user: users[0] ?? null,
    type: 'CAR',
    brand,
    model,
    color: pick(colors, index * 5),
    plate: `${letters}${index % 10}${String.fromCharCode(65 + (index % 10))}${10 + (index % 90)}`,
    chassis: '',
    parkingSpot: `G${identification}`,
    pictures: [],
  });
}

/**
 * The unit must have a user, whose last name the child takes. The caller passes multiples of four,
 * so girls and boys alternate. Index 12 is a girl of 15 by year of birth, born on 12 April, with a
 * phone because she is at least 12.
 */
function addDependent(store: Store, condo: Condo, { _id, users }: Unit, index: number) {
  const isGirl = index % 8 === 4;
  const age = 3 + (index % 15);
  store.add('dependents', {
    condo: condo._id,
    residence: _id,
    name: `${pick(isGirl ? women : men, index * 5 + 2)} ${store.find('users', users[0]!)!.lastName}`,
    birthDate: `${new Date().getFullYear() - age}-0${1 + (index % 9)}-1${index % 10}`,
    kinship: isGirl ? 'Filha' : 'Filho',
    cpf: cpf(500 + index),
    rg: '',
    phone: age >= 12 ? phone(500 + index) : '',
    specialNeeds: index === 12,
    specialNeedsDetails: index === 12 ? 'Alergia a amendoim' : '',
    ...(index % 3 === 0 && { picture: addPortrait(store, 500 + index) }),
  });
}

function addPet(store: Store, condo: Condo, { _id }: Unit, index: number) {
  // The caller passes 1, 5, 9 and so on. Steps of four through 15 pets reach each of them before
  // one repeats.
  const [name, specie, breed, size, sex] = pick(pets, index);
  const born = `${new Date().getFullYear() - 1 - (index % 9)}-05-20`;
  store.add('pets', { condo: condo._id, residence: _id, name, specie, breed, size, sex, birthDate: born });
}

/** The vehicles, dependents, pets and emergency contacts of the units, and the contacts known at the gate. */
export function addHouseholds(store: Store, condo: Condo, units: Unit[], gatekeeper: User) {
  units.forEach((unit, index) => {
    // Empty units are skipped but still count in the index, so they don't shift what the others
    // get.
    if (!unit.users.length) return;
    if (index % 5 < 3) addVehicle(store, condo, unit, index);
    if (index % 4 === 0) addDependent(store, condo, unit, index);
    // The remainders 0 and 1 exclude each other, so no unit gets both a dependent and a pet.
    if (index % 4 === 1) addPet(store, condo, unit, index);
    if (index % 6 === 0) {
      // Changes the unit record that was passed in, instead of adding a record of its own.
      unit.emergencyContacts.push({ name: 'Vó Lúcia', phone: '(19) 99812-4470', parentage: 'Avó' });
    }
  });
  for (let index = 0; index < 18; index++) {
    const type = pick(visitorTypes, index);
    // Indexes 2, 8 and 14 are the providers: plumber, electrician and painter. Types without
    // companies get empty texts.
    const [company, service] = pick(companies[type] ?? [['', '']], Math.floor(index / visitorTypes.length));
    const firstName = pick(index % 2 ? women : men, index * 11 + 4);
    // NFD splits an accented letter into the letter and its mark, and the mark is then removed as
    // a non-word character: "Luís" becomes "luis".
    const mailbox = firstName.normalize('NFD').replace(/\W/g, '').toLowerCase();
    store.add('contacts', {
      condo: condo._id,
      firstName,
      lastName: pick(surnames, index * 13 + 1),
      type,
      company,
      service,
      obs: '',
      birthDate: birthDate(index + 3),
      phones: [phone(900 + index)],
      emails: index % 3 ? [] : [`${mailbox}@lotmira.test`],
      ids: [{ type: 'CPF', number: cpf(900 + index), pictures: [] }],
      picture: null,
      condoVehicles: [],
      createdBy: gatekeeper._id,
      createdAt: ago(index * 6),
    });
  }
}
