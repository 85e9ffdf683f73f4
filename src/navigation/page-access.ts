/*
 * Decides whether a page may be opened, from two tables: one ties pages to a feature of the
 * condominium, the other ties them to a rule about the person. `mayOpenPage` needs a yes from
 * both, and asks `hasPage` for the first. A page that is in neither table is open to everybody.
 * Nothing is stored between calls, so a changed role or switch counts as soon as the caller passes
 * it in.
 */
import type { Condo } from '../models/condo';
import type { Feature } from '../models/condo-settings';
import type { User } from '../models/user';
import type { PageName } from './page-table';

/** The user, with the roles held in the condominium. */
export interface Viewer {
  readonly user: User;
  /**
   * Must be the condominium that the user's roles were taken from, or the switches of one would be
   * combined with the rights held in another.
   */
  readonly condo: Condo;
}

/**
 * Runs only after the feature check has passed, so a rule doesn't need to look at the page's
 * feature.
 */
type Rule = (visit: Viewer) => boolean;

/** The pages that nobody can open when the condominium has switched the feature off. */
const FEATURES: Partial<Record<Feature, readonly PageName[]>> = {
  accessControl: ['GateAccessListPage', 'GateVisitorListPage'],
  accessLiberation: ['AccessLiberationPage', 'CreateAccessLiberationPage', 'GateAccessLiberationPage'],
  ads: ['ClassificadosPage', 'CreateClassificadoPage'],
  advices: ['AdvicesPage', 'AdviceOccurrencePage'],
  cameras: ['CamerasPage'],
  condoDocuments: ['DocumentsPage'],
  condoFaq: ['CondoFaqPage', 'CreateCondoFaqPage'],
  condoRating: ['CondoRatingLocalPage', 'ModalCreateCondoRatingLocal'],
  deliveries: ['DeliveriesPage', 'GateDeliveryPage', 'GateNewDeliveryPage'],
  deliveriesTracking: ['DeliveriesTrackingPage'],
  dependents: ['CondoDependentsPage'],
  deviceAccessRequest: ['RequestDevicesPage', 'NewRequestDevicesPage'],
  financeModule: [
    'FinancialPage',
    'CheckingAccountsPage',
    'CreateCheckingAccountPage',
    'FinanceTransactionsPage',
    'CreateFinanceTransactionPage',
    'FinanceSummaryPage',
    'FinanceReportsPage',
    'SuppliersPage',
  ],
  gateChat: ['GateChatListPage'],
  gateNotebook: ['GateNotebookPage'],
  keys: ['CondoKeysPage', 'CreateKeyPage'],
  lostAndFounds: ['LostAndFoundsPage', 'CreateLostAndFound'],
  maintenance: ['MaintenancePlanPage', 'CreateMaintenancePlanPage', 'MaintenanceActionSummaryPage'],
  maintenanceTickets: ['MaintenanceTicketPage', 'CreateMaintenanceTicketPage'],
  occurrences: ['PrivatesPage', 'PrivateOccurrencePage'],
  pets: ['CondoPetsPage'],
  reservations: [
    'MyReservationsPage',
    'ReserveLocalPage',
    'ReservationHistoryPage',
    'LocalsListPage',
    'CreateLocalPage',
    'CondoReservationConfigModalPage',
  ],
  virtualKey: ['VirtualKeyListPage', 'CreateVirtualKeyPage'],
  voting: ['VotingsPage', 'VotingOccurrencePage'],
};

/**
 * The table above turned round for lookup by page: `CreateKeyPage` leads to `keys`. A page can
 * have one feature only; listed under two, it would keep the later one.
 */
const featureOf = new Map(
  Object.entries(FEATURES).flatMap(([feature, pages]) => pages.map(page => [page, feature as Feature])),
);

/**
 * `RULES` reads this constant and those below while the module loads, so they have to stand above
 * it. A change to one of them affects every page that names it.
 */
const manages: Rule = ({ user }) => user.isManager();
const keepsGate: Rule = ({ user }) => user.keepsGate();
const isStaff: Rule = ({ user }) => user.isStaff();
/**
 * Narrower than `isStaff`: someone who only keeps the gate is left out.
 */
