import { describe, expect, it } from 'vitest';
import { User } from '../../models/user';
import { kindsFor, preferencesOf } from './notification-preferences';

const condo = {
  _id: 'c',
  type: 'BUSINESS',
  customLabels: { dependent: { singular: '' }, resident: { singular: 'lojista' } },
};
const personIn = (...lists: string[]) =>
  new User({ defaultCondo: condo, ...Object.fromEntries(lists.map(list => [list, [condo]])) });

describe('kinds of notifications', () => {
  it.each([
    [['condosOwner'], 32],
    [['condosAdmin', 'condos'], 32],
    [['condosGatekeeper', 'condos'], 22],
    [['condos'], 21],
    [['condosJanitor'], 8],
    [['condosRequester'], 0],
  ])('%j: %i', (lists, count) => {
    expect(kindsFor(personIn(...lists))).toHaveLength(count);
  });

  it("use the condominium's own words", () => {
    const label = (key: string) => kindsFor(personIn('condosOwner')).find(kind => kind.key === key)?.label;
    expect(label('DEPENDENT-NEW')).toBe('Novo funcionário');
    expect(label('USER-NEW-CONDO-USER')).toBe('Novo lojista no(a) condomínio');
  });
});

describe('preferences', () => {
  it('are the stored ones, with defaults for missing kinds and without unknown ones', () => {
    const notifications = {
      'PET-NEW': { email: true },
      'ADVERTISE-NEW': { push: true, email: true },
      OLD: {},
    };
    const preferences = preferencesOf(new User({ params: { notifications } }));
    expect(Object.keys(preferences)).toHaveLength(32);
    expect(preferences).toMatchObject({
      'PET-NEW': { push: false, email: true },
      'ADVERTISE-NEW': { push: true, email: true },
      'RESERVATION-CREATED': { push: false, email: false },
      'VEHICLE-NEW': { push: true, email: false },
    });
  });
});
