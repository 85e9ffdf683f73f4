/*
 * Turns the filter of the device requests into a service query, which names the fields to select,
 * the references to populate and the conditions to match.
 */
import { Unit } from '../../models/residence';
import { Query } from '../../services/http/query';
import { containing, nameAt, pictureAt, unitAt } from '../../services/queries';
import { dayRange, Period } from '../../util/days';
import { DeviceRequestStatus } from './device-request';

export interface RequestFilter extends Period {
  readonly text: string;
  readonly unit: Unit | null;
  readonly status: DeviceRequestStatus | '';
}

/**
 * A null unit and empty texts stand for no restriction.
 */
export const NO_FILTER: RequestFilter = { text: '', unit: null, status: '', startDate: '', endDate: '' };

/** The requests that match a filter, newest first. A period is ignored unless both dates are set. */
export function requestQuery(condo: string, filter: RequestFilter): Query {
  // For `NO_FILTER`, `residence`, `requestStatus` and `createdAt` all become undefined, while the
  // condominium stays as a condition. A start date without an end date also gives an undefined
  // `createdAt`. A field that a card or form shows must be listed in `$select`.
  return {
    $select:
      'hardware requestStatus residence user status quantity type createdBy createdAt updatedBy updatedAt ' +
      'requestStatusUpdatedBy requestDescription requestStatusDescription condoVehicle picture',
    $populate: [
      nameAt('user'),
      { ...nameAt('createdBy'), populate: pictureAt() },
      nameAt('updatedBy'),
      nameAt('requestStatusUpdatedBy'),
      pictureAt(),
      unitAt(),
      { path: 'condoVehicle', select: 'type model brand plate color' },
    ],
    condo,
    $sort: '-createdAt',
    requestDescription: containing(filter.text),
    residence: filter.unit?._id,
    requestStatus: filter.status || undefined,
    createdAt: filter.startDate && filter.endDate ? dayRange(filter) : undefined,
  };
}
