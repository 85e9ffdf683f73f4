import type { Condo } from '../models/condo';
import type { User } from '../models/user';
import type { PageName } from './page-table';

/** Somebody in a condominium, with the roles held there. */
export interface Visit {
  readonly user: User;
  readonly condo: Condo;
}

type Rule = (visit: Visit) => boolean;

const manages: Rule = ({ user }) => user.isManager();

const keepsFinances: Rule = ({ user, condo }) => !condo.isDisabled('financeModule') && user.isManager();
const readsFinances: Rule = ({ user, condo }) =>
  !condo.isDisabled('financeModule') && (user.isManager() || (user.isUser() && condo.anyoneViewFinance()));

const keepsGate: Rule = ({ user }) => user.keepsGate();
const plansMaintenance: Rule = ({ user, condo }) =>
  !condo.isDisabled('maintenance') && (user.isManager() || user.isJanitor());
const opensTickets: Rule = ({ condo }) => !condo.isDisabled('maintenanceTickets');

const requestsDevices: Rule = ({ condo }) => !condo.isDisabled('deviceAccessRequest');

const usesVirtualKeys: Rule = ({ user, condo }) =>
  !condo.isDisabled('virtualKey') &&
  (user.isManager() ||
    !user.hasResidence() ||
    user.getResidences().some(unit => unit.params?.residentCanUseVirtualKey));

/** The pages that are not for everybody. One that is `listedBy` another has no address of its own, and needs no rule. */
const RULES: Partial<Record<PageName, Rule>> = {
  AdvicesPage: ({ condo }) => !condo.isDisabled('advices'),
  AdviceOccurrencePage: ({ user, condo }) => !condo.isDisabled('advices') && user.isManager(),
  PrivatesPage: ({ condo }) => !condo.isDisabled('occurrences'),
  PrivateOccurrencePage: ({ user, condo }) =>
    !condo.isDisabled('occurrences') &&
    (user.isManager() || (user.isUser() && condo.canResidentsCreateOccurrence())),
  VirtualKeyListPage: usesVirtualKeys,
  CreateVirtualKeyPage: manages,
  CondoAdminPage: manages,
  CondoAdminsPage: manages,
  CondoCustomLabelsPage: manages,
  CondoConfigPage: ({ user, condo }) => user.isManager() && condo.selfConfig === 'ENABLED',
  CondoKeysPage: ({ user, condo }) => !condo.isDisabled('keys') && user.keepsGate(),
  CreateKeyPage: ({ user, condo }) => !condo.isDisabled('keys') && user.isManager(),
  DocumentsPage: ({ condo }) => !condo.isDisabled('condoDocuments'),
  ModalResidencesConfig: manages,
  CondoVehiclesPage: keepsGate,
  CondoPetsPage: keepsGate,
  GateNotebookPage: ({ user, condo }) => !condo.isDisabled('gateNotebook') && user.keepsGate(),
  GateOccurrenceListPage: ({ user }) => user.isStaff(),
  GateChatListPage: ({ condo }) => !condo.isDisabled('gateChat'),
  DeliveriesPage: ({ condo }) => !condo.isDisabled('deliveries'),
  GateDeliveryPage: ({ user, condo }) => !condo.isDisabled('deliveries') && user.isStaff(),
  DeliveriesTrackingPage: ({ user, condo }) => !condo.isDisabled('deliveriesTracking') && user.isStaff(),
  CamerasPage: ({ condo }) => !condo.isDisabled('cameras'),
  RequestDevicesPage: requestsDevices,
  NewRequestDevicesPage: requestsDevices,
  CondoDependentsPage: keepsGate,
  MaintenancePlanPage: plansMaintenance,
  CreateMaintenancePlanPage: plansMaintenance,
  MaintenanceActionSummaryPage: plansMaintenance,
  MaintenanceTicketPage: opensTickets,
  CreateMaintenanceTicketPage: opensTickets,
  FinancialPage: readsFinances,
  CheckingAccountsPage: readsFinances,
  FinanceTransactionsPage: readsFinances,
  FinanceSummaryPage: readsFinances,
  FinanceReportsPage: readsFinances,
  CreateCheckingAccountPage: keepsFinances,
  CreateFinanceTransactionPage: keepsFinances,
  SuppliersPage: keepsFinances,
  GateAccessLiberationPage: keepsGate,
  GenerateQrcodePage: ({ condo }) => condo.linear.enabled && condo.linear.residentQrCode,
  CreateClassificadoPage: ({ user }) => user.hasResidence(),
  CreateLostAndFound: ({ user }) => user.isStaff(),
  ModalCreateCondoRatingLocal: ({ user }) => user.isManager(),
  CreateCondoFaqPage: ({ user }) => user.isManager(),
  LocalsListPage: ({ user }) => user.isManager(),
  CreateLocalPage: ({ user }) => user.isManager(),
  CondoReservationConfigModalPage: ({ user }) => user.isManager(),
  VotingOccurrencePage: ({ user }) => user.isManager(),
};

/** Whether somebody may see a page. The dashboard's tiles, its search and the app's address all ask here. */
export function admits(page: PageName, visit: Visit): boolean {
  return RULES[page]?.(visit) ?? true;
}
