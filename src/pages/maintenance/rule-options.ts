/*
 * Defines the choices of week days, months and hours, each set with a text that stands for all of
 * them.
 */
import { LimitOptions } from './limit-options';

/** Options with consecutive numbers as their values. */
const numberedOptions = (texts: readonly string[], firstValue: number) =>
  texts.map((text, index) => ({ value: firstValue + index, text }));

/**
 * Monday is 0 and Sunday is 6, unlike `Date.getDay`, where Sunday is 0.
 */
export const WEEK_DAYS = new LimitOptions(
  numberedOptions(['Segunda', 'Terça', 'Quarta', 'Quinta', 'Sexta', 'Sábado', 'Domingo'], 0),
  'Todos os dias',
);

/**
 * January is 1 and December is 12, while `Date.getMonth` counts from 0.
 */
export const MONTHS = new LimitOptions(
  numberedOptions(
    [
      'Janeiro',
      'Fevereiro',
      'Março',
      'Abril',
      'Maio',
      'Junho',
      'Julho',
      'Agosto',
      'Setembro',
      'Outubro',
      'Novembro',
      'Dezembro',
    ],
    1,
  ),
  'Todos os meses',
);

/**
 * The values run from 0 to 23, and 7 is shown as "07h".
 */
export const HOURS = new LimitOptions(
  Array.from({ length: 24 }, (_, hour) => ({ value: hour, text: `${String(hour).padStart(2, '0')}h` })),
  'Todos os horários',
);
