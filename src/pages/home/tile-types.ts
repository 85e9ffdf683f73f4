import type { Notification, NotificationType } from '../../models/notification';
import type { PushNotificationService } from '../../services/push-notification.service';

export type Hub = Pick<
  PushNotificationService,
  | 'feedNotifications'
  | 'gateNotifications'
  | 'condoResidentsNotifications'
  | 'condoResidencesNotifications'
  | 'reservationNotifications'
  | 'residenceNotifications'
  | 'advertisesNotifications'
>;

export interface News {
  /** The list of the hub that holds what a tile of this type counts. */
  readonly counts?: keyof Hub;
  /** What it counts of that list. Without them: what is about an occurrence of the tile's type. */
  readonly events?: readonly NotificationType[];
  /** What leads here without being counted here. */
  readonly alsoOpenedBy?: readonly string[];
}

const STAFF_CHANGES: readonly NotificationType[] = [
  'USER-NEW-CONDO-OWNER',
  'USER-NEW-CONDO-ADMIN',
  'USER-NEW-CONDO-GATEKEEPER',
  'USER-REMOVED-CONDO-ADMIN',
  'USER-REMOVED-CONDO-GATEKEEPER',
];

/** What tiles deal with. A type stands on one tile only, unless each of its tiles has a badge of its own. */
export const NEWS = {
  PRIVATE: { counts: 'feedNotifications' },
  ADVICE: { counts: 'feedNotifications' },
  VOTING: { counts: 'feedNotifications', alsoOpenedBy: ['VOTING'] },
  GATE: { counts: 'gateNotifications' },
  'CONDO-RESIDENTS-NOTIFICATIONS': {
    counts: 'condoResidentsNotifications',
    events: ['USER-NEW-CONDO-REQUESTER', 'USER-NEW-CONDO-USER', 'USER-REMOVED'],
    alsoOpenedBy: [...STAFF_CHANGES, 'USER-APPROVED'],
  },
  'MY-CONDO-NOTIFICATIONS': { counts: 'condoResidentsNotifications', events: STAFF_CHANGES },
  'CONDO-RESIDENCES-NOTIFICATIONS': {
    counts: 'condoResidencesNotifications',
    events: ['USER-NEW-RESIDENCE-REQUESTER', 'USER-NEW-RESIDENCE-USER', 'USER-NEW-RESIDENCE-VOTER'],
  },
  'USER-RESIDENCES-NOTIFICATIONS': {
    counts: 'residenceNotifications',
    events: ['USER-NEW-RESIDENCE-REQUESTER', 'USER-NEW-RESIDENCE-USER', 'USER-NEW-RESIDENCE-VOTER'],
  },
  'CONDO-RESERVATION-NOTIFICATIONS': {
    counts: 'reservationNotifications',
    events: ['RESERVATION-CREATED', 'RESERVATION-CANCELED'],
  },
  'USER-RESERVATION-NOTIFICATIONS': {
    counts: 'reservationNotifications',
    events: ['RESERVATION-APPROVED', 'RESERVATION-REJECTED'],
  },
  'ADVERTISE-NEW': { counts: 'advertisesNotifications', events: ['ADVERTISE-NEW'] },
  'MAINTENANCE-TICKETS': { events: [], alsoOpenedBy: ['MAINTENANCE-TICKET-NEW'] },
  'OPEN-URL': { events: [] },
} satisfies Record<string, News>;

/** By what a tile finds its notifications. */
export interface TileNews {
  readonly type?: keyof typeof NEWS;
  /** Of gate occurrences. */
  readonly subType?: 'ACCESS' | 'DELIVERY';
}

/** Whether the notification is of the kind that the tile's page deals with. */
export function matches({ type, subType }: TileNews, { type: event, occurrence }: Notification): boolean {
  if (!type) return false;
  const { events }: News = NEWS[type];
  if (events) return events.some(each => each === event);
  if (subType) return !!occurrence?.isGateType() && occurrence.subType === subType;
  return occurrence?.type === type;
}
