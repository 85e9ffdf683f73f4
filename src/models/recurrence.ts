import { toShownHour, toStoredHour } from '../util/hours';
import { type Body, isReply, type Reply, text } from './read';

export const FREQ_INTEGER_VALUES = { year: 0, month: 1, week: 2, day: 3, hour: 4 } as const;

/** By the code of the unit: its word for one, and for several. */
const FREQUENCY_LABELS = [
  ['ano', 'anos'],
  ['mês', 'meses'],
  ['semana', 'semanas'],
  ['dia', 'dias'],
  ['hora', 'horas'],
];

/** When something comes round. The service works out the dates. Where a list is absent, there is no limit. */
export interface Rule {
  readonly freq?: number;
  /** Every so many units; 1 where it is absent. */
  readonly interval?: number;
  readonly dtstart?: string;
  /** 0 is Monday. */
  readonly byweekday?: readonly number[];
  /** 1 is January. */
  readonly bymonth?: readonly number[];
  /** On the device's clock. Only the two functions below know that they are stored in UTC. */
  readonly byhour?: readonly number[];
  /** What another client has put in, such as a last day. */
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

/** "2 meses"; nothing for a unit that this app doesn't know. */
export function ruleLabel({ freq = -1, interval = 1 }: Rule): string {
  const words = FREQUENCY_LABELS[freq] as string[] | undefined;
  return words ? `${interval} ${words[interval > 1 ? 1 : 0]}` : '';
}

/** Of a list, or of a single one. */
function numbersIn(value: unknown): number[] | undefined {
  const numbers = [value].flat().map(text).filter(Boolean).map(Number).filter(Number.isFinite);
  return numbers.length ? numbers : undefined;
}
