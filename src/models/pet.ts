/*
 * Reads a pet from a reply of the service into a readonly record, with Portuguese labels to show.
 * Missing text becomes "" and a missing picture null, so the label getters also work on a pet
 * built from a bare identifier.
 */
import { ageInYears } from '../util/birthdays';
import { File } from './file';
import { labelOf, nested, reply, text, word } from './read';
import { ResidenceBuilder, type Unit } from './residence';

/**
 * The keys are the stored values and define `PetSpecies`. A species outside the table is kept in
 * the record, but its label is "", and `noun` then says "pet".
 */
export const PetSpeciesLabel = {
  DOG: 'Cão',
  RABBIT: 'Coelho',
  CAT: 'Gato',
  BIRD: 'Pássaro',
  FISH: 'Peixe',
  REPTILE: 'Réptil',
  RODENT: 'Roedor',
};

export const PetSizeLabel = { SMALL: 'Pequeno', MEDIUM: 'Médio', BIG: 'Grande' };

export const PetSexLabel = { MALE: 'Macho', FEMALE: 'Fêmea' };

export type PetSpecies = keyof typeof PetSpeciesLabel;
export type PetSize = keyof typeof PetSizeLabel;
export type PetSex = keyof typeof PetSexLabel;

export class Pet {
  readonly _id: string;
  readonly name: string;
  readonly birthDate: string;
  readonly specie: PetSpecies | '';
  readonly breed: string;
  readonly sex: PetSex | '';
  readonly size: PetSize | '';
  readonly picture: File | null;
  readonly residence: Unit | null;

  constructor(value?: unknown) {
    const sent = reply(value);
    this._id = text(sent._id);
    this.name = text(sent.name);
    this.birthDate = text(sent.birthDate);
    this.specie = word(sent.specie);
    this.breed = text(sent.breed);
    this.sex = word(sent.sex);
    this.size = word(sent.size);
    this.picture = nested(File, sent.picture);
    this.residence = ResidenceBuilder.build(sent.residence);
  }

  get specieLabel(): string {
    return labelOf(PetSpeciesLabel, this.specie);
  }

  /** What to call it in confirmations: its species, or "pet" if that is unknown. */
  get noun(): string {
    return this.specieLabel || 'pet';
  }

  get sexLabel(): string {
    return labelOf(PetSexLabel, this.sex);
  }

  get sizeLabel(): string {
    return labelOf(PetSizeLabel, this.size);
  }

  get ageLabel(): string {
    // Compared with null, since 0 is a valid age: a pet in its first year shows "0 ano(s)", and
    // one without a known age shows nothing.
    const age = ageInYears(this.birthDate);
    return age === null ? '' : `${age} ano(s)`;
  }
}
