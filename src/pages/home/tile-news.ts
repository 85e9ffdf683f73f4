import type { Notification, NotificationType } from '../../models/notification';
import { sameId } from '../../models/read';
import type { User } from '../../models/user';
import type { PushNotificationService } from '../../services/push-notification.service';
import type { DashboardTile, Sections } from './tiles';

type Hub = Pick<
  PushNotificationService,
  | 'feedNotifications'
  | 'gateNotifications'
  | 'condoResidentsNotifications'
  | 'condoResidencesNotifications'
  | 'reservationNotifications'
  | 'residenceNotifications'
  | 'advertisesNotifications'
>;

interface News {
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
const NEWS = {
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

/** The unread notifications of every tile that has some. */
export function badgesOf({ admin, gate, residents }: Sections, hub: Hub, user: User) {
  const badges = new Map<DashboardTile, readonly Notification[]>();
  const units = user.getResidences();
  const concernsUser = ({ occurrence }: Notification) =>
    user.isUser() ||
    !!occurrence?.viewers.residences.some(viewer => units.some(unit => sameId(unit, viewer)));
  for (const { tiles } of [admin, gate, residents]) {
    for (const tile of tiles) {
      const { counts }: News = tile.type ? NEWS[tile.type] : {};
      const counted = counts ? hub[counts]().filter(each => matches(tile, each)) : [];
      const isOfUnit = tile.type === 'GATE' && tiles === residents.tiles;
      badges.set(tile, isOfUnit ? counted.filter(concernsUser) : counted);
    }
  }
  return badges;
}

/** News of occurrences that no tile leads to: nobody could ever read them. */
export function unreachable({ admin, gate, residents }: Sections, feed: readonly Notification[]) {
  const types = new Set(
    [admin, gate, residents].flatMap(({ tiles }) => tiles.map(({ type }) => type as string)),
  );
  return feed.filter(({ occurrence }) => occurrence && !types.has(occurrence.type));
}

const NO_ACCESS = 'Você não possui acesso ou esta ocorrência não existe';
const NO_ACTION = 'Não existe ação para esta notificação';

/** Where a tapped notification leads: to a tile, else to words that say why not, or nowhere. */
export function destinationOf(
  notification: Notification,
  { admin, gate, residents }: Sections,
  user: User,
): DashboardTile | string | undefined {
  const isAboutIt = (tile: DashboardTile) => matches(tile, notification);
  if (notification.isFor('gate')) {
    const tiles = user.isUser() ? residents.tiles : [...admin.tiles, ...gate.tiles];
    return tiles.find(isAboutIt) ?? NO_ACCESS;
  }
  const tiles = [...admin.tiles, ...residents.tiles, ...gate.tiles];
  if (notification.isFor('feed', user.getResidences())) {
    return notification.occurrence ? tiles.find(isAboutIt) : NO_ACCESS;
  }
  if (notification.isUserApprovedOnCondo() && !user.isManager()) return undefined;
  const tile = tiles.find(each => isOpenedBy(each, notification));
  if (tile || notification.isFor('reservation') || notification.isFor('maintenance')) return tile;
  return residents.tiles.find(({ type }) => type === 'OPEN-URL') ?? NO_ACTION;
}

function isOpenedBy(tile: DashboardTile, { type }: Notification): boolean {
  const { events = [], alsoOpenedBy = [] }: News = tile.type ? NEWS[tile.type] : {};
  return [...events, ...alsoOpenedBy].some(each => each === type);
}
