/*
 * Converts between a liberation, the draft in the form and the body that is sent. newDraft and
 * draftOf make a draft, problemOf looks for the first error in it, and bodyOf writes the body.
 * These functions share no state. The day rows are derived from the period, so whoever changes the
 * period must derive the rows again.
 */
import type { Condo } from '../../models/condo';
import type { CondoContact } from '../../models/contact';
import type { GateOccurrence } from '../../models/occurrence';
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

/** A draft for today. With facial recognition for visitors, the gate calls only if the resident switches it on. */
export function newDraft(condo: Condo, residence: string, defaultHours: Hours): LiberationDraft {
  const today = dayIn(condo.timeZone);
  const period = { startDate: today, endDate: today };
  const shouldCall = condo.hardwareParams.visitorsFacialFromUser !== 'ENABLED';
  const days = rowsOf(period, defaultHours);
  return { residence, description: '', shouldCall, period, days, contacts: [] };
}

export function draftOf(liberation: GateOccurrence, defaultHours: Hours): LiberationDraft {
  const startDate = dayOf(liberation.startDate ?? undefined);
  // A liberation without an end date gets a period of one day, its start date.
  const period = { startDate, endDate: dayOf(liberation.endDate) || startDate };
  return {
    residence: idOf(liberation.residence),
    description: liberation.description,
    shouldCall: liberation.shouldCall,
    period,
    days: savedRowsOf(period, defaultHours, liberation.daysAllowed),
    contacts: liberation.condoContacts,
  };
}

/** The message about the first error that keeps the draft from being saved; undefined without one. */
export function problemOf({ days, contacts, period }: LiberationDraft, maxDate: Day, maxDays: number) {
  // Unchecked days are left out here, so their hours can't cause an error.
  const allowed = toDaysAllowed(days);
  if (!allowed.length) return 'Nenhum dia da semana selecionado';
  // The times are compared as text, which follows the clock only with two-digit hours: "08:00" is
  // less than "18:00", but "8:00" wouldn't be. Equal times pass.
  if (allowed.some(({ startTime, endTime }) => startTime > endTime)) {
    return 'Verifique os horários selecionados. O horário de ínicio não pode ser maior que o horário final';
  }
  if (!contacts.length) return 'Adicione pelo menos uma pessoa';
  // Dates with the year first also sort as text, so "2025-05-31" is after "2025-05-30". The last
  // date itself is allowed.
  return period.endDate > maxDate
    ? `A liberação pode ter no máximo ${maxDays} dias de antecedência!`
    : undefined;
}

/**
 * The fixed values are the same in each body, so two bodies differ only where their drafts do. The
 * status is OPENED even for a liberation that has another one.
 */
export function bodyOf(draft: LiberationDraft): Body {
  return {
    title: 'Liberação de visitante',
    description: draft.description,
    pictures: [],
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
