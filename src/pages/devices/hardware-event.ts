import { labelOf, nested, reply, text } from '../../models/read';
import { User } from '../../models/user';
import { formatDate } from '../../util/dates';
import { DEVICE_TYPES_LABEL } from './device-types';

/** Somebody has passed a device of the access hardware. The fields are texts to display, with "-" for missing values. */
export class HardwareEvent {
  readonly _id: string;
  readonly user: User | null;
  readonly eventName: string;
  readonly vehicle: string;
  readonly serial: string;
  readonly deviceType: string;
  readonly local: string;
  readonly registeredAt: string;

  constructor(value?: unknown) {
    const sent = reply(value);
    const { brand, plate } = reply(sent.vehicle);
    // Some events have no identifier, but a list needs one.
    this._id = text(sent._id) || JSON.stringify(sent);
    this.user = nested(User, sent.user ?? sent.createdBy);
    this.eventName = text(sent.label) || '-';
    this.vehicle = [brand, plate].map(text).filter(Boolean).join('-') || '-';
    this.serial = text(sent.serial) || '-';
    this.deviceType = labelOf(DEVICE_TYPES_LABEL, text(sent.deviceType)) || text(sent.deviceType) || '-';
    this.local = text(sent.local) || '-';
    this.registeredAt = formatDate(text(sent.createdAt), 'DD/MM/YY - HH:mm:ss') || '-';
  }
}
