import type { Notification } from '../../models/notification';
import { sameId } from '../../models/read';
import type { User } from '../../models/user';
import { type Hub, matches, type News, NEWS } from './tile-types';
import type { DashboardTile, Sections } from './tiles';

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
