/*
 * Passes a pair of records through each list filter and compares the joined `_id`s of those kept
 * with the expected string. So 'ab' means that both were found, and '' that none was.
 */
import { expect, test } from 'vitest';
import { Dependent } from '../../models/dependent';
import { Pet } from '../../models/pet';
import { CondoVehicle } from '../../models/vehicle';
import { dependentFilter, petFilter, vehicleFilter } from './searches';

const residence = { _id: 'u', identification: '101A' };
const ids = (found: { _id: string }[]) => found.map(({ _id }) => _id).join('');

const dependents = [
  new Dependent({ _id: 'a', name: 'Antônio', kinship: 'Avô', cpf: '***.***.789-09', residence }),
  new Dependent({ _id: 'b', name: 'Bia', rg: '12345X', residence: null }),
];
// Accents are folded for dependents, so 'ANTONIO' finds 'Antônio'. 'null' finds nothing, because a
// missing unit is compared as an empty text and not as that word.
test.each([
  ['ANTONIO', 'a'],
  ['avô', 'a'],
  ['789-0', 'a'],
  ['101a', 'a'],
  ['45x', 'b'],
  ['null', ''],
])('among dependents "%s" finds "%s"', (text, found) => {
  expect(ids(dependents.filter(dependentFilter(text)))).toBe(found);
});

const pets = [
  new Pet({ _id: 'a', specie: 'DOG', size: 'BIG', residence }),
  new Pet({ _id: 'b', specie: 'CAT', sex: 'FEMALE', name: 'Frida', breed: 'Siamês', residence: 'gone' }),
];
// Pets are compared in lower case but with their accents: 'cao' misses the dog that 'cão' finds.
test.each([
  ['cão', 'a'],
  ['cao', ''],
  ['grande', 'a'],
  ['101', 'a'],
  ['FÊMEA', 'b'],
  ['siam', 'b'],
])('among pets "%s" finds "%s"', (text, found) => {
  expect(ids(pets.filter(petFilter(text)))).toBe(found);
});

const vehicles = [
  new CondoVehicle({ _id: 'a', plate: 'ABC1D23', brand: 'FIAT', model: 'Uno Way', color: 'AZUL', residence }),
  new CondoVehicle({ _id: 'b', type: 'MOTORCYCLE', brand: 'ROYAL_ENFIELD' }),
];
// A blank at the end counts: 'uno ' is inside 'Uno Way', but nothing follows 'Way' for 'way ' to
// match.
test.each([
  ['c1d', 'a'],
  ['azul', 'a'],
  ['uno ', 'a'],
  ['way ', ''],
  ['moto', 'b'],
  ['royal', 'b'],
  ['  ', 'ab'],
  ['x*', 'ab'],
])('among vehicles "%s" finds "%s"', (text, found) => {
  expect(ids(vehicles.filter(vehicleFilter(text)))).toBe(found);
});
