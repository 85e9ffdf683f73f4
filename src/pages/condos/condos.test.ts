/*
 * Checks the plain functions behind the condominium pages: switches to and from parameters, the
 * general data to and from the form, the grouping of staff, and the texts that confirm a change of
 * role. None of them needs a component or a server, so the tests call them directly with small
 * models.
 */
import { describe, expect, test } from 'vitest';
import { Condo } from '../../models/condo';
import { File } from '../../models/file';
import { User } from '../../models/user';
import { createUpdate, generalData } from './general-data';
import { groupByRole } from './staff';
import { assignmentTexts, removalTexts } from './staff-change-texts';
import { createSwitches, toParams, toSwitchValues } from './switches';

describe('the switches', () => {
  const switches = createSwitches(new Condo({}));

  test('keep what applies to parameters without a value', () => {
    // Goes from no parameters to switch values and back, which shows the default of each switch.
    // The length check proves that no switch loses its parameter, and the filter leaves just the
    // defaults other than `ENABLED`.
    const params = toParams(switches, toSwitchValues(switches, {}));
    expect(Object.keys(params)).toHaveLength(switches.length);
    expect(Object.entries(params).filter(([, value]) => value !== 'ENABLED')).toEqual([
      ['newUsers', 'NEED_REQUEST'],
      ['privateOccurrencesCreation', 'ONLY_ADMINS'],
      ['residentsOccurrencesCreation', 'DISABLED'],
      ['commentsModeration', 'REQUIRED'],
      ['residenceCreation', 'PROHIBITED'],
      ['finance', 'ONLY_ADMINS'],
      ['maintenanceTicketsVisibility', 'RESTRICTED'],
      ['searchable', 'DISABLED'],
    ]);
  });

  // On does not always mean `ENABLED`: `commentsModeration` is on at `NONE`. A value that the
  // switch does not know, such as `SOMETIMES`, counts as off.
  test.each([
    ['newUsers', 'NO_NEED_REQUEST', false],
    ['commentsModeration', 'NONE', true],
    ['pets', 'DISABLED', false],
    ['pets', 'SOMETIMES', false],
    ['searchable', 'ENABLED', true],
  ])('%s at %s is on: %s', (name, value, isOn) => {
    expect(toSwitchValues(switches, { [name]: value })[name]).toBe(isOn);
  });
});

describe('the general data', () => {
  const condo = new Condo({
    cnpj: '01222333000181',
    zipCode: '13024500',
    phones: ['1932145500', '19999990000'],
    pictures: [{ _id: 'front' }, { _id: 'garden' }],
  });

  test('are formatted for the form', () => {
    expect(generalData(condo)).toMatchObject({
      cnpj: '01.222.333/0001-81',
      zipCode: '13024-500',
      phone: '(19) 3214-5500',
    });
  });

  test('are saved where they were changed, and replace only the first phone and picture', () => {
    // The new phone loses its spaces and takes the first place, while the second number stays. The
    // picture does the same, with `new` in place of `front` and `garden` kept.
    const changes = { cnpj: '01.222.333/0001-81', phone: '0800 123 4567', picture: new File({ _id: 'new' }) };
    expect(createUpdate(condo, changes).body).toEqual({
      cnpj: '01222333000181',
      phones: ['08001234567', '19999990000'],
      pictures: ['new', 'garden'],
    });
    // Phones and pictures that were not changed are left out of the body altogether, so the update
    // does not touch them.
    expect(createUpdate(condo, { name: 'Acácias' }).body).toEqual({ name: 'Acácias' });
  });
});

describe('the staff', () => {
  test('has one owner, and people under each role that they have here', () => {
    // A role can be held as a plain id or as an object with an `_id`, and both have to match
    // `here`.
    const both = new User({ _id: 'a', condosOwner: ['here'], condosAdmin: [{ _id: 'here' }] });
    // This user also owns the condominium, yet the result lists only the first owner. The
    // gatekeeper role belongs to another condominium and must not count.
    const second = new User({ _id: 'b', condosOwner: ['here'], condosGatekeeper: ['elsewhere'] });
    expect(groupByRole([both, second], 'here')).toEqual({
      owner: [both],
      admin: [both],
      gatekeeper: [],
      janitor: [],
    });
  });

  const vila = new Condo({ customLabels: { condo: { singular: 'vila' }, janitor: { singular: '' } } });

  // `ownRoleChanged` is expected in two cases: handing over the ownership, and removing one's own
  // admin role. Removing oneself as gatekeeper gives none, because that takes the user out of the
  // condominium and not to another role.
  test.each([
    [assignmentTexts(vila, 'janitor', 'Ana'), 'de definir Ana como zelador deste(a) vila?', undefined],
    [assignmentTexts(vila, 'admin', 'Ana'), 'Ana como o administrador deste(a) vila?', undefined],
    [assignmentTexts(vila, 'owner', 'Ana'), 'vila?\nVocê perderá os privilégios', 'Síndico alterado'],
    [
      removalTexts(vila, 'admin', 'Ana', false),
      'de Ana? Este usuário será redefinido para condômino.',
      undefined,
    ],
    [removalTexts(vila, 'admin', 'Ana', true), 'deixar de ser um administrador?', 'Perfil alterado'],
    [removalTexts(vila, 'gatekeeper', 'Ana', true), 'será REMOVIDO do(a) vila.', undefined],
  ])('change %# names its consequence', ({ confirm, ownRoleChanged }, message, expected) => {
    expect(confirm.message).toContain(message);
    expect(ownRoleChanged).toBe(expected);
  });
});
