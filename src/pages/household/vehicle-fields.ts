import { signal } from '@angular/core';
import { SchemaPath, SchemaPathTree } from '@angular/forms/signals';
import { must, mustBeFilled } from '../../components/forms/must';
import { optionsOf } from '../../components/forms/option';
import type { VehicleType } from '../../models/vehicle';
import { BICYCLE_BRANDS, MOTORCYCLE_BRANDS, VEHICLE_BRANDS } from '../../models/vehicle-words';
import type { vehicleDraft } from './drafts';

type Labels = Readonly<Record<string, string>>;

/** The first option of two lists: whoever takes it is asked for a word of their own. */
export const OTHER = {
  brand: { option: '+ OUTRA MARCA', title: 'Inserir marca diferente', placeholder: 'Digite a marca...' },
  color: { option: '+ OUTRA COR', title: 'Inserir cor diferente', placeholder: 'Digite a cor...' },
};

const brands = (table: Labels) => ({ table, typed: signal<readonly string[]>([]) });
const OF_CARS = brands(VEHICLE_BRANDS);
const OF_OTHERS = new Map([
  ['MOTORCYCLE', brands(MOTORCYCLE_BRANDS)],
  ['BICYCLE', brands(BICYCLE_BRANDS)],
]);

/** The brands of a type, and those that have been typed for it since the app started. */
export const brandsOf = (type: VehicleType) => OF_OTHERS.get(type) ?? OF_CARS;

/** The way to another word, the table's words, and then those of one's own that it lacks. */
export function wordOptions(key: keyof typeof OTHER, table: Labels, own: readonly (string | undefined)[]) {
  const { option } = OTHER[key];
  const lacking = [...new Set(own)].filter((word): word is string => !!word && !Object.hasOwn(table, word));
  const asItIs = (value: string) => ({ value, text: value });
  return [asItIs(option), ...optionsOf(table), ...lacking.filter(word => word !== option).map(asItIs)];
}

const isBetween = (text: string, least: number, most: number) => text.length >= least && text.length <= most;

const atMost = (path: SchemaPath<string>, most: number) =>
  must(path, text => text.length <= most, `* Máximo de ${most} caracteres`);

/** Every vehicle needs a plate or a chassis number; a bicycle is asked for the latter alone. */
export function vehicleRules(path: SchemaPathTree<ReturnType<typeof vehicleDraft>>) {
  must(path.brand, brand => !!brand && brand !== OTHER.brand.option, '* Marca é obrigatória');
  must(
    path.plate,
    (plate, { valueOf }) =>
      plate ? isBetween(plate, 3, 7) : valueOf(path.type) === 'BICYCLE' || !!valueOf(path.chassis),
    '* Placa é obrigatório',
  );
  must(
    path.chassis,
    (chassis, { valueOf }) => (chassis ? isBetween(chassis, 7, 17) : !!valueOf(path.plate)),
    '* Chassi é obrigatório',
  );
  mustBeFilled(path.model, '* Modelo é obrigatório');
  must(path.color, color => color !== OTHER.color.option, '');
  atMost(path.brand, 30);
  atMost(path.model, 40);
  atMost(path.color, 30);
}
