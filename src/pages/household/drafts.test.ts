import { describe, expect, test } from 'vitest';
import { Dependent } from '../../models/dependent';
import { Pet } from '../../models/pet';
import { CondoVehicle } from '../../models/vehicle';
import { dependentBody, dependentDraft, petBody, petDraft, vehicleBody, vehicleDraft } from './drafts';

const unit = { _id: 'u1', identification: '101A' };

describe('a dependent', () => {
  test('goes back as hidden as it came, under the unit that the form was given', () => {
    const hidden = { cpf: '***.***.789-09', rg: '****678-X', phone: '******54321' };
    const dependent = new Dependent({ ...hidden, name: 'Lia', birthDate: '3000-03-10T00:00:00.000Z' });
    expect(dependentBody(dependentDraft(dependent, unit))).toEqual({
      ...hidden,
      name: 'Lia',
      birthDate: '3000-03-10',
      picture: null,
      kinship: '',
      specialNeeds: false,
      specialNeedsDetails: '',
      residence: 'u1',
    });
  });
});

describe('a pet', () => {
  const birthDate = '2020-05-20T03:00:00.000Z';
  const pet = new Pet({ name: 'Thor', breed: 'Pug', specie: 'DOG', birthDate, residence: 'u2' });

  test('is created with what was filled in, and nothing else', () => {
    const draft = { ...petDraft(undefined, unit), specie: 'CAT' as const };
    expect(petBody(draft)).toEqual({ specie: 'CAT', residence: 'u1' });
  });

  test.each([
    [{}, { name: 'Thor', breed: 'Pug', birthDate }],
    [
      { name: '', breed: '', birthDate: '2021-01-02' },
      { name: '', breed: '', birthDate: '2021-01-02' },
    ],
  ])('changed by %j sends %j', (typed, sent) => {
    expect(petBody({ ...petDraft(pet), ...typed }, pet)).toEqual({ ...sent, specie: 'DOG', residence: 'u2' });
  });
});

describe('a vehicle', () => {
  const typed = { brand: 'FIAT', model: 'Uno Way', plate: 'abc1d23', parkingSpot: 'g1' };
  const sent = { ...typed, type: 'CAR', plate: 'ABC1D23', parkingSpot: 'G1', chassis: '' };
  const user = { _id: 'p', firstName: 'Ana', lastName: 'Lima' };
  const vehicle = new CondoVehicle({
    ...sent,
    color: 'AZUL',
    pictures: ['f'],
    user: { ...user, token: 't' },
  });

  test('of a visitor is created in capitals, without a unit', () => {
    expect(vehicleBody({ ...vehicleDraft(), ...typed })).toEqual(sent);
  });

  test('names its user and its pictures by their records', () => {
    expect(vehicleBody(vehicleDraft(vehicle, unit), vehicle)).toEqual({
      ...sent,
      residence: 'u1',
      color: 'AZUL',
      pictures: [expect.objectContaining({ _id: 'f' })],
      user,
    });
  });

  test('takes back what was cleared', () => {
    const draft = { ...vehicleDraft(vehicle), color: '', pictures: [], vehicleUser: null };
    expect(vehicleBody(draft, vehicle)).toEqual({ ...sent, color: '', pictures: [], user: null });
  });
});
