import { inject } from '@angular/core';
import { Condo } from '../../models/condo';
import { idOf } from '../../models/read';
import { Here } from '../../navigation/here';
import { ResidenceService } from '../../services/residence.service';
import { capitalizeFirstLetter } from '../../util/words';

/** What a person asks to be in a unit, or is added as. The owner is the unit's `voter`. */
export const RESIDENCE_ROLES = {
  OWNER_AND_RESIDENT: { owner: true, resident: true },
  OWNER_ONLY: { owner: true, resident: false },
  RESIDENT_ONLY: { owner: false, resident: true },
} as const;

export type ResidenceRole = keyof typeof RESIDENCE_ROLES;

export function isResidenceRole(role: string): role is ResidenceRole {
  return Object.hasOwn(RESIDENCE_ROLES, role);
}

/** Adds people to units. Create it as a field of the page. */
export class UnitRoles {
  private readonly here = inject(Here);
  private readonly residences = inject(ResidenceService);

  /**
   * Makes a person the unit's owner, a resident or both. With `approve`, the person becomes a resident at once. Without it,
   * the service decides whether the person has to wait for an approval.
   */
  async assign(...params: Parameters<UnitRoles['requests']>): Promise<void> {
    await Promise.all(Object.values(this.requests(...params)).map(send => send()));
  }

  /** The requests of `assign`, each with a name of its own. */
  requests(unit: unknown, person: unknown, role: ResidenceRole, { approve = true } = {}) {
    const { approveUserOnResidence, addUserToResidence, changeResidenceVoter } = this.residences;
    const path = [this.here.condoId, idOf(unit), idOf(person)] as const;
    const { owner, resident } = RESIDENCE_ROLES[role];
    const addResident = approve ? approveUserOnResidence : addUserToResidence;
    return {
      ...(resident && { [`resident of ${idOf(unit)}`]: () => addResident(...path) }),
      ...(owner && { [`owner of ${idOf(unit)}`]: () => changeResidenceVoter(...path) }),
    };
  }
}

/** Each screen labels the roles a little differently ("Proprietário somente", "Proprietário apenas"). */
const LABEL_STYLES = {
  list: { only: 'somente', capital: true, plural: false },
  confirmation: { only: 'somente', capital: false, plural: true },
  form: { only: 'apenas', capital: true, plural: false },
};

type Screen = keyof typeof LABEL_STYLES;

export function unitRoleLabels(condo: Condo, screen: Screen): Record<ResidenceRole, string> {
  const { only, capital, plural } = LABEL_STYLES[screen];
  const resident = condo.label('resident', { plural });
  return {
    OWNER_AND_RESIDENT: `Proprietário e ${resident}`,
    OWNER_ONLY: `Proprietário ${only}`,
    RESIDENT_ONLY: `${capital ? capitalizeFirstLetter(resident) : resident} ${only}`,
  };
}

/** The roles as options of a field. */
export function unitRoleOptions(condo: Condo, screen: Screen) {
  const labels = Object.entries(unitRoleLabels(condo, screen));
  return labels.map(([value, text]) => ({ value: value as ResidenceRole, text }));
}
