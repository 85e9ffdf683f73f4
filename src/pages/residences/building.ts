import { Residence } from '../../models/residence';

/** The building as the user describes it in the wizard. */
export interface Building {
  /** The counts are strings of digits. */
  readonly numberOfBlocks: string;
  /** Includes the ground floor if that has apartments. */
  readonly numberOfFloors: string;
  readonly numberOfApartmentsPerFloor: string;
  readonly blockNames: readonly string[];
  readonly groundApartments: boolean;
  /** Puts a "0" before each apartment's own part of the number: 101 instead of 11 on the first floor. */
  readonly shouldAddZero: boolean;
}

export interface Apartment {
  readonly number: string;
  readonly block: string;
  readonly identification: string;
  readonly type: 'APARTMENT';
}

type Numbering = Omit<Building, 'numberOfBlocks' | 'blockNames'>;

/** So many consecutive numbers, from the first one on. */
const numbersFrom = (first: number, count: string) =>
  Array.from({ length: +count }, (_, index) => first + index);

/** The apartments of one block, from the lowest floor up. From ten floors on, every floor has two digits. */
export function createApartments(building: Numbering, blockName: string): Apartment[] {
  const digits = +building.numberOfFloors >= 10 ? 2 : 1;
  const floors = numbersFrom(building.groundApartments ? 0 : 1, building.numberOfFloors).map(floor =>
    String(floor).padStart(digits, '0'),
  );
  const doors = numbersFrom(1, building.numberOfApartmentsPerFloor).map(
    door => `${building.shouldAddZero ? '0' : ''}${door}`,
  );
  const block = blockName.toUpperCase();
  return floors.flatMap(floor =>
    doors.map(door => ({
      number: floor + door,
      block,
      identification: Residence.createApartmentIdentification(door, floor, block),
      type: 'APARTMENT' as const,
    })),
  );
}

/** The number of the first apartment on the first floor. */
export function exampleNumber(numberOfFloors: string, shouldAddZero: boolean): string {
  return `${+numberOfFloors >= 10 ? '01' : '1'}${shouldAddZero ? '0' : ''}1`;
}

/** The wanted apartments that the condominium doesn't have yet: none in the same block has the same number. */
export function missingApartments(
  wanted: readonly Apartment[],
  existing: readonly Pick<Apartment, 'number' | 'block'>[],
): Apartment[] {
  const numbersByBlock = new Map<string, Set<string>>();
  for (const { block, number } of existing) {
    const numbers = numbersByBlock.get(block) ?? new Set<string>();
    numbersByBlock.set(block, numbers.add(number));
  }
  return wanted.filter(({ block, number }) => !numbersByBlock.get(block)?.has(number));
}
