import type { NotificationType } from '../../models/notification';

/** The lists of unread notifications that `PushNotificationService` keeps for the condominium. */
export type UnreadList =
  | 'feedNotifications'
  | 'gateNotifications'
  | 'condoResidentsNotifications'
  | 'condoResidencesNotifications'
  | 'reservationNotifications'
  | 'residenceNotifications'
  | 'advertisesNotifications';

/** Which notifications belong to a tile. */
export interface TileNotifications {
  /** The list that the tile's badge counts from. Without one, the tile has no badge. */
  readonly unreadList?: UnreadList;
  /**
   * The notification types that the badge counts. A tap on such a notification opens the tile. Tiles of occurrences have
   * none: their notifications are those about an occurrence of the tile's own type.
   */
  readonly notificationTypes?: readonly NotificationType[];
  /** Types that open the tile when tapped, but are not counted in its badge. */
  readonly alsoOpenedBy?: readonly string[];
}

const STAFF_CHANGES: readonly NotificationType[] = [
  'USER-NEW-CONDO-OWNER',
  'USER-NEW-CONDO-ADMIN',
  'USER-NEW-CONDO-GATEKEEPER',
  'USER-REMOVED-CONDO-ADMIN',
  'USER-REMOVED-CONDO-GATEKEEPER',
];

/** The types of tiles that deal with notifications. Give a type to several tiles only if each of them is to have a badge. */
export const TILE_TYPES = {
  PRIVATE: { unreadList: 'feedNotifications' },
  ADVICE: { unreadList: 'feedNotifications' },
  VOTING: { unreadList: 'feedNotifications', alsoOpenedBy: ['VOTING'] },
  GATE: { unreadList: 'gateNotifications' },

  'CONDO-RESIDENTS-NOTIFICATIONS': {
    unreadList: 'condoResidentsNotifications',
    notificationTypes: ['USER-NEW-CONDO-REQUESTER', 'USER-NEW-CONDO-USER', 'USER-REMOVED'],
    alsoOpenedBy: [...STAFF_CHANGES, 'USER-APPROVED'],
  },
  'MY-CONDO-NOTIFICATIONS': {
    unreadList: 'condoResidentsNotifications',
    notificationTypes: STAFF_CHANGES,
  },
  'CONDO-RESIDENCES-NOTIFICATIONS': {
    unreadList: 'condoResidencesNotifications',
    notificationTypes: [
      'USER-NEW-RESIDENCE-REQUESTER',
      'USER-NEW-RESIDENCE-USER',
      'USER-NEW-RESIDENCE-VOTER',
    ],
  },
  'USER-RESIDENCES-NOTIFICATIONS': {
    unreadList: 'residenceNotifications',
    notificationTypes: [
      'USER-NEW-RESIDENCE-REQUESTER',
      'USER-NEW-RESIDENCE-USER',
      'USER-NEW-RESIDENCE-VOTER',
    ],
  },
  'CONDO-RESERVATION-NOTIFICATIONS': {
    unreadList: 'reservationNotifications',
    notificationTypes: ['RESERVATION-CREATED', 'RESERVATION-CANCELED'],
  },
  'USER-RESERVATION-NOTIFICATIONS': {
    unreadList: 'reservationNotifications',
    notificationTypes: ['RESERVATION-APPROVED', 'RESERVATION-REJECTED'],
  },
  'ADVERTISE-NEW': { unreadList: 'advertisesNotifications', notificationTypes: ['ADVERTISE-NEW'] },
  'MAINTENANCE-TICKETS': { alsoOpenedBy: ['MAINTENANCE-TICKET-NEW'] },
  /** Opened by notifications that no other tile deals with. */
  'OPEN-URL': {},
} satisfies Record<string, TileNotifications>;

export type TileType = keyof typeof TILE_TYPES;
