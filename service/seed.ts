/*
 * Fills a store with one condominium and one user who belongs to it.
 */
import type { Store } from './store.ts';

export interface DemoPerson {
  /** What the person is in the condominium, in Portuguese. */
  role: string;
  name: string;
  email: string;
  password: string;
}

export const demoPeople: DemoPerson[] = [
  { role: 'síndica', name: 'Helena Duarte', email: 'helena@lotmira.test', password: 'lotmira' },
];

export function seed(store: Store) {
  // Added first, because the user's condosOwner and defaultCondo both take the _id that it gets.
  const condo = store.add('condos', { name: 'Residencial Jardim das Acácias' });
  store.add('users', {
    email: 'helena@lotmira.test',
    firstName: 'Helena',
    lastName: 'Duarte',
    condosOwner: [condo._id],
    defaultCondo: condo._id,
  });
}
