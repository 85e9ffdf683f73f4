import { toShownHour, toStoredHour } from '../util/hours';
import { type Body, isReply, type Reply, text } from './read';

export const FREQ_INTEGER_VALUES = { year: 0, month: 1, week: 2, day: 3, hour: 4 } as const;

/** By `freq`: the unit's singular and plural. */
const FREQUENCY_LABELS = [
  ['ano', 'anos'],
  ['mês', 'meses'],
  ['semana', 'semanas'],
  ['dia', 'dias'],
  ['hora', 'horas'],
];

/** A recurrence rule. The service computes its dates. A list that is missing sets no restriction. */
export interface Rule {
  readonly freq?: number;
  /** Every how many units; 1 by default. */
  readonly interval?: number;
  readonly dtstart?: string;
  /** 0 is Monday. */
  readonly byweekday?: readonly number[];
  /** 1 is January. */
  readonly bymonth?: readonly number[];
  /** In the device's time zone. `readRule` and `writeRule` convert them from and to UTC. */
  readonly byhour?: readonly number[];
  /** Members that this app doesn't use, such as an end date, kept for saving. */
  readonly others?: Reply;
}

export function readRule(value: unknown): Rule | null {
  if (!isReply(value)) return null;
  const { freq, interval, dtstart, byweekday, bymonth, byhour, ...others } = value;
  return {
    freq: numbersIn(freq)?.[0],
    interval: numbersIn(interval)?.[0],
    dtstart: text(dtstart) || undefined,
    byweekday: numbersIn(byweekday),
    bymonth: numbersIn(bymonth),
    byhour: numbersIn(byhour)?.map(toShownHour),
    others,
  };
}

export function writeRule({ others, ...rule }: Rule): Body {
  const members = Object.entries({ ...others, ...rule, byhour: rule.byhour?.map(toStoredHour) });
  return Object.fromEntries(members.filter(([, member]) => String(member ?? '') !== ''));
}

/** "2 meses"; empty for an unknown unit. */
export function ruleLabel({ freq = -1, interval = 1 }: Rule): string {
  const words = FREQUENCY_LABELS[freq] as string[] | undefined;
  return words ? `${interval} ${words[interval > 1 ? 1 : 0]}` : '';
}

/** Accepts an array or a single number. */
function numbersIn(value: unknown): number[] | undefined {
  const numbers = [value].flat().map(text).filter(Boolean).map(Number).filter(Number.isFinite);
  return numbers.length ? numbers : undefined;
}
