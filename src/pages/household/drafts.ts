import { changedMembers } from '../../models/changes';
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
 * becomes: for an edited one, only with what has changed. A draft is made from the record to edit, or from nothing for a
 * new one. The unit that the page was opened for replaces the record's own.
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

/** A new dependent is sent with all fields, also empty ones. */
export function dependentBody(draft: ReturnType<typeof dependentDraft>, edited?: Dependent): Body {
  const body = {
    ...draft,
    birthDate: birthDateToSave(draft.birthDate, edited),
    picture: idOf(draft.picture) || null,
    phone: digitsAndStars(draft.phone),
    residence: idOf(draft.residence),
  };
  return edited ? changedMembers(body, edited) : body;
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
  const body = {
    ...draft,
    birthDate: birthDateToSave(draft.birthDate, edited),
    picture: idOf(draft.picture),
    residence: idOf(draft.residence),
  };
  return changedMembers(body, edited);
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

export function vehicleBody(draft: ReturnType<typeof vehicleDraft>, edited?: CondoVehicle): Body {
  const body = {
    ...pick(draft, ['type', 'brand', 'model']),
    plate: draft.plate.toUpperCase(),
    chassis: draft.chassis.toUpperCase(),
    parkingSpot: draft.parkingSpot.toUpperCase(),
  };
  const optionalFields = {
    residence: idOf(draft.residence),
    color: draft.color,
    pictures: draft.pictures.map(picture => picture.createBackObject()),
    user: draft.vehicleUser && pick(draft.vehicleUser, ['_id', 'firstName', 'lastName']),
  };
  return edited
    ? changedMembers({ ...body, ...optionalFields }, edited)
    : { ...body, ...changedMembers(optionalFields) };
}

const birthDateToSave = (day: string, edited?: Dependent | Pet) =>
  dateToSave(day, edited?.birthDate, { shown: utcDay, changed: day => day });
