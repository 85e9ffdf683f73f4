import { Residence } from '../../models/residence';

/** What the wizard has been told. The counts are texts of digits. */
export interface Building {
  readonly numberOfBlocks: string;
  /** With the ground floor, where that has apartments. */
  readonly numberOfFloors: string;
  readonly numberOfApartmentsPerFloor: string;
  readonly blockNames: readonly string[];
  readonly groundApartments: boolean;
  /** Each apartment's part of the number begins with "0". */
  readonly shouldAddZero: boolean;
}

export interface Apartment {
  readonly number: string;
  readonly block: string;
  readonly identification: string;
  readonly type: 'APARTMENT';
}

type Numbering = Omit<Building, 'numberOfBlocks' | 'blockNames'>;

const count = (length: string, first: number) => Array.from({ length: +length }, (_, place) => first + place);

/** The apartments of one block, from the lowest floor up. From ten floors on, every floor has two digits. */
export function createApartments(building: Numbering, blockName: string): Apartment[] {
  const digits = +building.numberOfFloors >= 10 ? 2 : 1;
  const floors = count(building.numberOfFloors, building.groundApartments ? 0 : 1).map(floor =>
    String(floor).padStart(digits, '0'),
  );
  const doors = count(building.numberOfApartmentsPerFloor, 1).map(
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

type Placed = Pick<Apartment, 'number' | 'block'>;

/** Those whose number the condominium doesn't have in their block yet. */
export function missingApartments(wanted: readonly Apartment[], existing: readonly Placed[]): Apartment[] {
  const blocks = new Map<string, Set<string>>();
  for (const { block, number } of existing)
    blocks.set(block, (blocks.get(block) ?? new Set<string>()).add(number));
  return wanted.filter(({ block, number }) => !blocks.get(block)?.has(number));
}
