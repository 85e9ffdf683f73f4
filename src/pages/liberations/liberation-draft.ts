import type { Condo } from '../../models/condo';
import type { CondoContact } from '../../models/contact';
import type { GateOccurrence, Occurrence } from '../../models/occurrence';
import { type Body, idOf } from '../../models/read';
import { type Day, dayIn, dayOf, type Period } from '../../util/days';
import { type DayRow, type Hours, rowsOf, savedRowsOf, toDaysAllowed } from './schedule';

/** What the form of a liberation holds. */
export interface LiberationDraft {
  readonly residence: string;
  readonly description: string;
  readonly shouldCall: boolean;
  readonly period: Period;
  readonly days: DayRow[];
  readonly contacts: CondoContact[];
}

/** For today. Where visitors come in by their face, nobody is called unless the resident asks for it. */
export function newDraft(condo: Condo, residence: string, usual: Hours): LiberationDraft {
  const today = dayIn(condo.timeZone);
  const period = { startDate: today, endDate: today };
  const shouldCall = condo.hardwareParams.visitorsFacialFromUser !== 'ENABLED';
  return { residence, description: '', shouldCall, period, days: rowsOf(period, usual), contacts: [] };
}

export function draftOf(liberation: GateOccurrence, usual: Hours): LiberationDraft {
  const { residence, description, shouldCall, startDate, endDate, daysAllowed, condoContacts } = liberation;
  const first = dayOf(startDate ?? undefined);
  const period = { startDate: first, endDate: dayOf(endDate) || first };
  const days = savedRowsOf(period, usual, daysAllowed);
  return { residence: idOf(residence), description, shouldCall, period, days, contacts: condoContacts };
}

/** The first thing that keeps it from being saved. */
export function problemOf({ days, contacts, period }: LiberationDraft, maxDate: Day, maxDays: number) {
  const allowed = toDaysAllowed(days);
  if (!allowed.length) return 'Nenhum dia da semana selecionado';
  if (allowed.some(({ startTime, endTime }) => startTime > endTime)) {
    return 'Verifique os horários selecionados. O horário de ínicio não pode ser maior que o horário final';
  }
  if (!contacts.length) return 'Adicione pelo menos uma pessoa';
  return period.endDate > maxDate
    ? `A liberação pode ter no máximo ${maxDays} dias de antecedência!`
    : undefined;
}

/** The form shows no pictures: an edited liberation keeps those that it has by now. */
export function bodyOf(draft: LiberationDraft, now?: Occurrence): Body {
  return {
    title: 'Liberação de visitante',
    description: draft.description,
    pictures: now?.pictures.map(idOf) ?? [],
    type: 'GATE',
    status: 'OPENED',
    residence: draft.residence,
    subType: 'ACCESS',
    ...draft.period,
    condoContacts: draft.contacts.map(idOf),
    shouldCall: draft.shouldCall,
    daysAllowed: toDaysAllowed(draft.days),
  };
}
