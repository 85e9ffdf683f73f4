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
 * The records of a household as their forms hold them, and the request bodies that come of that. A draft starts from
 * the record to change, or from nothing; the unit that the form was given goes before the record's own.
 */

export function dependentDraft(dependent = new Dependent(), unit?: Unit) {
  const { picture, name, kinship, rg, specialNeeds, specialNeedsDetails } = dependent;
  return {
    ...{ picture, name, kinship, rg, specialNeeds, specialNeedsDetails },
    birthDate: utcDay(dependent.birthDate),
    phone: formatPhone(dependent.phone),
    cpf: formatValue(CPF_MASK, dependent.cpf),
    residence: unit ?? dependent.residence,
  };
}

/** What is still hidden goes back hidden: the service then keeps what it has. */
export function dependentBody(draft: ReturnType<typeof dependentDraft>): Body {
  return {
    ...draft,
    picture: idOf(draft.picture) || null,
    phone: digitsAndStars(draft.phone),
    residence: idOf(draft.residence),
  };
}

export function petDraft(pet = new Pet(), unit?: Unit) {
  const { picture, name, specie, breed, sex, size } = pet;
  return {
    ...{ picture, name, specie, breed, sex, size },
    birthDate: utcDay(pet.birthDate),
    residence: unit ?? pet.residence,
  };
}

export function petBody(draft: ReturnType<typeof petDraft>, before?: Pet): Body {
  const isSameDay = before && utcDay(before.birthDate) === draft.birthDate;
  const fields = {
    ...draft,
    birthDate: isSameDay ? before.birthDate : draft.birthDate,
    picture: idOf(draft.picture),
    residence: idOf(draft.residence),
  };
  return setOrCleared(fields, before);
}

export function vehicleDraft(vehicle = new CondoVehicle(), unit?: Unit) {
  const { type, brand, plate, chassis, model, color, parkingSpot, pictures } = vehicle;
  return {
    ...{ type, brand, plate, chassis, model, color, parkingSpot, pictures },
    residence: unit ?? vehicle.residence,
    vehicleUser: vehicle.user,
  };
}

export function vehicleBody(draft: ReturnType<typeof vehicleDraft>, before?: CondoVehicle): Body {
  const optional = {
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
    ...setOrCleared(optional, before),
  };
}

/** An empty field is left out, unless the record has held something there: that has to be taken back. */
function setOrCleared(fields: Body, before: object = {}): Body {
  const held: Body = { ...before };
  return Object.fromEntries(
    Object.entries(fields).filter(([key, value]) => isSet(value) || isSet(held[key])),
  );
}

const isSet = (value: unknown) => (Array.isArray(value) ? value.length > 0 : !!value);