const plansMaintenance: Rule = ({ user }) => user.isManager() || user.isJanitor();
/**
 * The condominium's setting widens this to residents, not to the rest of the staff: with `finance:
 * 'ANYONE'` a resident may read the summary and a gatekeeper may not. The pages that create
 * accounts and transactions use `manages` instead, so they stay closed to both.
 */
const readsFinances: Rule = ({ user, condo }) =>
  user.isManager() || (user.isUser() && condo.anyoneViewFinance());

/** A unit without this setting allows it. */
const usesVirtualKeys: Rule = ({ user }) =>
  user.isManager() ||
  !user.hasResidence() ||
  user.getResidences().some(unit => unit.params?.residentCanUseVirtualKey !== false);

/**
 * Who may open a page; without a rule, everybody. A page that is `listedBy` another has no address of its own, and
 * needs no rule.
 */
const RULES: Partial<Record<PageName, Rule>> = {
  AdviceOccurrencePage: manages,
  // The setting lets residents in beside the manager; a gatekeeper stays out even when it is on.
  PrivateOccurrencePage: ({ user, condo }) =>
    user.isManager() || (user.isUser() && condo.canResidentsCreateOccurrence()),
  VotingOccurrencePage: manages,
  CondoResidentsPage: manages,
  CondoResidencesPage: manages,
  ModalResidencesConfig: manages,
  CondoAdminPage: manages,
  CondoAdminsPage: manages,
  CondoCustomLabelsPage: manages,
  // Works the other way round from the feature switches: those leave a page open until they are
  // disabled, while this one stays closed, even to a manager, until the value is exactly
  // `ENABLED`.
  CondoConfigPage: ({ user, condo }) => user.isManager() && condo.selfConfig === 'ENABLED',
  PartnerPage: manages,
  VirtualKeyListPage: usesVirtualKeys,
  CreateVirtualKeyPage: manages,
  // The role plays no part here. Both flags are needed: with `enabled` alone the page stays
  // closed.
  GenerateQrcodePage: ({ condo }) => condo.linear.enabled && condo.linear.residentQrCode,
  GateAccessLiberationPage: keepsGate,
  GateDeliveryPage: isStaff,
  GateNewDeliveryPage: isStaff,
  DeliveriesTrackingPage: isStaff,
  GateNotebookPage: keepsGate,
  GateOccurrenceListPage: isStaff,
  CondoKeysPage: keepsGate,
  CreateKeyPage: manages,
  CondoVehiclesPage: keepsGate,
  CondoPetsPage: keepsGate,
  CondoDependentsPage: keepsGate,
  MaintenancePlanPage: plansMaintenance,
  CreateMaintenancePlanPage: plansMaintenance,
  MaintenanceActionSummaryPage: plansMaintenance,
  FinancialPage: readsFinances,
  CheckingAccountsPage: readsFinances,
  FinanceTransactionsPage: readsFinances,
  FinanceSummaryPage: readsFinances,
  FinanceReportsPage: readsFinances,
  CreateCheckingAccountPage: manages,
  CreateFinanceTransactionPage: manages,
  SuppliersPage: manages,
  LocalsListPage: manages,
  CreateLocalPage: manages,
  CondoReservationConfigModalPage: manages,
  // Asks for a unit and not for a role, so a manager without one is refused as well.
  CreateClassificadoPage: ({ user }) => user.hasResidence(),
  CreateLostAndFound: isStaff,
  ModalCreateCondoRatingLocal: manages,
  CreateCondoFaqPage: manages,
};

/**
 * Whether the condominium has the page's feature switched on. Tiles only check this: a section of tiles is for certain
 * roles as a whole.
 */
export function hasPage(condo: Condo, page: PageName): boolean {
  const feature = featureOf.get(page);
  // A page without a feature has nothing that could switch it off, so it counts as present.
  return !feature || !condo.isDisabled(feature);
}

/** Whether the user may open the page. Checked for the app's address and for the dashboard's search. */
export function mayOpenPage(page: PageName, viewer: Viewer): boolean {
  // A disabled feature ends the check at once, for managers too. `??` fills in only for a page
  // without a rule: when `manages` answers false for `CreateKeyPage`, that false stands, whereas
  // `||` would turn each refusal into a yes.
  return hasPage(viewer.condo, page) && (RULES[page]?.(viewer) ?? true);
}
