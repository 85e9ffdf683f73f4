import type { OccurrenceStatus } from '../../models/occurrence';
import type { Tone } from '../ui/status-chip';

/** The colour of the card's edge and the status chip, for all types of occurrence. */
export const STATUS_TONES: Record<OccurrenceStatus, Tone> = {
  OPENED: 'info',
  PENDING: 'warning',
  CLOSED: 'success',
  CANCELED: 'danger',
};
