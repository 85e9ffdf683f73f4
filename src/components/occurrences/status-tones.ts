import type { OccurrenceStatus } from '../../models/occurrence';
import type { Tone } from '../ui/status-chip';

/** The colour of an occurrence's edge and chip, whatever its kind. */
export const STATUS_TONES: Record<OccurrenceStatus, Tone> = {
  OPENED: 'info',
  PENDING: 'warning',
  CLOSED: 'success',
  CANCELED: 'danger',
};
