/*
 * Holds the tables of dashboard tiles and works out which of them a viewer gets. Most tiles are
 * taken from the shared `features` entries, extended with a notification type, a small icon or a
 * condition, and the tables are grouped under `SECTIONS`. `sectionsOf` runs them against the
 * viewer: it drops the tiles that `isOffered` refuses and resolves names and titles. The tables
 * themselves aren't altered; each call returns new tile objects, so a tile from one call isn't
 * identical to its counterpart from another.
 */
import {
  add,
  basketOutline,
  cube,
  informationCircleOutline,
  logOutOutline,
  personOutline,
  settingsOutline,
  shareSocialOutline,
  warning,
} from 'ionicons/icons';
import type { User } from '../../models/user';
import { isProductBuild } from '../../services/build-settings';
import { Condition, customLabel, features, HomeFeature, isOffered, nameOf } from './features';
import type { TileType } from './tile-types';
import type { Viewer } from './viewer';

/** What a tile does that doesn't simply open a page. */
export type TileAction = 'panic' | 'offers' | 'profile' | 'share' | 'leave';

interface TileBase extends Condition {
  /** Decides which notifications its badge counts, and which open it. */
  readonly type?: TileType;
  /** Of the gate occurrences that a tile of type "GATE" deals with. */
  readonly subType?: 'ACCESS' | 'DELIVERY';
  readonly icon: string;
  /** Drawn small over the icon: a plus where something is created. */
  readonly subIcon?: string;
}

/**
 * A tile has either a page or an action. Declaring the other member as undefined lets the compiler
 * tell the two kinds apart by checking one of them.
 */
type PageTile = TileBase & Pick<HomeFeature, 'name' | 'page'> & { readonly action?: undefined };
type ActionTile = TileBase & {
  readonly name: string;
  readonly action: TileAction;
  readonly page?: undefined;
};
type TileDefinition = PageTile | ActionTile;

/** A tile with the name that it has in the condominium. */
export type DashboardTile = TileDefinition & { readonly name: string };

/**
 * The admin, gate and janitor tables use this object as it stands; the residents' table spreads it
 * to add a condition on the user's units.
 */
const panic: ActionTile = { name: 'Botão de Pânico', icon: warning, action: 'panic', feature: 'panicButton' };

/**
 * Builds a condition that holds as soon as one unit grants the right. A unit without `params`
 * doesn't grant it, and a user without units fails the condition, because `some` is false for an
 * empty list.
 */
const hasUnitWith = (right: 'residentCanUseVirtualKey' | 'residentCanUsePanicEvent') => (viewer: Viewer) =>
  viewer.user.getResidences().some(unit => unit.params?.[right]);

/**
 * The order here is the order in the section, as `sectionsOf` filters without sorting. Members
 * written after a spread win, so a `when` added here replaces one that the feature brings along
 * instead of being combined with it.
 */
const admin: readonly TileDefinition[] = [
  { ...features.newNotice, subIcon: add },
  { ...features.newOccurrence, subIcon: add },
  { ...features.newVoting, subIcon: add },
  { ...features.occurrences, type: 'PRIVATE' },
  { ...features.people, type: 'CONDO-RESIDENTS-NOTIFICATIONS' },
  { ...features.units, type: 'CONDO-RESIDENCES-NOTIFICATIONS' },
  features.condo,
  features.finance,
  features.reservedPlaces,
  { ...features.partners, when: ({ settings }) => isProductBuild(settings) },
  features.ratings,
  features.accessDevices,
  panic,
];

/**
 * The two tiles of type "GATE" are told apart by `subType`. A gate occurrence with another subtype
 * belongs to neither.
 */
const gate: readonly TileDefinition[] = [
  features.gateNotebook,
  { ...features.gateLiberations, type: 'GATE', subType: 'ACCESS' },
  { ...features.gateDeliveries, type: 'GATE', subType: 'DELIVERY' },
  { ...features.parcelTransfer, subIcon: cube },
  features.keys,
  features.accesses,
  features.visitors,
  features.vehicles,
  features.pets,
  features.dependents,
  features.employees,
  { ...features.reservationControl, type: 'CONDO-RESERVATION-NOTIFICATIONS' },
  { ...features.newReservation, subIcon: add },
  features.lostAndFound,
  features.ratings,
  features.notices,
  features.tickets,
  features.accessDevices,
  panic,
  { ...features.gateChat, when: ({ condo }) => !condo.isDisabled('panicButton') },
];

/**
 * These tiles get no `type`, not even the deliveries and the reservation control that have one in
 * `gate`, so notifications are counted there and not a second time here.
 */
const janitor: readonly TileDefinition[] = [
  features.scanner,
  features.tickets,
  features.gateDeliveries,
  { ...features.parcelTransfer, subIcon: cube },
  features.maintenance,
  features.maintenanceActions,
  features.notices,
  features.lostAndFound,
  features.reservationControl,
  features.ratings,
  panic,
];

