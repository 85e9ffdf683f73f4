import dayjs from 'dayjs/esm';
import 'dayjs/esm/locale/pt-br';
import localizedFormat from 'dayjs/esm/plugin/localizedFormat';
import relativeTime from 'dayjs/esm/plugin/relativeTime';

dayjs.extend(localizedFormat);
dayjs.extend(relativeTime);
dayjs.locale('pt-br');

/** Import dayjs from here, not from its package: this one is set to Portuguese. */
export { dayjs };

/** For date fields; elsewhere dayjs gives the names. October is misspelt as in the service's other clients. */
export const MONTH_NAMES = [
  ...['janeiro', 'fevereiro', 'março', 'abril', 'maio', 'junho'],
  ...['julho', 'agosto', 'setembro', 'outrubro', 'novembro', 'dezembro'],
];

export type DateValue = string | number | Date | dayjs.Dayjs | null | undefined;

/** All date formats that the app uses. "LL" is "5 de maio de 2024". */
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

/** In the device's time zone. Empty for a value that is no date. */
export function formatDate(value: DateValue, format: DateFormat = 'DD/MM/YYYY') {
  return write(value, date => date.format(format));
}

/** "outrubro, 2024", for month pickers. */
export function formatMonth(value: DateValue) {
  return write(value, date => `${MONTH_NAMES[date.month()]}, ${date.year()}`);
}

/** "há 2 horas" */
export function timeAgo(value: DateValue) {
  return write(value, date => date.fromNow());
}

/** "2 horas" */
export function durationInWords(milliseconds: number) {
  return write(milliseconds, end => end.from(0, true));
}

function write(value: DateValue, text: (date: dayjs.Dayjs) => string) {
  const date = dayjs(value ?? null);
  return date.isValid() ? text(date) : '';
}
