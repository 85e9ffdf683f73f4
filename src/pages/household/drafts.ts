import { Dependent } from '../../models/dependent';
import { Pet } from '../../models/pet';
import { type Body, idOf, pick } from '../../models/read';
import type { Unit } from '../../models/residence';
import { CondoVehicle } from '../../models/vehicle';
import { utcDay } from '../../util/birthdays';
import { digitsAndStars } from '../../util/digits';
import { CPF_MASK, formatValue } from '../../util/documents';
import { formatPhone } from '../../util/phones';

/*
 * For each record of a household: the `draft` is the form's initial value, the `body` the request that the filled-in form
 * becomes. A draft is made from the record to edit, or from nothing for a new one. The unit that the page was opened for
 * replaces the record's own.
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

/** A masked value, such as "***.***.789-09", is sent as it came: the service then keeps the real one. */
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
  const isSameDay = edited && utcDay(edited.birthDate) === draft.birthDate;
  const fields = {
    ...draft,
    birthDate: isSameDay ? edited.birthDate : draft.birthDate,
    picture: idOf(draft.picture),
    residence: idOf(draft.residence),
  };
  return withoutEmptyFields(fields, edited);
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
  const optionalFields = {
    residence: idOf(draft.residence),
    color: draft.color,
    pictures: draft.pictures.map(picture => picture.createBackObject()),
    user: draft.vehicleUser && pick(draft.vehicleUser, ['_id', 'firstName', 'lastName']),
  };
  return {
    ...pick(draft, ['type', 'brand', 'model']),
    plate: draft.plate.toUpperCase(),
    chassis: draft.chassis.toUpperCase(),
    parkingSpot: draft.parkingSpot.toUpperCase(),
    ...withoutEmptyFields(optionalFields, edited),
  };
}

/** Leaves out the empty fields, but not those that the edited record had a value for: the service has to clear these. */
function withoutEmptyFields(fields: Body, edited: object = {}): Body {
  const previous: Body = { ...edited };
  const toSend = Object.entries(fields).filter(([key, value]) => hasValue(value) || hasValue(previous[key]));
  return Object.fromEntries(toSend);
}

const hasValue = (value: unknown) => (Array.isArray(value) ? value.length > 0 : !!value);
