import { expect, test } from 'vitest';
import { Condo } from './condo';
import type { Feature } from './condo-settings';

const ON_BY_DEFAULT: Feature[] = ['accessControl', 'gateNotebook', 'pets', 'voting'];
const OFF_BY_DEFAULT: Feature[] = [
  'cameras',
  'deliveriesTracking',
  'gateChat',
  'intercom',
  'residenceHardwareEventsHistory',
  'virtualKey',
];

test.each([
  ['no parameters', {}, OFF_BY_DEFAULT],
  ['only its identifier', 'c', OFF_BY_DEFAULT],
  ['only pets switched off', { params: { pets: 'DISABLED' } }, ['pets']],
  ['empty parameters', { params: {} }, []],
])('a condominium with %s hides %j', (_, sent, hidden) => {
  const condo = new Condo(sent);
  expect([...ON_BY_DEFAULT, ...OFF_BY_DEFAULT].filter(feature => condo.isDisabled(feature))).toEqual(hidden);
});

test.each([
  [{}, [true, false, false, false, false, false]],
  [undefined, [true, false, false, true, false, false]],
  [
    {
      newUsers: 'NO_NEED_REQUEST',
      publicOccurrencesCreation: 'ANYONE',
      privateOccurrencesCreation: 'ANYONE',
      residentsOccurrencesCreation: 'ENABLED',
      residenceCreation: 'PERMITTED',
      finance: 'ANYONE',
    },
    [false, true, true, true, true, true],
  ],
])('with the parameters %j the rules say %j', (params, rules) => {
  const condo = new Condo({ params });
  expect([
    condo.needAccessRequest(),
    condo.canCreatePublicOccurrence(),
    condo.canCreatePrivateOccurrence(),
    condo.canResidentsCreateOccurrence(),
    condo.canCreateResidence(),
    condo.anyoneViewFinance(),
  ]).toEqual(rules);
});

test('labels that are missing get their usual words, and so do empty ones', () => {
  const condo = new Condo({
    customLabels: {
      residence: { singular: 'bloco', plural: 'blocos' },
      owner: { singular: '' },
      admin: null,
    },
  });
  expect(condo.label('residence', { plural: true, capital: true })).toBe('Blocos');
  expect([condo.label('owner'), condo.label('admin'), condo.label('condo')]).toEqual([
    'síndico',
    'administrador',
    'condomínio',
  ]);
  expect(new Condo({}).label('resident', { plural: true })).toBe('condôminos');
  expect(new Condo('c').label('resident', { capital: true, otherwise: 'morador' })).toBe('Morador');
});

test('settings keep what the app does not know, and have every value it asks for', () => {
  const condo = new Condo({
    hardwareParams: { visitorPrintedQrCode: true, newSwitch: 1 },
    linear: { enabled: true },
  });
  expect(condo.hardwareParams).toMatchObject({
    visitorPrintedQrCode: true,
    newSwitch: 1,
    visitorsFacialFromUser: 'DISABLED',
    visitorsQRCodeFromGatekeeperDefaultTime: 1440,
  });
  expect([condo.isHardwareEnabled(), new Condo({ zkteco: { enabled: true } }).isHardwareEnabled()]).toEqual([
    true,
    false,
  ]);
});
