import { inject } from '@angular/core';
import { Loaded } from '../../components/lists/loaded';
import { sameId } from '../../models/read';
import type { User } from '../../models/user';
import { Here } from '../../navigation/here';
import { CondoService } from '../../services/condo.service';
import { pictureAt } from '../../services/queries';

/** Each post, by the key of its label, with the list of a person that names where it is held. */
const HELD_IN = {
  owner: 'condosOwner',
  admin: 'condosAdmin',
  gatekeeper: 'condosGatekeeper',
  janitor: 'condosJanitor',
} as const;

export type Post = keyof typeof HELD_IN;
export const POSTS = Object.keys(HELD_IN) as Post[];

/** Who holds each post. There is at most one owner; somebody with several posts stands under each. */
export type Staff = Readonly<Record<Post, readonly User[]>>;

export function staffAmong(people: readonly User[], condo: string): Staff {
  const holding = (post: Post) => people.filter(one => one[HELD_IN[post]].some(held => sameId(held, condo)));
  return {
    owner: holding('owner').slice(0, 1),
    admin: holding('admin'),
    gatekeeper: holding('gatekeeper'),
    janitor: holding('janitor'),
  };
}

/** The staff of the page's condominium. Call it for a field of the page. */
export function loadedStaff(): Loaded<Staff> {
  const here = inject(Here);
  const condos = inject(CondoService);
  return new Loaded({
    load: async () => {
      const { items } = await condos.getUsers(here.condoId, {
        $populate: [pictureAt()],
        $or: POSTS.map(post => ({ [HELD_IN[post]]: here.condoId })),
      });
      return staffAmong(items, here.condoId);
    },
  });
}
