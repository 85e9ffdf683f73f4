import type { Dependent } from '../../models/dependent';
import type { Pet } from '../../models/pet';
import type { CondoVehicle } from '../../models/vehicle';
import { foldAccents } from '../../util/accents';

/* The filters of the condominium's lists: each takes the typed text, and gives a test for the records that contain it. */

type Filter<T> = (typedText: string) => (record: T) => boolean;

const lowerCase = (text: string) => text.toLowerCase();

/** Finds the text in any of a record's `texts`. Both are compared as `normalize` returns them. */
function textFilter<T>(texts: (record: T) => (string | undefined)[], normalize = lowerCase): Filter<T> {
  return typedText => {
    const wanted = normalize(typedText);
    return record => texts(record).some(text => normalize(text ?? '').includes(wanted));
  };
}

export const dependentFilter = textFilter<Dependent>(
  ({ name, kinship, rg, cpf, residence }) => [name, kinship, rg, cpf, residence?.identification],
  foldAccents,
);

export const petFilter = textFilter<Pet>(({ name, breed, specieLabel, sexLabel, sizeLabel, residence }) => [
  name,
  breed,
  specieLabel,
  sexLabel,
  sizeLabel,
  residence?.identification,
]);

const vehicleTextFilter = textFilter<CondoVehicle>(({ plate, brand, model, color, typeLabel, residence }) => [
  plate,
  brand,
  model,
  color,
  typeLabel,
  residence?.identification,
]);

/** Blanks alone, and any text with "*", find all vehicles. */
export const vehicleFilter: Filter<CondoVehicle> = typedText => {
  const findsAll = !typedText.trim() || typedText.includes('*');
  return vehicleTextFilter(findsAll ? '' : typedText);
};
