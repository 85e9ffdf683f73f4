import { MaintenanceAction } from '../../models/maintenance';
import { withChanges } from '../../models/read';
import { FREQ_INTEGER_VALUES as FREQ, type Rule } from '../../models/recurrence';
import { dayjs, formatDate } from '../../util/dates';
import { dateToSave } from '../../util/days';
import { HOURS, MONTHS, WEEK_DAYS } from './rule-options';

/** The units of time in which an action can recur. */
export const FREQUENCIES = [
  { value: FREQ.year, text: 'Ano(s)' },
  { value: FREQ.month, text: 'Mês(es)' },
  { value: FREQ.week, text: 'Semana(s)' },
  { value: FREQ.day, text: 'Dia(s)' },
  { value: FREQ.hour, text: 'Hora(s)' },
];

export type ActionDraft = ReturnType<typeof actionDraft>;

/** The form's initial value: for a new action, or for one to edit. */
export function actionDraft(action?: MaintenanceAction) {
  const { name, description, obs, value, checklistItems } = action ?? new MaintenanceAction();
  const rule = action ? (action.rrule ?? ruleFromPeriod(action.frequency)) : {};
  const { freq = FREQ.month, interval = 1 } = rule;
  const isKnownFrequency = FREQUENCIES.some(frequency => frequency.value === freq);
  return {
    name,
    description,
    obs,
    value: value || null,
    checklistItems: [...checklistItems],
    freq: isKnownFrequency ? freq : null,
    interval: interval as number | null,
    dtstart: shownMoment(rule.dtstart),
    byweekday: WEEK_DAYS.selectionFor(rule.byweekday),
    bymonth: MONTHS.selectionFor(rule.bymonth),
    byhour: HOURS.selectionFor(freq === FREQ.hour ? rule.byhour : undefined),
  };
}

/** The action to save: a new one in the plan, or the edited one with the form's changes. */
export function actionFromDraft(draft: ActionDraft, plan: string, edited = new MaintenanceAction()) {
  return withChanges(edited, {
    name: draft.name,
    description: draft.description,
    obs: draft.obs,
    value: draft.value ?? 0,
    checklistItems: draft.checklistItems,
    maintenancePlan: edited.maintenancePlan || plan,
    rrule: ruleFromDraft(draft, edited.rrule),
  });
}

const shownMoment = (stored?: string) => formatDate(stored, 'YYYY-MM-DDTHH:mm');
const momentOf = (typed = '') => (typed ? dayjs(typed) : dayjs().startOf('hour')).toISOString();

function ruleFromDraft(draft: ActionDraft, previous: Rule | null): Rule {
  const { freq, interval, dtstart } = draft;
  return {
    freq: freq ?? undefined,
    interval: interval ? Math.trunc(interval) : undefined,
    dtstart: dateToSave(dtstart, previous?.dtstart, { shown: shownMoment, changed: momentOf }) || momentOf(),
    byweekday: WEEK_DAYS.limitFor(draft.byweekday),
    bymonth: MONTHS.limitFor(draft.bymonth),
    byhour: freq === FREQ.hour ? HOURS.limitFor(draft.byhour) : undefined,
    // Members that the form doesn't show, such as a number of repetitions, make sense only with the same frequency.
    others: freq === previous?.freq ? previous?.others : undefined,
  };
}

const HOUR_MS = 3_600_000;
/** From the longest to the shortest. A year has 365.2425 days, a month a twelfth of that. */
const PERIODS = [
  { freq: FREQ.year, length: 31_556_952_000 },
  { freq: FREQ.month, length: 2_629_746_000 },
  { freq: FREQ.week, length: 7 * 24 * HOUR_MS },
  { freq: FREQ.day, length: 24 * HOUR_MS },
];

/** Old actions have a period in milliseconds instead of a rule. Gives it in the longest unit that divides it evenly, else in hours. */
function ruleFromPeriod(period: number): Rule {
  const unit = PERIODS.find(({ length }) => period >= length && period % length === 0);
  if (!unit) return { freq: FREQ.hour, interval: period / HOUR_MS };
  return { freq: unit.freq, interval: period / unit.length };
}
