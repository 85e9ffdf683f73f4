/*
 * Reads settings through a real Condo and checks both sides of the defaults: what fills the gaps
 * when little is sent, and what stays untouched when the service sends its own values.
 */
import { expect, test } from 'vitest';
import { Condo } from './condo';
import { liberationSettings } from './liberation-settings';

const read = (accessLiberation?: object) =>
  liberationSettings(new Condo({ generalParams: { accessLiberation } }));

// A maxDays of 0 counts as not sent, because `||` turns it into 180.
test.each([undefined, { maxDays: 0, useShouldCall: null }])('with %o nothing is demanded', sent => {
  expect(read(sent)).toMatchObject({
    maxDays: 180,
    useShouldCall: true,
    availableFields: { cpf: { available: true, required: false } },
    availableVisitorTypes: { VISITOR: true, AIRBNB: true },
    gateKeeperMustRegisterResidence: false,
    residentMustRegisterVisitorDocument: false,
  });
});

test('what the condominium says stands, and nothing is added to its tables', () => {
  const { maxDays, useShouldCall, availableFields, availableVisitorTypes } = read({
    maxDays: 30,
    useShouldCall: false,
    availableFields: { phone: { available: false }, cpf: { available: true, required: true } },
    availableVisitorTypes: { PROVIDER: false },
  });
  // VISITOR is absent because a table that was sent replaces the default one whole.
  expect([maxDays, useShouldCall, availableVisitorTypes]).toEqual([30, false, { PROVIDER: false }]);
  // Compared as entries, since toEqual ignores the order of an object's keys.
  expect(Object.entries(availableFields)).toEqual([
    ['phone', { available: false, required: false }],
    ['cpf', { available: true, required: true }],
  ]);
});
