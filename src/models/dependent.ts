import { ageInYears } from '../util/birthdays';
import { formatPhone } from '../util/phones';
import { File } from './file';
import { flag, nested, reply, text } from './read';
import { ResidenceBuilder, type Unit } from './residence';

/** A person who belongs to a unit without being one of its users: a child, or an employee of a business. */
export class Dependent {
  readonly _id: string;
  readonly name: string;
  readonly birthDate: string;
  readonly kinship: string;
  readonly rg: string;
  readonly cpf: string;
  readonly phone: string;
  readonly specialNeeds: boolean;
  readonly specialNeedsDetails: string;
  readonly picture: File | null;
  readonly residence: Unit | null;

  constructor(value?: unknown) {
    const sent = reply(value);
    this._id = text(sent._id);
    this.name = text(sent.name);
    this.birthDate = text(sent.birthDate);
    this.kinship = text(sent.kinship);
    this.rg = text(sent.rg);
    this.cpf = text(sent.cpf);
    this.phone = text(sent.phone);
    this.specialNeeds = flag(sent.specialNeeds);
    this.specialNeedsDetails = text(sent.specialNeedsDetails);
    this.picture = nested(File, sent.picture);
    this.residence = ResidenceBuilder.build(sent.residence);
  }

  /** Which personal fields the service has masked: with "*", or a birth date with the year 3000. */
  get isDataMasked() {
    return {
      cpf: this.cpf.includes('*'),
      rg: this.rg.includes('*'),
      phone: this.phone.includes('*'),
      birthDate: this.birthDate.includes('3000'),
    };
  }

  get ageLabel(): string {
    const age = this.isDataMasked.birthDate ? '**' : ageInYears(this.birthDate);
    return age === null ? 'Não informado' : `${age} anos`;
  }

  get phoneLabel(): string {
    return formatPhone(this.phone) || 'Telefone não informado';
  }

  get documentLabels(): string[] {
    return [`RG: ${this.rg || 'Não informado'}`, `CPF: ${this.cpf || 'Não informado'}`];
  }
}

/** The fields that the service may mask. */
export type PersonalField = keyof Dependent['isDataMasked'];
