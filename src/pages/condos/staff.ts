import { inject } from '@angular/core';
import { Loaded } from '../../components/lists/loaded';
import { sameId } from '../../models/read';
import type { User } from '../../models/user';
import { Here } from '../../navigation/here';
import { CondoService } from '../../services/condo.service';
import { pictureAt } from '../../services/queries';

/** For each role, the list of a user's record with the condominiums where the user has it. The keys are those of the labels. */
const CONDO_LISTS = {
  owner: 'condosOwner',
  admin: 'condosAdmin',
  gatekeeper: 'condosGatekeeper',
  janitor: 'condosJanitor',
} as const;

export type StaffRole = keyof typeof CONDO_LISTS;
export const STAFF_ROLES = Object.keys(CONDO_LISTS) as StaffRole[];

/** The people with each role. Somebody with several roles is listed under each. */
export type Staff = Readonly<Record<StaffRole, readonly User[]>>;

export function groupByRole(people: readonly User[], condoId: string): Staff {
  const withRole = (role: StaffRole) =>
    people.filter(person => person[CONDO_LISTS[role]].some(condo => sameId(condo, condoId)));
  return {
    // A condominium has one owner at most.
    owner: withRole('owner').slice(0, 1),
    admin: withRole('admin'),
    gatekeeper: withRole('gatekeeper'),
    janitor: withRole('janitor'),
  };
}

/** Loads the staff of the page's condominium. Call it in a field of the page. */
export function loadedStaff(): Loaded<Staff> {
  const here = inject(Here);
  const condos = inject(CondoService);
  return new Loaded({
    load: async () => {
      const { items } = await condos.getUsers(here.condoId, {
        $populate: [pictureAt()],
        $or: STAFF_ROLES.map(role => ({ [CONDO_LISTS[role]]: here.condoId })),
      });
      return groupByRole(items, here.condoId);
    },
  });
}
