/*
 * Checks `mayOpenPage` against two tables of expected answers, building a new `User` and `Condo`
 * for every question. The first table gives, for each page, the roles that get in under default
 * settings and the one feature switch, if there is one, that closes it. The second holds answers
 * that hinge on a setting of the condominium or of the unit. Both go through `sees`, which turns a
 * role name and a few overrides into the viewer that the function expects.
 */
import { expect, it } from 'vitest';
import { Condo } from '../models/condo';
import { User } from '../models/user';
import { mayOpenPage } from './page-access';
import type { PageName } from './page-table';

/**
 * Each value is the property of `User` that lists the condominiums where the person holds the
 * role. The order of the keys counts: admitted roles are joined in this order, so the strings of
 * the first table may leave roles out but must not rearrange them.
 */
const ROLES = {
  manager: 'condosAdmin',
  gate: 'condosGatekeeper',
  janitor: 'condosJanitor',
  resident: 'condos',
} as const;
type RoleName = keyof typeof ROLES;

/**
 * The switches that the first table tries on each of its pages. Names that close none of them,
 * such as `intercom` and `panicButton`, are useful here too: the test then shows that they close
 * nothing. If a switch is left out, a page that it closes by mistake goes unnoticed.
 */
const FEATURES =
  'accessControl accessLiberation ads advices cameras condoDocuments condoFaq condoRating deliveries deliveriesTracking dependents deviceAccessRequest financeModule gateChat gateNotebook intercom keys lostAndFounds maintenance maintenanceTickets occurrences panicButton pets reservations residenceHardwareEventsHistory virtualKey voting'.split(
    ' ',
  );

interface Setting {
  readonly params?: object;
  /**
   * Spread after `params`, so a `params` in here would replace the one above.
   */
  readonly condo?: object;
  /** The rights of the unit that each of them lives in; without one there is no unit. */
  readonly unit?: object | null;
}

/**
 * Without a setting, the condominium has no switches set and the person, whatever the role, has
 * one unit without restrictions. Only an explicit `null` takes the unit away, because the default
 * `{}` also stands in for `undefined`.
 */
function sees(role: RoleName, page: PageName, { params = {}, condo = {}, unit = {} }: Setting = {}) {
  const own = { _id: 'c1', params, ...condo };
  const residencesUser = unit ? [{ _id: 'u1', condo: 'c1', params: unit }] : [];
  // The computed key puts `own` in the list of a single role, so the person holds that role and no
  // other.
  const user = new User({ _id: 'ana', defaultCondo: own, [ROLES[role]]: [own], residencesUser });
  return mayOpenPage(page, { user, condo: new Condo(own) });
}

const STAFF = 'manager gate janitor';
const ALL = `${STAFF} resident`;

