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
import { called, Condition, features, HomeFeature, isOffered, nameOf } from './features';
import type { TileNews } from './tile-types';
import type { Viewer } from './viewer';

/** What a tile does that opens no page of its own. */
export type TileAction = 'panic' | 'offers' | 'profile' | 'share' | 'leave';

interface TileLook extends Condition, TileNews {
  readonly icon: string;
  /** Drawn small over the icon: a plus where something is created. */
  readonly subIcon?: string;
}

type PageTile = TileLook & Pick<HomeFeature, 'name' | 'page'> & { readonly action?: undefined };
type ActionTile = TileLook & {
  readonly name: string;
  readonly action: TileAction;
  readonly page?: undefined;
};
type TileRow = PageTile | ActionTile;

/** A tile as one person sees it. */
export type DashboardTile = TileRow & { readonly name: string };

const panic: ActionTile = { name: 'Botão de Pânico', icon: warning, action: 'panic', feature: 'panicButton' };

const allowsUnit = (right: 'residentCanUseVirtualKey' | 'residentCanUsePanicEvent') => (viewer: Viewer) =>
  viewer.user.getResidences().some(unit => unit.params?.[right]);

const admin: readonly TileRow[] = [
  { ...features.newNotice, subIcon: add },
  { ...features.newReport, subIcon: add },
  { ...features.newVoting, subIcon: add },
  { ...features.reports, type: 'PRIVATE' },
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

const gate: readonly TileRow[] = [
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

const janitor: readonly TileRow[] = [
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

const residents: readonly TileRow[] = [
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
    when: viewer => !viewer.user.hasResidence() || allowsUnit('residentCanUseVirtualKey')(viewer),
  },
  { ...features.liberations, type: 'GATE', subType: 'ACCESS' },
  { ...features.reservations, type: 'USER-RESERVATION-NOTIFICATIONS' },
  features.cameras,
  { ...features.tickets, type: 'MAINTENANCE-TICKETS' },
  features.reports,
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
  { ...panic, when: allowsUnit('residentCanUsePanicEvent') },
];

const config: readonly TileRow[] = [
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

interface SectionRow {
  readonly title: string | ((viewer: Viewer) => string);
  readonly rows: readonly TileRow[];
  readonly isFor: (user: User) => boolean;
}

const SECTIONS = {
  admin: { title: 'Administração', rows: admin, isFor: user => user.isManager() },
  gate: { title: 'Portaria', rows: gate, isFor: user => user.keepsGate() },
  janitor: { title: 'Zeladoria', rows: janitor, isFor: user => user.isManager() || user.isJanitor() },
  residents: {
    title: ({ user, condo }) => (user.isUser() ? 'Menu' : residentsTitle(condo)),
    rows: residents,
    isFor: user => user.isManager() || user.isUser(),
  },
  config: { title: 'Configurações', rows: config, isFor: () => true },
} satisfies Record<string, SectionRow>;

const residentsTitle = called('resident', { plural: false });

export interface Section {
  readonly title: string;
  /** The others are kept too: a tapped notification may lead to one of their tiles. */
  readonly isShown: boolean;
  readonly tiles: readonly DashboardTile[];
}

export type Sections = Readonly<Record<keyof typeof SECTIONS, Section>>;

/** All that the condominium on show offers, section by section in the order of the screen. */
export function sectionsOf(viewer: Viewer): Sections {
  const sections = Object.entries<SectionRow>(SECTIONS).map(([key, { title, rows, isFor }]) => [
    key,
    {
      title: typeof title === 'string' ? title : title(viewer),
      isShown: isFor(viewer.user),
      tiles: rows.filter(row => isOffered(row, viewer)).map(row => ({ ...row, name: nameOf(row, viewer) })),
    },
  ]);
  return Object.fromEntries(sections);
}
