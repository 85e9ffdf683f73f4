import { filledMembers } from '../../models/changes';
import { Dependent } from '../../models/dependent';
import { Pet } from '../../models/pet';
import { type Body, idOf, pick } from '../../models/read';
import type { Unit } from '../../models/residence';
import { CondoVehicle } from '../../models/vehicle';
import { utcDay } from '../../util/birthdays';
import { digitsAndStars } from '../../util/digits';
import { dateToSave } from '../../util/days';
import { CPF_MASK, formatValue } from '../../util/documents';
import { formatPhone } from '../../util/phones';

/*
 * For each record of a household: the `draft` is the form's initial value, the `body` the request that the filled-in form
 * becomes. A draft is made from the record to edit, or from nothing for a new one. The unit that the page was opened for
 * replaces the record's own.
 *
 * The bodies of pets and vehicles are sent by `withoutEmpty`.
 */

export function dependentDraft(dependent = new Dependent(), unit?: Unit) {
  return {
    picture: dependent.picture,
    name: dependent.name,
    birthDate: utcDay(dependent.birthDate),
    phone: formatPhone(dependent.phone),
    kinship: dependent.kinship,
    rg: dependent.rg,
    cpf: formatValue(CPF_MASK, dependent.cpf),
    specialNeeds: dependent.specialNeeds,
    specialNeedsDetails: dependent.specialNeedsDetails,
    residence: unit ?? dependent.residence,
  };
}

/** All fields are sent, also empty ones. A masked value goes back as it came: the service then keeps the real one. */
export function dependentBody(draft: ReturnType<typeof dependentDraft>): Body {
  return {
    ...draft,
    picture: idOf(draft.picture) || null,
    phone: digitsAndStars(draft.phone),
    residence: idOf(draft.residence),
  };
}

export function petDraft(pet = new Pet(), unit?: Unit) {
  return {
    picture: pet.picture,
    name: pet.name,
    specie: pet.specie,
    birthDate: utcDay(pet.birthDate),
    breed: pet.breed,
    sex: pet.sex,
    size: pet.size,
    residence: unit ?? pet.residence,
  };
}

export function petBody(draft: ReturnType<typeof petDraft>, edited?: Pet): Body {
  return {
    ...draft,
    birthDate: dateToSave(draft.birthDate, edited?.birthDate, { shown: utcDay, changed: day => day }),
    picture: idOf(draft.picture),
    residence: idOf(draft.residence),
  };
}

export function vehicleDraft(vehicle = new CondoVehicle(), unit?: Unit) {
  return {
    type: vehicle.type,
    brand: vehicle.brand,
    plate: vehicle.plate,
    chassis: vehicle.chassis,
    model: vehicle.model,
    color: vehicle.color,
    parkingSpot: vehicle.parkingSpot,
    pictures: vehicle.pictures,
    residence: unit ?? vehicle.residence,
    vehicleUser: vehicle.user,
  };
}

export function vehicleBody(draft: ReturnType<typeof vehicleDraft>): Body {
  return {
    ...pick(draft, ['type', 'brand', 'model']),
    plate: draft.plate.toUpperCase(),
    chassis: draft.chassis.toUpperCase(),
    parkingSpot: draft.parkingSpot.toUpperCase(),
    residence: idOf(draft.residence),
    color: draft.color,
    pictures: draft.pictures.map(picture => picture.createBackObject()),
    user: draft.vehicleUser && pick(draft.vehicleUser, ['_id', 'firstName', 'lastName']),
  };
}

/** A body without its empty members, except those that the user has emptied and those that every vehicle is sent with. */
export const withoutEmpty = (body: Body, changes: Body = {}): Body => ({
  ...pick(body, ['plate', 'chassis', 'parkingSpot']),
  ...filledMembers(body),
  ...changes,
});
