import type { ReservationStatus } from '../../models/reservation';

/** The names of the statuses in filters and in the report. */
export const STATUS_PLURALS: Readonly<Record<ReservationStatus, string>> = {
  APPROVED: 'Aprovadas',
  PENDING: 'Pendentes',
  DONE: 'Concluídas',
  CANCELED: 'Canceladas',
  CANCELED_WITH_PENALTY: 'Canceladas com multa',
};

export const statusOptions = (statuses: readonly ReservationStatus[]) =>
  statuses.map(value => ({ value, text: STATUS_PLURALS[value] }));
