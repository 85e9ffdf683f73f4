import { MaintenanceAction } from '../../models/maintenance';
import { changed } from '../../models/read';
import { FREQ_INTEGER_VALUES as FREQ, type Rule } from '../../models/recurrence';
import { dayjs, formatDate } from '../../util/dates';
import { HOURS, MONTHS, WEEK_DAYS } from './rule-options';

export const FREQUENCIES = ['Ano(s)', 'Mês(es)', 'Semana(s)', 'Dia(s)', 'Hora(s)'].map((text, value) => ({
  value,
  text,
}));

const HOUR = 3_600_000;
/** Milliseconds, by the code of the unit; a year has 365.2425 days. */
const LENGTHS = [31_556_952_000, 2_629_746_000, 7 * 24 * HOUR, 24 * HOUR];

export type ActionDraft = ReturnType<typeof draftOf>;

/** What the form starts with. */
export function draftOf(action?: MaintenanceAction) {
  const { name, description, obs, value, checklistItems } = action ?? new MaintenanceAction();
  const rule: Rule = action ? (action.rrule ?? ruleOfPeriod(action.frequency)) : {};
  const { freq = FREQ.month, interval = 1 } = rule;
  return {
    name,
    description,
    obs,
    value: value || null,
    checklistItems: [...checklistItems],
    freq: freq in FREQUENCIES ? freq : null,
    interval: interval as number | null,
    dtstart: formatDate(rule.dtstart, 'YYYY-MM-DDTHH:mm'),
    byweekday: WEEK_DAYS.ticks(rule.byweekday),
    bymonth: MONTHS.ticks(rule.bymonth),
    byhour: HOURS.ticks(freq === FREQ.hour ? rule.byhour : undefined),
  };
}

/** The action as it is to be saved. */
export function actionOf(draft: ActionDraft, plan: string, action = new MaintenanceAction()) {
  const { name, description, obs, checklistItems, freq, interval } = draft;
  const rrule: Rule = {
    freq: freq ?? undefined,
    interval: interval ? Math.trunc(interval) : undefined,
    dtstart: (draft.dtstart ? dayjs(draft.dtstart) : dayjs().startOf('hour')).toISOString(),
    byweekday: WEEK_DAYS.limit(draft.byweekday),
    bymonth: MONTHS.limit(draft.bymonth),
    byhour: freq === FREQ.hour ? HOURS.limit(draft.byhour) : undefined,
    // What the form doesn't show stays, as long as the unit does for which it was meant.
    others: freq === action.rrule?.freq ? action.rrule.others : undefined,
  };
  const maintenancePlan = action.maintenancePlan || plan;
  return changed(action, {
    name,
    description,
    obs,
    checklistItems,
    value: draft.value ?? 0,
    maintenancePlan,
    rrule,
  });
}

/** An old action's period, in the largest unit that measures it evenly. */
function ruleOfPeriod(period: number): Rule {
  const freq = LENGTHS.findIndex(length => period >= length && period % length === 0);
  return freq < 0 ? { freq: FREQ.hour, interval: period / HOUR } : { freq, interval: period / LENGTHS[freq] };
}
