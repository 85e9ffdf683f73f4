import { File } from './file';
import { type Body, idOf, labelOf, nested, nestedList, pick, reply, text, word } from './read';
import { ResidenceBuilder, type Unit } from './residence';
import { User } from './user';
import { ALL_BRANDS } from './vehicle-words';

/** A car, truck, motorcycle or bicycle. Brand and colour are keys of the tables in `vehicle-words.ts`, or free text. */
export class Vehicle {
  static readonly TYPES_LABEL = {
    CAR: 'Carro',
    TRUCK: 'Caminhão',
    MOTORCYCLE: 'Moto',
    BICYCLE: 'Bicicleta',
  };

  readonly _id: string;
  readonly plate: string;
  readonly chassis: string;
  readonly model: string;
  readonly type: VehicleType;
  readonly brand: string;
  readonly color: string;
  readonly pictures: File[];
  /** Who uses the vehicle. */
  readonly user: User | null;

  constructor(value?: unknown) {
    const sent = reply(value);
    this._id = text(sent._id);
    this.plate = text(sent.plate);
    this.chassis = text(sent.chassis);
    this.model = text(sent.model);
    this.type = word(sent.type, 'CAR');
    this.brand = text(sent.brand);
    this.color = text(sent.color);
    this.pictures = nestedList(File, sent.pictures);
    this.user = nested(User, sent.user);
  }

  get typeLabel(): string {
    return labelOf(Vehicle.TYPES_LABEL, this.type);
  }

  get brandLabel(): string {
    return labelOf(ALL_BRANDS, this.brand) || this.brand;
  }

  createBackObject(): Body {
    return {
      ...pick(this, ['plate', 'chassis', 'model', 'type', 'brand', 'color']),
      pictures: this.pictures.map(idOf),
      user: idOf(this.user) || null,
    };
  }
}

export type VehicleType = keyof typeof Vehicle.TYPES_LABEL;

/** A vehicle of a unit, or, without a unit, of a visitor. */
export class CondoVehicle extends Vehicle {
  readonly residence: Unit | null;
  readonly parkingSpot: string;

  constructor(value?: unknown) {
    super(value);
    const sent = reply(value);
    this.residence = ResidenceBuilder.build(sent.residence);
    this.parkingSpot = text(sent.parkingSpot);
  }

  override createBackObject(): Body {
    return {
      ...super.createBackObject(),
      ...(this.residence && { residence: idOf(this.residence) }),
      ...(this.parkingSpot && { parkingSpot: this.parkingSpot }),
    };
  }
}
