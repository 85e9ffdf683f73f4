import { labelOf, nested, reply, sameId, text, word } from '../../models/read';
import { Residence } from '../../models/residence';
import { User } from '../../models/user';
import { CondoVehicle } from '../../models/vehicle';
import { DEVICE_TYPES_LABEL, DeviceRequestType } from './device-types';

const STATUS_LABEL = {
  PENDING: 'Pendente',
  APPROVED: 'Aprovado',
  REJECTED: 'Rejeitado',
  CANCELED: 'Cancelado',
};

export type DeviceRequestStatus = keyof typeof STATUS_LABEL;

/** A request for remote controls, tags or the like for a resident. The devices are handed out outside the app. */
export class DeviceRequest {
  readonly _id: string;
  readonly type: DeviceRequestType | '';
  readonly quantity: number;
  readonly status: DeviceRequestStatus | '';
  readonly residence: Residence | null;
  /** Who gets the devices. */
  readonly user: User | null;
  readonly condoVehicle: CondoVehicle | null;
  readonly requestDescription: string;
  /** The reason given with the decision. */
  readonly requestStatusDescription: string;
  readonly createdBy: User | null;
  readonly createdAt: string;

  constructor(value?: unknown) {
    const sent = reply(value);
    this._id = text(sent._id);
    this.type = word(sent.type);
    this.quantity = Number(text(sent.quantity)) || 0;
    this.status = word(sent.requestStatus);
    this.residence = nested(Residence, sent.residence);
    this.user = nested(User, sent.user);
    this.condoVehicle = nested(CondoVehicle, sent.condoVehicle);
    this.requestDescription = text(sent.requestDescription);
    this.requestStatusDescription = text(sent.requestStatusDescription);
    this.createdBy = nested(User, sent.createdBy);
    this.createdAt = text(sent.createdAt);
  }

  get statusLabel(): string {
    return labelOf(STATUS_LABEL, this.status);
  }

  get typeLabel(): string {
    return labelOf(DEVICE_TYPES_LABEL, this.type);
  }

  /** Only pending requests can be edited or decided on: by who made them, by managers and by gatekeepers. */
  canBeHandledBy(user: User): boolean {
    return this.status === 'PENDING' && (sameId(this.createdBy, user) || user.keepsGate());
  }
}
