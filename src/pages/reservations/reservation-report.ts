/*
 * Turns a list of bookings into the texts, columns, rows and total of a report. The bookings are
 * taken as given: the two dates only appear in the subtitle and filter nothing. Each booking gets
 * a row, pending ones included, although those are left out of the total.
 */
import type { Report } from '../../components/reports/report';
import type { Reservation, ReservationStatus } from '../../models/reservation';
import { dayjs } from '../../util/dates';
import { formatAmount } from '../../util/money';
import { STATUS_PLURALS } from './statuses';

export interface ReservationReportData {
  /** The first and the last day: "YYYY-MM-DD". */
  readonly initialDate: string;
  readonly finalDate: string;
  readonly reservations: readonly Reservation[];
  readonly condoName: string;
}

/**
 * The order here is the order of the counts in the report's line; a status without bookings still
 * appears, with 0.
 */
const COUNTED: ReservationStatus[] = ['APPROVED', 'PENDING', 'CANCELED', 'CANCELED_WITH_PENALTY', 'DONE'];
const EMPTY = ' - ';

export function buildReservationReport(data: ReservationReportData): Report {
  const { reservations } = data;
  // The day has no leading zero but the month does: "2024-03-01" becomes "1/03/2024".
  const [from, until] = [data.initialDate, data.finalDate].map(day => dayjs(day).format('D/MM/YYYY'));
  const counts = COUNTED.map(status => {
    const count = reservations.filter(booking => booking.status === status).length;
    return `${STATUS_PLURALS[status]}: ${count}`;
  });
  const charged = reservations.filter(
    booking => booking.isApproved() || booking.isDone() || booking.isCanceled(),
  );
  // A missing value counts as 0; a single undefined would turn the whole sum into NaN.
  const total = charged.reduce((sum, { value }) => sum + (value ?? 0), 0);
  return {
    title: data.condoName,
    subtitle: `Relatório de reservas de ${from} até ${until}`,
    lines: [`${counts.join(' | ')}.`],
    columns: [
      { head: 'Reservado por' },
      { head: 'Residência', width: 85 },
      { head: 'Local', width: 75 },
      { head: 'Status', width: 45 },
      { head: 'Data', width: 109 },
      { head: 'Valor', width: 71, align: 'right' },
    ],
    rows: reservations.map(booking => [
      booking.createdBy?.shortFullName.trim() || EMPTY,
      booking.unitName || EMPTY,
      booking.areaName || EMPTY,
      booking.statusLabel,
      booking.reservationDate,
      booking.value ? formatAmount(booking.value) : EMPTY,
    ]),
    total: ['TOTAL', '', '', '', '', formatAmount(total)],
    note: 'Obs: Os valores contabilizados são referentes às reservas aprovadas, canceladas e já concluídas contidas neste relatório.',
  };
}