/**
 * Features shared with other sections can have stricter conditions here: finances need
 * `anyoneViewFinance()`, which the `admin` tile doesn't ask for.
 */
const residents: readonly TileDefinition[] = [
  {
    name: 'Promoções e Benefícios',
    icon: basketOutline,
    action: 'offers',
    type: 'OPEN-URL',
    when: ({ condo, settings }) =>
      isProductBuild(settings) && !!settings.partnerOffersUrl && condo.marketplace,
  },
  features.accessQrCode,
  features.accessScanner,
  {
    ...features.virtualKeys,
    // A user without units gets the tile, which `hasUnitWith` alone would refuse. With units, one
    // that allows virtual keys is enough: of two units with true and false, the first decides.
    when: viewer => !viewer.user.hasResidence() || hasUnitWith('residentCanUseVirtualKey')(viewer),
  },
  { ...features.liberations, type: 'GATE', subType: 'ACCESS' },
  { ...features.reservations, type: 'USER-RESERVATION-NOTIFICATIONS' },
  features.cameras,
  { ...features.tickets, type: 'MAINTENANCE-TICKETS' },
  features.occurrences,
  { ...features.notices, type: 'ADVICE' },
  { ...features.deliveries, type: 'GATE', subType: 'DELIVERY' },
  { ...features.ads, type: 'ADVERTISE-NEW' },
  { ...features.votings, type: 'VOTING' },
  { ...features.finance, when: ({ condo }) => condo.anyoneViewFinance() },
  features.documents,
  features.faq,
  features.lostAndFound,
  features.ratings,
  { ...features.ownUnits, type: 'USER-RESIDENCES-NOTIFICATIONS' },
  { ...features.ownCondos, type: 'MY-CONDO-NOTIFICATIONS' },
  features.gateChat,
  features.accessDevices,
  { ...panic, when: hasUnitWith('residentCanUsePanicEvent') },
];

const config: readonly TileDefinition[] = [
  { name: 'Meus dados', icon: personOutline, action: 'profile' },
  { name: 'Configurações', icon: settingsOutline, page: 'SettingsPage' },
  {
    name: 'Compartilhar',
    icon: shareSocialOutline,
    action: 'share',
    when: ({ settings }) => isProductBuild(settings) && !!settings.appDownloadUrl,
  },
  { name: 'Sobre', icon: informationCircleOutline, page: 'AboutPage' },
  { name: 'Sair', icon: logOutOutline, action: 'leave' },
];

interface SectionDefinition {
  readonly title: string | ((viewer: Viewer) => string);
  readonly tiles: readonly TileDefinition[];
  /**
   * Affects only the visibility of the section; its tiles are worked out in any case.
   */
  readonly isFor: (user: User) => boolean;
}

/**
 * The order of the keys is the order on the screen. `satisfies` checks the entries but keeps the
 * literal keys, from which `Sections` takes its members; a plain type annotation would widen them
 * to string.
 */
const SECTIONS = {
  admin: { title: 'Administração', tiles: admin, isFor: user => user.isManager() },
  gate: { title: 'Portaria', tiles: gate, isFor: user => user.keepsGate() },
  janitor: { title: 'Zeladoria', tiles: janitor, isFor: user => user.isManager() || user.isJanitor() },
  residents: {
    // `residentsTitle` is declared further down. That works because this function runs only when
    // `sectionsOf` calls it, after the module has been evaluated.
    title: ({ user, condo }) => (user.isUser() ? 'Menu' : residentsTitle(condo)),
    tiles: residents,
    isFor: user => user.isManager() || user.isUser(),
  },
  config: { title: 'Configurações', tiles: config, isFor: () => true },
} satisfies Record<string, SectionDefinition>;

const residentsTitle = customLabel('resident', { plural: false });

export interface Section {
  readonly title: string;
  /** Hidden sections exist too, because a tapped notification may open one of their tiles. */
  readonly isVisible: boolean;
  readonly tiles: readonly DashboardTile[];
}

export type Sections = Readonly<Record<keyof typeof SECTIONS, Section>>;

/** The dashboard's sections, in the order of the screen, with the tiles that the condominium offers. */
export function sectionsOf(viewer: Viewer): Sections {
  // Each offered tile is copied before it gets its name, so a condominium's custom label doesn't
  // end up in the shared tables and show for the next viewer.
  const sections = Object.entries<SectionDefinition>(SECTIONS).map(([key, { title, tiles, isFor }]) => [
    key,
    {
      title: typeof title === 'string' ? title : title(viewer),
      isVisible: isFor(viewer.user),
      tiles: tiles
        .filter(tile => isOffered(tile, viewer))
        .map(tile => ({ ...tile, name: nameOf(tile, viewer) })),
    },
  ]);
  // The pairs aren't typed as tuples, so this yields `any` and the compiler doesn't compare it
  // with `Sections`. That every key is present follows from mapping all entries of `SECTIONS`.
  return Object.fromEntries(sections);
}
