/*
 * Checks the path from record to draft to request body for dependents, pets and vehicles.
 * Dependents are compared as whole bodies, because their empty fields are sent too, whereas pets
 * and vehicles also pass through `withoutEmpty`, as they do in the pages.
 */
import { describe, expect, test } from 'vitest';
import { Dependent } from '../../models/dependent';
import { Pet } from '../../models/pet';
import { CondoVehicle } from '../../models/vehicle';
import {
  dependentBody,
  dependentDraft,
  petBody,
  petDraft,
  vehicleBody,
  vehicleDraft,
  withoutEmpty,
} from './drafts';

/**
 * Differs from the pet's own unit, u2, so the results show whether the opened unit or the record's
 * was used.
 */
const unit = { _id: 'u1', identification: '101A' };

describe('a dependent', () => {
  test('is sent with its masked values unchanged, and with the unit that the form was opened for', () => {
    // The stars have to survive formatting for the form and the way back: the phone must return as
    // ******54321, not as the bare digits 54321.
    const masked = { cpf: '***.***.789-09', rg: '****678-X', phone: '******54321' };
    const dependent = new Dependent({ ...masked, name: 'Lia', birthDate: '3000-03-10T00:00:00.000Z' });
    expect(dependentBody(dependentDraft(dependent, unit))).toEqual({
      ...masked,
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

  test('is created with the filled-in fields only', () => {
    // Only the species and the unit are filled in, so nothing else may appear in the result.
    const draft = { ...petDraft(undefined, unit), specie: 'CAT' as const };
    expect(withoutEmpty(petBody(draft))).toEqual({ specie: 'CAT', residence: 'u1' });
  });

  // In the first case nothing is typed, and the birth date keeps its time of 03:00. In the second,
  // the emptied name is still sent and the new date goes out as a plain day.
  test.each([
    [{}, { name: 'Thor', breed: 'Pug', birthDate }],
    [
      { name: '', birthDate: '2021-01-02' },
      { name: '', breed: 'Pug', birthDate: '2021-01-02' },
    ],
  ])('changed by %j sends %j', (typed, sent) => {
    // `typed` plays two parts: it overwrites the draft, and below it stands for the changes found
    // by comparison with the stored pet.
    const body = petBody({ ...petDraft(pet), ...typed }, pet);
    expect(withoutEmpty(body, typed)).toEqual({ ...sent, specie: 'DOG', residence: 'u2' });
  });
});

describe('a vehicle', () => {
  const typed = { brand: 'FIAT', model: 'Uno Way', plate: 'abc1d23', parkingSpot: 'g1' };
  // The later members win over those of `typed`. CAR is the type of a blank draft, and the empty
  // chassis is expected because `withoutEmpty` keeps that member.
  const sent = { ...typed, type: 'CAR', plate: 'ABC1D23', parkingSpot: 'G1', chassis: '' };
  const user = { _id: 'p', firstName: 'Ana', lastName: 'Lima' };
  const vehicle = new CondoVehicle({
    ...sent,
    color: 'AZUL',
    pictures: ['f'],
    user: { ...user, token: 't' },
  });

  test('of a visitor is created with its plate in capitals, and without a unit', () => {
    expect(withoutEmpty(vehicleBody({ ...vehicleDraft(), ...typed }))).toEqual(sent);
  });

  test('is sent with the records of its pictures, and with the name of its user', () => {
    expect(withoutEmpty(vehicleBody(vehicleDraft(vehicle, unit)))).toEqual({
      ...sent,
      residence: 'u1',
      color: 'AZUL',
      pictures: [expect.objectContaining({ _id: 'f' })],
      user,
    });
  });
});
