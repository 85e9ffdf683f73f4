import { inject } from '@angular/core';
import { Condo } from '../../models/condo';
import { idOf } from '../../models/read';
import { Here } from '../../navigation/here';
import { ResidenceService } from '../../services/residence.service';
import { capitalizeFirstLetter } from '../../util/words';

/** What a person asks to be in a unit, or is made there. The owner votes for the unit. */
export const RESIDENCE_ROLES = {
  OWNER_AND_RESIDENT: { owner: true, resident: true },
  OWNER_ONLY: { owner: true, resident: false },
  RESIDENT_ONLY: { owner: false, resident: true },
} as const;

export type ResidenceRole = keyof typeof RESIDENCE_ROLES;

export function isResidenceRole(role: string): role is ResidenceRole {
  return Object.hasOwn(RESIDENCE_ROLES, role);
}

/** Gives people their place in a unit. Create it as a field of the page. */
export class UnitRoles {
  private readonly here = inject(Here);
  private readonly units = inject(ResidenceService);

  /**
   * Whoever may approve residents makes the person one at once. Without `approve` the service decides whether the person
   * becomes a resident or has to wait for an approval.
   */
  async give(unit: unknown, person: unknown, role: ResidenceRole, { approve = true } = {}): Promise<void> {
    const { approveUserOnResidence, addUserToResidence, changeResidenceVoter } = this.units;
    const { owner, resident } = RESIDENCE_ROLES[role];
    const requests = [
      resident && (approve ? approveUserOnResidence : addUserToResidence),
      owner && changeResidenceVoter,
    ];
    await Promise.all(requests.map(send => send && send(this.here.condoId, idOf(unit), idOf(person))));
  }
}

/** The screens call the roles by different words, and people know them by these. */
const WORDS = {
  list: { only: 'somente', capital: true, plural: false },
  confirmation: { only: 'somente', capital: false, plural: true },
  form: { only: 'apenas', capital: true, plural: false },
};

type Screen = keyof typeof WORDS;

export function unitRoleWords(condo: Condo, screen: Screen): Record<ResidenceRole, string> {
  const { only, capital, plural } = WORDS[screen];
  const resident = condo.label('resident', { plural });
  return {
    OWNER_AND_RESIDENT: `Proprietário e ${resident}`,
    OWNER_ONLY: `Proprietário ${only}`,
    RESIDENT_ONLY: `${capital ? capitalizeFirstLetter(resident) : resident} ${only}`,
  };
}

/** The roles to choose from. */
export function unitRoleOptions(condo: Condo, screen: Screen) {
  const words = Object.entries(unitRoleWords(condo, screen));
  return words.map(([value, text]) => ({ value: value as ResidenceRole, text }));
}
