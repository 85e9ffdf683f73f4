import type { Notification } from '../../models/notification';
import type { Occurrence } from '../../models/occurrence';
import { sameId } from '../../models/read';
import type { User } from '../../models/user';
import type { PushNotificationService } from '../../services/push-notification.service';
import { TILE_TYPES, type TileNotifications, type UnreadList } from './tile-types';
import type { DashboardTile, Sections } from './tiles';

type UnreadLists = Pick<PushNotificationService, UnreadList>;

/** The unread notifications of each tile. Its badge shows how many they are, and its page is opened with them. */
export function unreadByTile({ admin, gate, residents }: Sections, lists: UnreadLists, user: User) {
  const byTile = new Map<DashboardTile, readonly Notification[]>();
  for (const tile of [...admin.tiles, ...gate.tiles]) byTile.set(tile, unreadOf(tile, lists));
  for (const tile of residents.tiles) {
    const unread = unreadOf(tile, lists);
    // Without the resident role, a user counts here only what concerns a unit of their own.
    byTile.set(tile, tile.type === 'GATE' ? unread.filter(each => concernsResident(each, user)) : unread);
  }
  return byTile;
}

function unreadOf(tile: DashboardTile, lists: UnreadLists): readonly Notification[] {
  const { unreadList, notificationTypes } = settingsOf(tile);
  if (!unreadList) return [];
  return lists[unreadList]().filter(({ type, occurrence }) =>
    notificationTypes ? notificationTypes.some(each => each === type) : showsOccurrence(tile, occurrence),
  );
}

function concernsResident({ occurrence }: Notification, user: User): boolean {
  if (user.isUser()) return true;
  const addressees = occurrence?.viewers.residences ?? [];
  return addressees.some(unit => user.getResidences().some(own => sameId(own, unit)));
}

/** The notifications about occurrences for which there is no tile, and so no page where they could be read. */
export function notificationsWithoutTile(
  { admin, gate, residents }: Sections,
  notifications: readonly Notification[],
): Notification[] {
  const tiles = [...admin.tiles, ...gate.tiles, ...residents.tiles];
  return notifications.filter(
    ({ occurrence }) => occurrence && !tiles.some(({ type }) => type === occurrence.type),
  );
}

const NO_ACCESS = 'Você não possui acesso ou esta ocorrência não existe';
const NO_ACTION = 'Não existe ação para esta notificação';

/** The tile that a tapped notification opens. Where there is none: the message that says so, or nothing at all. */
export function destinationOf(
  notification: Notification,
  { admin, gate, residents }: Sections,
  user: User,
): DashboardTile | string | undefined {
  const { occurrence } = notification;
  if (notification.isFor('gate')) {
    const tiles = user.isUser() ? residents.tiles : [...admin.tiles, ...gate.tiles];
    return tiles.find(tile => showsOccurrence(tile, occurrence)) ?? NO_ACCESS;
  }

  const tiles = [...admin.tiles, ...residents.tiles, ...gate.tiles];
  if (notification.isFor('feed', user.getResidences())) {
    return occurrence ? tiles.find(tile => showsOccurrence(tile, occurrence)) : NO_ACCESS;
  }

  if (notification.isUserApprovedOnCondo() && !user.isManager()) return undefined;
  const tile = tiles.find(each => isOpenedBy(each, notification));
  if (tile) return tile;
  if (notification.isFor('reservation') || notification.isFor('maintenance')) return undefined;
  return residents.tiles.find(({ type }) => type === 'OPEN-URL') ?? NO_ACTION;
}

/** Whether the tile's page lists occurrences like this one. */
function showsOccurrence({ type, subType }: DashboardTile, occurrence: Occurrence | null): boolean {
  if (!type || occurrence?.type !== type) return false;
  return !subType || (occurrence.isGateType() && occurrence.subType === subType);
}

function isOpenedBy(tile: DashboardTile, { type }: Notification): boolean {
  const { notificationTypes = [], alsoOpenedBy = [] } = settingsOf(tile);
  return [...notificationTypes, ...alsoOpenedBy].some(each => each === type);
}

const settingsOf = ({ type }: DashboardTile): TileNotifications => (type ? TILE_TYPES[type] : {});