it.each<[PageName, string, string?]>([
  ['AboutPage', ALL],
  ['QRCodeScannerPage', ALL],
  ['GateAccessListPage', ALL, 'accessControl'],
  ['GateVisitorListPage', ALL, 'accessControl'],
  ['AccessLiberationPage', ALL, 'accessLiberation'],
  ['CreateAccessLiberationPage', ALL, 'accessLiberation'],
  ['GateAccessLiberationPage', 'manager gate', 'accessLiberation'],
  ['ClassificadosPage', ALL, 'ads'],
  ['CreateClassificadoPage', ALL, 'ads'],
  ['AdvicesPage', ALL, 'advices'],
  ['AdviceOccurrencePage', 'manager', 'advices'],
  ['CamerasPage', ALL, 'cameras'],
  ['DocumentsPage', ALL, 'condoDocuments'],
  ['CondoFaqPage', ALL, 'condoFaq'],
  ['CreateCondoFaqPage', 'manager', 'condoFaq'],
  ['CondoRatingLocalPage', ALL, 'condoRating'],
  ['ModalCreateCondoRatingLocal', 'manager', 'condoRating'],
  ['DeliveriesPage', ALL, 'deliveries'],
  ['GateDeliveryPage', STAFF, 'deliveries'],
  ['GateNewDeliveryPage', STAFF, 'deliveries'],
  ['DeliveriesTrackingPage', STAFF, 'deliveriesTracking'],
  ['CondoDependentsPage', 'manager gate', 'dependents'],
  ['RequestDevicesPage', ALL, 'deviceAccessRequest'],
  ['NewRequestDevicesPage', ALL, 'deviceAccessRequest'],
  ['FinancialPage', 'manager', 'financeModule'],
  ['CheckingAccountsPage', 'manager', 'financeModule'],
  ['FinanceTransactionsPage', 'manager', 'financeModule'],
  ['FinanceSummaryPage', 'manager', 'financeModule'],
  ['FinanceReportsPage', 'manager', 'financeModule'],
  ['CreateCheckingAccountPage', 'manager', 'financeModule'],
  ['CreateFinanceTransactionPage', 'manager', 'financeModule'],
  ['SuppliersPage', 'manager', 'financeModule'],
  ['GateChatListPage', ALL, 'gateChat'],
  ['GateNotebookPage', 'manager gate', 'gateNotebook'],
  ['GateOccurrenceListPage', STAFF],
  ['CondoKeysPage', 'manager gate', 'keys'],
  ['CreateKeyPage', 'manager', 'keys'],
  ['LostAndFoundsPage', ALL, 'lostAndFounds'],
  ['CreateLostAndFound', STAFF, 'lostAndFounds'],
  ['MaintenancePlanPage', 'manager janitor', 'maintenance'],
  ['CreateMaintenancePlanPage', 'manager janitor', 'maintenance'],
  ['MaintenanceActionSummaryPage', 'manager janitor', 'maintenance'],
  ['MaintenanceTicketPage', ALL, 'maintenanceTickets'],
  ['CreateMaintenanceTicketPage', ALL, 'maintenanceTickets'],
  ['PrivatesPage', ALL, 'occurrences'],
  ['PrivateOccurrencePage', 'manager', 'occurrences'],
  ['CondoPetsPage', 'manager gate', 'pets'],
  ['CondoVehiclesPage', 'manager gate'],
  ['MyReservationsPage', ALL, 'reservations'],
  ['ReserveLocalPage', ALL, 'reservations'],
  ['ReservationHistoryPage', ALL, 'reservations'],
  ['LocalsListPage', 'manager', 'reservations'],
  ['CreateLocalPage', 'manager', 'reservations'],
  ['CondoReservationConfigModalPage', 'manager', 'reservations'],
  ['VirtualKeyListPage', ALL, 'virtualKey'],
  ['CreateVirtualKeyPage', 'manager', 'virtualKey'],
  ['VotingsPage', ALL, 'voting'],
  ['VotingOccurrencePage', 'manager', 'voting'],
  ['CondoResidentsPage', 'manager'],
  ['CondoResidencesPage', 'manager'],
  ['ModalResidencesConfig', 'manager'],
  ['CondoAdminPage', 'manager'],
  ['CondoAdminsPage', 'manager'],
  ['CondoCustomLabelsPage', 'manager'],
  ['PartnerPage', 'manager'],
])('%s is for %s, and closed by %s', (page, roles, feature) => {
  // For `CreateKeyPage` only `manager` passes the filter, so the joined string is `manager`.
  const admitted = (Object.keys(ROLES) as RoleName[]).filter(role => sees(role, page));
  expect(admitted.join(' ')).toBe(roles);
  // Asked as the manager, whom every row of this table admits, so a refusal can only come from the
  // switch. One feature is off at a time: `CreateKeyPage` must give `['keys']`, and a row without
  // a feature an empty list.
  const closing = FEATURES.filter(each => !sees('manager', page, { params: { [each]: 'DISABLED' } }));
  expect(closing).toEqual(feature ? [feature] : []);
});

// Neighbouring rows differ in one point, to show what tips the answer. A unit that forbids virtual
// keys stops a resident, for instance, but neither a manager nor a resident who has no unit.
it.each<[PageName, RoleName, Setting, boolean]>([
  ['PrivateOccurrencePage', 'resident', { params: { residentsOccurrencesCreation: 'ENABLED' } }, true],
  ['PrivateOccurrencePage', 'gate', { params: { residentsOccurrencesCreation: 'ENABLED' } }, false],
  ['FinanceSummaryPage', 'resident', { params: { finance: 'ANYONE' } }, true],
  ['FinanceSummaryPage', 'gate', { params: { finance: 'ANYONE' } }, false],
  ['CondoConfigPage', 'manager', {}, false],
  ['CondoConfigPage', 'manager', { condo: { selfConfig: 'ENABLED' } }, true],
  ['CondoConfigPage', 'resident', { condo: { selfConfig: 'ENABLED' } }, false],
  ['GenerateQrcodePage', 'resident', { condo: { linear: { enabled: true } } }, false],
  ['GenerateQrcodePage', 'resident', { condo: { linear: { enabled: true, residentQrCode: true } } }, true],
  ['CreateClassificadoPage', 'resident', { unit: null }, false],
  ['VirtualKeyListPage', 'resident', { unit: { residentCanUseVirtualKey: false } }, false],
  ['VirtualKeyListPage', 'manager', { unit: { residentCanUseVirtualKey: false } }, true],
  ['VirtualKeyListPage', 'resident', { unit: null }, true],
])('%s to a %s with %j: %s', (page, role, setting, isOpen) => {
  expect(sees(role, page, setting)).toBe(isOpen);
});
