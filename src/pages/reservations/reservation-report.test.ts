/*
 * Checks the report builder with Reservation models made from raw objects, so the model's
 * conversions are tested along with it. The first test looks at the subtitle, the status line and
 * the total, the second at whole rows.
 */
import { expect, test } from 'vitest';
import { Reservation } from '../../models/reservation';
import { buildReservationReport } from './reservation-report';

const reportOf = (...sent: object[]) =>
  buildReservationReport({
    initialDate: '2024-03-01',
    finalDate: '2024-03-31',
    condoName: 'Acácias',
    reservations: sent.map(each => new Reservation(each)),
  });

test('all statuses are counted, and all but the pending ones summed', () => {
  // Summed are 999000.1 + 0.2 + 99.70 + 900 = 1,000,000. The approved booking without a value adds
  // nothing, the pending 500 stays out, and the text '99.70' must count as a number.
  const report = reportOf(
    { status: 'APPROVED', value: 999_000.1 },
    { status: 'APPROVED' },
    { status: 'PENDING', value: 500 },
    { status: 'CANCELED', value: 0.2 },
    { status: 'CANCELED_WITH_PENALTY', value: '99.70' },
    { status: 'DONE', value: 900 },
  );
  expect(report.subtitle).toBe('Relatório de reservas de 1/03/2024 até 31/03/2024');
  expect(report.lines).toEqual([
    'Aprovadas: 2 | Pendentes: 1 | Canceladas: 1 | Canceladas com multa: 1 | Concluídas: 1.',
  ]);
  expect(report.total?.at(-1)).toBe('R$ 1.000.000,00');
  expect(reportOf().total?.at(-1)).toBe('R$ 0,00');
});

test('a row names what the service still has', () => {
  const times = { startDate: '2024-03-05T08:00:00.000Z', endDate: '2024-03-05T12:00:00.000Z' };
  const whole = {
    createdBy: { firstName: 'Maria', lastName: 'da Silva Souza' },
    residence: { _id: 'u', identification: '101A' },
    reservationLocal: { name: 'Quadra' },
  };
  // A residence that is only an identifier has no name to show, and a value of 0 gives the dash as
  // well.
  const gone = { createdBy: null, residence: 'u', reservationLocal: null };
  const { rows } = reportOf(
    { ...times, ...whole, status: 'PENDING', value: 1500 },
    { ...times, ...gone, status: 'DONE', value: 0 },
  );
  expect(rows).toEqual([
    ['Maria Souza', '101A', 'Quadra', 'Pendente', '05/03/24 - 08:00 até 12:00', 'R$ 1.500,00'],
    [' - ', ' - ', ' - ', 'Concluída', '05/03/24 - 08:00 até 12:00', ' - '],
  ]);
});
