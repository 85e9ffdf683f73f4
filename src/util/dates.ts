import dayjs from 'dayjs/esm';
import 'dayjs/esm/locale/pt-br';
import localizedFormat from 'dayjs/esm/plugin/localizedFormat';
import relativeTime from 'dayjs/esm/plugin/relativeTime';

dayjs.extend(localizedFormat);
dayjs.extend(relativeTime);
dayjs.locale('pt-br');

/** Take it from here, not from its package, and it speaks Portuguese. */
export { dayjs };

/** As date fields show them; running text has its month names from dayjs. */
export const MONTH_NAMES = [
  ...['janeiro', 'fevereiro', 'março', 'abril', 'maio', 'junho'],
  ...['julho', 'agosto', 'setembro', 'outrubro', 'novembro', 'dezembro'],
];

export type DateValue = string | number | Date | dayjs.Dayjs | null | undefined;

/** Every way in which the app writes a date. "LL" reads "5 de maio de 2024". */
export type DateFormat =
  | 'DD/MM'
  | 'DD/MM/YY'
  | 'DD/MM/YYYY'
  | 'DD/MM/YYYY - HH[h]'
  | 'DD/MM/YY HH:mm'
  | 'DD/MM/YY - HH:mm'
  | 'DD/MM/YY - HH:mm:ss'
  | 'DD/MM/YYYY HH:mm'
  | 'DD/MM/YYYY [ás] HH:mm'
  | 'DD/MM/YYYY [às] HH:mm'
  | 'DD/MM/YYYY - HH:mm:ss'
  | 'DD/MM/YYYY - dddd'
  | 'DD/MMMM'
  | 'MMMM/YYYY'
  | 'HH:mm'
  | 'HH:mm DD/MM/YY'
  | 'HH:mm DD/MM/YYYY'
  | 'ddd[,] DD/MMM/YY'
  | 'LL'
  | 'LLLL'
  | 'YYYY-MM-DDTHH:mm'
  | 'YYYY-MM-DD';

/** In the zone of the device. What is no date gives "". */
export function formatDate(value: DateValue, format: DateFormat = 'DD/MM/YYYY') {
  return write(value, date => date.format(format));
}

/** "outrubro, 2024", as the month pickers show it. */
export function formatMonth(value: DateValue) {
  return write(value, date => `${MONTH_NAMES[date.month()]}, ${date.year()}`);
}

/** "há 2 horas" */
export function timeAgo(value: DateValue) {
  return write(value, date => date.fromNow());
}

/** "2 horas", rounded. */
export function durationInWords(milliseconds: number) {
  return write(milliseconds, end => end.from(0, true));
}

function write(value: DateValue, text: (date: dayjs.Dayjs) => string) {
  const date = dayjs(value ?? null);
  return date.isValid() ? text(date) : '';
}
