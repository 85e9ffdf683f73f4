import { expect, test } from 'vitest';
import { Condo } from '../../models/condo';
import { User } from '../../models/user';
import { DeviceRequest } from './device-request';
import { deviceTypesOf } from './device-types';

test.each([
  [[], ''],
  [['linear', 'hikvision'], 'BM CT FACIAL RF TP'],
  [['controlId', 'utech'], 'BM CARD QR RF TP'],
  [['bravas', 'garen', 'zkteco', 'intelbras', 'alphadigi', 'intelbrasStandAlone'], 'BM CARD FACIAL QR RF SN'],
])('with the hardware of %j one can ask for "%s"', (makers, types) => {
  const condo = new Condo({
    linear: {},
    ...Object.fromEntries(makers.map(maker => [maker, { enabled: true }])),
  });
  expect(deviceTypesOf(condo).join(' ')).toBe(types);
});

test.each([
  ['condos', 'me', 'PENDING', true],
  ['condos', 'other', 'PENDING', false],
  ['condosJanitor', 'me', 'PENDING', true],
  ['condosJanitor', 'other', 'PENDING', false],
  ['condosGatekeeper', 'other', 'PENDING', true],
  ['condosAdmin', null, 'PENDING', true],
  ['condosOwner', 'me', 'APPROVED', false],
])(
  'somebody of %s and a request by %s that is %s: may handle it, %s',
  (role, createdBy, requestStatus, may) => {
    const user = new User({ _id: 'me', [role]: [{ _id: 'c' }], defaultCondo: { _id: 'c' } });
    expect(new DeviceRequest({ createdBy, requestStatus }).canBeHandledBy(user)).toBe(may);
  },
);
