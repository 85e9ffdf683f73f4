import { signal } from '@angular/core';
import { SchemaPath, SchemaPathTree } from '@angular/forms/signals';
import { must, mustBeFilled } from '../../components/forms/must';
import { optionsOf } from '../../components/forms/option';
import type { VehicleType } from '../../models/vehicle';
import { BICYCLE_BRANDS, MOTORCYCLE_BRANDS, VEHICLE_BRANDS } from '../../models/vehicle-words';
import type { vehicleDraft } from './drafts';

/** The labels of the stored values. */
type Labels = Readonly<Record<string, string>>;

/** The first option in the lists of brands and colours. It opens a prompt for the user to type another value. */
export const OTHER_OPTIONS = {
  brand: { option: '+ OUTRA MARCA', title: 'Inserir marca diferente', placeholder: 'Digite a marca...' },
  color: { option: '+ OUTRA COR', title: 'Inserir cor diferente', placeholder: 'Digite a cor...' },
};

const createBrands = (labels: Labels) => ({
  labels,
  /** Brands that users have typed since the app started. They are offered again. */
  typedBrands: signal<readonly string[]>([]),
});
const CAR_BRANDS = createBrands(VEHICLE_BRANDS);
const BRANDS_BY_TYPE = new Map([
  ['MOTORCYCLE', createBrands(MOTORCYCLE_BRANDS)],
  ['BICYCLE', createBrands(BICYCLE_BRANDS)],
]);

/** The brands of a type of vehicle. Trucks and the other types have those of cars. */
export const brandsOf = (type: VehicleType) => BRANDS_BY_TYPE.get(type) ?? CAR_BRANDS;

/** The option to type another value, then the known values, then the `ownValues` that aren't among them. */
export function optionsWithOther(
  key: keyof typeof OTHER_OPTIONS,
  labels: Labels,
  ownValues: readonly (string | undefined)[],
) {
  const { option } = OTHER_OPTIONS[key];
  const isMissing = (value: string | undefined): value is string =>
    !!value && value !== option && !Object.hasOwn(labels, value);
  const toOption = (value: string) => ({ value, text: value });
  const missing = [...new Set(ownValues)].filter(isMissing);
  return [toOption(option), ...optionsOf(labels), ...missing.map(toOption)];
}

const hasLength = (text: string, min: number, max: number) => text.length >= min && text.length <= max;

const limitLength = (path: SchemaPath<string>, max: number) =>
  must(path, text => text.length <= max, `* Máximo de ${max} caracteres`);

/** Every vehicle needs a plate or a chassis number. For a bicycle without either, only the chassis number is demanded. */
export function vehicleRules(path: SchemaPathTree<ReturnType<typeof vehicleDraft>>) {
  must(path.brand, brand => !!brand && brand !== OTHER_OPTIONS.brand.option, '* Marca é obrigatória');
  must(
    path.plate,
    (plate, { valueOf }) =>
      plate ? hasLength(plate, 3, 7) : valueOf(path.type) === 'BICYCLE' || !!valueOf(path.chassis),
    '* Placa é obrigatório',
  );
  must(
    path.chassis,
    (chassis, { valueOf }) => (chassis ? hasLength(chassis, 7, 17) : !!valueOf(path.plate)),
    '* Chassi é obrigatório',
  );
  mustBeFilled(path.model, '* Modelo é obrigatório');
  must(path.color, color => color !== OTHER_OPTIONS.color.option, '');
  limitLength(path.brand, 30);
  limitLength(path.model, 40);
  limitLength(path.color, 30);
}
