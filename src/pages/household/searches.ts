import type { Dependent } from '../../models/dependent';
import type { Pet } from '../../models/pet';
import type { CondoVehicle } from '../../models/vehicle';
import { foldAccents } from '../../util/accents';

/* What a typed text finds in the lists of the whole condominium. */

const lowerCase = (text: string) => text.toLowerCase();

function holding<T>(textsOf: (record: T) => (string | undefined)[], plain = lowerCase) {
  return (typed: string) => {
    const wanted = plain(typed);
    return (record: T) => textsOf(record).some(text => plain(text ?? '').includes(wanted));
  };
}

export const dependentsHolding = holding<Dependent>(
  ({ name, kinship, rg, cpf, residence }) => [name, kinship, rg, cpf, residence?.identification],
  foldAccents,
);

export const petsHolding = holding<Pet>(pet => [
  ...[pet.name, pet.breed, pet.specieLabel, pet.sexLabel, pet.sizeLabel],
  pet.residence?.identification,
]);

const vehiclesWith = holding<CondoVehicle>(vehicle => [
  ...[vehicle.plate, vehicle.brand, vehicle.model, vehicle.color, vehicle.typeLabel],
  vehicle.residence?.identification,
]);

/** Blanks alone and "*" find all. */
export function vehiclesHolding(typed: string) {
  return vehiclesWith(typed.trim() && !typed.includes('*') ? typed : '');
}
