import { LimitOptions } from './limit-options';

const numbered = (texts: string, first: number) =>
  texts.split(' ').map((text, place) => ({ value: first + place, text }));

export const WEEK_DAYS = new LimitOptions(
  numbered('Segunda Terça Quarta Quinta Sexta Sábado Domingo', 0),
  'Todos os dias',
);

export const MONTHS = new LimitOptions(
  numbered('Janeiro Fevereiro Março Abril Maio Junho Julho Agosto Setembro Outubro Novembro Dezembro', 1),
  'Todos os meses',
);

export const HOURS = new LimitOptions(
  Array.from({ length: 24 }, (_, value) => ({ value, text: `${String(value).padStart(2, '0')}h` })),
  'Todos os horários',
);
