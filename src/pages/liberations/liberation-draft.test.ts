/*
 * Checks which message problemOf gives for a draft, and how newDraft sets shouldCall. The cases
 * override fields of one sound draft, so a message comes from the overridden fields.
 */
import { expect, test } from 'vitest';
import { Condo } from '../../models/condo';
import { CondoContact } from '../../models/contact';
import { type LiberationDraft, newDraft, problemOf } from './liberation-draft';

const defaultHours = { startTime: '08:00', endTime: '17:00' };
const day = (startTime: string, endTime: string, checked = true) => [
  { day: 'FRIDAY' as const, checked, startTime, endTime },
];
/**
 * The period ends on the latest date the test allows, 2025-05-30, so one day more is the first to
 * fail.
 */
const sound: LiberationDraft = {
  ...newDraft(new Condo({}), 'r1', defaultHours),
  period: { startDate: '2025-05-16', endDate: '2025-05-30' },
  contacts: [new CondoContact('v1')],
};

// Cases with two errors fix the order: days and hours are reported before missing contacts. An end
// of 00:00 passes, although as text it sorts before 18:00.
test.each<[Partial<LiberationDraft>, string]>([
  [{}, 'none'],
  [{ days: day('08:00', '08:00') }, 'none'],
  [{ days: day('18:00', '00:00') }, 'none'],
  [{ days: day('08:00', '17:00', false), contacts: [] }, 'Nenhum dia da semana selecionado'],
  [{ days: day('18:00', '08:00'), contacts: [] }, 'Verifique os horários selecionados.'],
  [{ contacts: [] }, 'Adicione pelo menos uma pessoa'],
  [{ period: { startDate: '2025-05-16', endDate: '2025-05-31' } }, 'no máximo 14 dias de antecedência!'],
])('the problem of %j is "%s"', (changes, words) => {
  // problemOf returns undefined for a sound draft, so "none" gives toContain a text to search.
  expect(problemOf({ ...sound, ...changes }, '2025-05-30', 14) ?? 'none').toContain(words);
});

test('the gate calls, unless the condominium has facial recognition for visitors', () => {
  const withFaces = new Condo({ hardwareParams: { visitorsFacialFromUser: 'ENABLED' } });
  expect([sound.shouldCall, newDraft(withFaces, '', defaultHours).shouldCall]).toEqual([true, false]);
});
