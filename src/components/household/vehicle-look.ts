/*
 * Chooses the icon of a vehicle and words the line that names its user, for lists that show
 * vehicles.
 */
import { bicycle, car } from 'ionicons/icons';
import type { Condo } from '../../models/condo';
import { labelOf } from '../../models/read';
import type { Vehicle } from '../../models/vehicle';
import { capitalize } from '../../util/words';
import { motorcycle, truck } from '../ui/more-icons';

const ICONS = { MOTORCYCLE: motorcycle, TRUCK: truck, BICYCLE: bicycle };

/**
 * A type without an entry in `ICONS` gets the car.
 */
export const vehicleIcon = ({ type }: Vehicle) => labelOf(ICONS, type) || car;

/** "Condômino: Ana Lima"; nothing when the vehicle has no user. */
export function vehicleUserLine({ user }: Vehicle, condo: Condo) {
  // A missing user gives `undefined` and a blank name gives an empty string; both are falsy, so no
  // label is shown without a name.
  const name = user?.fullName.trim();
  return name && `${capitalize(condo.label('resident'))}: ${name}`;
}
