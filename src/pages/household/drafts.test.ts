import { describe, expect, test } from 'vitest';
import { Dependent } from '../../models/dependent';
import { File } from '../../models/file';
import { Pet } from '../../models/pet';
import { User } from '../../models/user';
import { CondoVehicle } from '../../models/vehicle';
import { dependentBody, dependentDraft, petBody, petDraft, vehicleBody, vehicleDraft } from './drafts';

const unit = { _id: 'u1', identification: '101A' };

describe('a dependent', () => {
  test('is sent without its masked values unless they are typed anew', () => {
    const masked = { cpf: '***.***.789-09', rg: '****678-X', phone: '******54321' };
    const dependent = new Dependent({ ...masked, name: 'Lia', birthDate: '3000-03-10T00:00:00.000Z' });
    const draft = dependentDraft(dependent, unit);
    expect(dependentBody(draft, dependent)).toEqual({ residence: 'u1' });
    expect(dependentBody({ ...draft, birthDate: '2010-03-10', cpf: '' }, dependent)).toEqual({
      birthDate: '2010-03-10',
      cpf: '',
      residence: 'u1',
    });
  });

  test('is created with all fields, also empty ones', () => {
    expect(dependentBody({ ...dependentDraft(undefined, unit), name: 'Lia' })).toEqual({
      name: 'Lia',
      ...{ birthDate: '', phone: '', kinship: '', rg: '', cpf: '' },
      picture: null,
      specialNeeds: false,
      specialNeedsDetails: '',
      residence: 'u1',
    });
  });
});

describe('a pet', () => {
  const birthDate = '2020-05-20T03:00:00.000Z';
  const pet = new Pet({ name: 'Thor', breed: 'Pug', specie: 'DOG', birthDate, residence: 'u2' });

  test('is created with the filled-in fields only', () => {
    const draft = { ...petDraft(undefined, unit), specie: 'CAT' as const };
    expect(petBody(draft)).toEqual({ specie: 'CAT', residence: 'u1' });
  });

  test.each([
    [{}, {}],
    [
      { name: '', breed: '', birthDate: '2021-01-02' },
      { name: '', breed: '', birthDate: '2021-01-02' },
    ],
  ])('changed by %j sends %j', (typed, sent) => {
    expect(petBody({ ...petDraft(pet), ...typed }, pet)).toEqual(sent);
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

  test('of a visitor is created with its plate in capitals, and without a unit', () => {
    expect(vehicleBody({ ...vehicleDraft(), ...typed })).toEqual(sent);
  });

  test('is changed with the records of its pictures, and with the name of its user', () => {
    const draft = {
      ...vehicleDraft(vehicle, unit),
      pictures: [...vehicle.pictures, new File('g')],
      vehicleUser: new User({ ...user, _id: 'q', token: 't' }),
    };
    expect(vehicleBody(draft, vehicle)).toEqual({
      residence: 'u1',
      pictures: [expect.objectContaining({ _id: 'f' }), expect.objectContaining({ _id: 'g' })],
      user: { ...user, _id: 'q' },
    });
  });

  test('is sent with empty values for the cleared fields', () => {
    const draft = { ...vehicleDraft(vehicle), color: '', pictures: [], vehicleUser: null };
    expect(vehicleBody(draft, vehicle)).toEqual({ color: '', pictures: [], user: null });
  });
});
