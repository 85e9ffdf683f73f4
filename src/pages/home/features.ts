/*
 * Holds the table of features that the dashboard offers, with the name, icon and page of each, and
 * decides for a given viewer whether one is offered and what it is called. Names and conditions
 * that depend on the condominium are functions, which `nameOf` and `isOffered` call with the
 * viewer's data. The label helpers build such name functions, so that a condominium's own words
 * appear on the screen.
 */
import {
  bodyOutline,
  bookOutline,
  briefcaseOutline,
  buildOutline,
  businessOutline,
  calendarOutline,
  carOutline,
  cartOutline,
  cashOutline,
  chatbubblesOutline,
  checkboxOutline,
  clipboardOutline,
  constructOutline,
  cubeOutline,
  documentTextOutline,
  helpCircleOutline,
  homeOutline,
  keyOutline,
  listOutline,
  locationOutline,
  lockOpenOutline,
  megaphoneOutline,
  pawOutline,
  peopleOutline,
  personAddOutline,
  pricetagOutline,
  qrCodeOutline,
  scanOutline,
  searchOutline,
  shieldCheckmarkOutline,
  starOutline,
  storefrontOutline,
  swapHorizontalOutline,
  videocamOutline,
} from 'ionicons/icons';
import type { Condo, LabelForm } from '../../models/condo';
import type { Feature, LabelKey } from '../../models/condo-settings';
import { hasPage, mayOpenPage } from '../../navigation/page-access';
import type { PageName } from '../../navigation/page-table';
import type { Viewer } from './viewer';

/** When a tile or a search result is offered. */
export interface Condition {
  /** It is hidden where the condominium has switched this feature off. `page-access.ts` does so for most pages by itself. */
  readonly feature?: Feature;
  /**
   * A further test on the viewer, for what the feature switch and the page can't express. Left
   * out, it counts as passed.
   */
  readonly when?: (viewer: Viewer) => boolean;
}

/** A page that can be opened from the dashboard's tiles and from its search. */
export interface HomeFeature extends Condition {
  /**
   * A function where the name depends on the condominium. `nameOf` gives the text in both cases,
   * so callers shouldn't read this member as a string.
   */
  readonly name: string | ((condo: Condo) => string);
  /**
   * The icon as imported from ionicons, not its name, so a new one has to be added to the import
   * above.
   */
  readonly icon: string;
  /**
   * Not unique, so it can't serve as a key: 'CondoDependentsPage' and 'QRCodeScannerPage' each
   * stand under two features.
   */
  readonly page: PageName;
}

/**
 * The page, the feature switch and `when` must all agree, and a member that is left out doesn't
 * object. For example, `scanner` has the feature 'maintenance': where the condominium has the page
 * but has disabled that feature, the result is false and `when` isn't called.
 */
export function isOffered({ feature, when, page }: Condition & { page?: PageName }, viewer: Viewer): boolean {
  // `page` may be missing, as a tile can run an action instead of opening a page. There is then no
  // page to test, and the other conditions decide.
  if (page && !hasPage(viewer.condo, page)) return false;
  // `??` rather than `||`: a `when` that answers false must stay false, and only a missing one
  // turns into true.
  return !(feature && viewer.condo.isDisabled(feature)) && (when?.(viewer) ?? true);
}

export function nameOf({ name }: Pick<HomeFeature, 'name'>, { condo }: Viewer): string {
  return typeof name === 'string' ? name : name(condo);
}

/** A name in the condominium's own word, capitalised. */
export const customLabel = (key: LabelKey, form?: LabelForm) => (condo: Condo) =>
  condo.label(key, { plural: true, capital: true, ...form });

/** "Minhas Unidades", but only "Casas": the gender of a condominium's own word is unknown. */
const withPossessive = (possessive: string, key: LabelKey, defaultLabel: string) => (condo: Condo) => {
  // The label comes back plural and capitalised, and the comparison is exact, so `defaultLabel`
  // must be written the same way. 'Unidades' matches and gives "Minhas Unidades"; with 'unidades'
  // or 'Unidade' as the default the possessive would be lost.
  const name = customLabel(key)(condo);
  return name === defaultLabel ? `${possessive} ${name}` : name;
};

/**
 * `satisfies` checks the entries against `HomeFeature` and types the parameter of `when`, yet
 * keeps the exact keys: a misspelt `features.gateChatt` is a compile error, which a plain
 * Record<string, HomeFeature> annotation would let through. An entry without `feature` and `when`
 * depends on `hasPage` alone.
 */
export const features = {
  accessQrCode: {
    name: 'QR Code de acesso',
    icon: qrCodeOutline,
    page: 'GenerateQrcodePage',
    // The general test in `isOffered` looks only at the condominium. This one takes the whole
    // viewer into account, so a condominium can have the page while this viewer isn't offered it.
    when: viewer => mayOpenPage('GenerateQrcodePage', viewer),
  },
  accessScanner: {
    name: 'Ler QR Code de acesso',
    icon: scanOutline,
    page: 'QRCodeScannerPage',
    // Both are required, and the parameter is read only once the hardware is known to be enabled.
    // This feature opens the same page as `scanner`, but under a different condition, so one can
    // be offered without the other.
    when: ({ condo }) => condo.isHardwareEnabled() && condo.hardwareParams.residentPrintedQrCode,
  },
  virtualKeys: {
    name: 'Chave virtual',
    icon: lockOpenOutline,
    page: 'VirtualKeyListPage',
  },
  liberations: {
    name: 'Liberação de visitantes',
    icon: personAddOutline,
    page: 'AccessLiberationPage',
  },
  reservations: {
    name: 'Reservas',
    icon: calendarOutline,
    page: 'MyReservationsPage',
  },
  cameras: { name: 'Cameras', icon: videocamOutline, page: 'CamerasPage' },
  tickets: {
    name: 'Chamados de manutenção',
    icon: buildOutline,
    page: 'MaintenanceTicketPage',
  },
  occurrences: { name: 'Ocorrências', icon: clipboardOutline, page: 'PrivatesPage' },
  notices: { name: 'Avisos', icon: megaphoneOutline, page: 'AdvicesPage' },
  deliveries: { name: 'Encomendas', icon: cubeOutline, page: 'DeliveriesPage' },
  ads: { name: 'Classificados', icon: cartOutline, page: 'ClassificadosPage' },
  votings: { name: 'Enquetes', icon: checkboxOutline, page: 'VotingsPage' },
  finance: { name: 'Financeiro', icon: cashOutline, page: 'FinancialPage' },
  documents: {
    name: 'Documentos',
    icon: documentTextOutline,
    page: 'DocumentsPage',
  },
  faq: {
    name: 'Perguntas frequentes',
    icon: helpCircleOutline,
    page: 'CondoFaqPage',
  },
  lostAndFound: {
    name: 'Achados e perdidos',
    icon: searchOutline,
    page: 'LostAndFoundsPage',
  },
  ratings: {
    name: 'Avaliações',
    icon: starOutline,
    page: 'CondoRatingLocalPage',
  },
  ownUnits: {
    name: withPossessive('Minhas', 'residence', 'Unidades'),
    icon: homeOutline,
    page: 'ResidencePage',
  },
  ownCondos: {
    name: withPossessive('Meus', 'condo', 'Condomínios'),
    icon: businessOutline,
    page: 'CondoListPage',
  },
  gateChat: { name: 'Mensagens à portaria', icon: chatbubblesOutline, page: 'GateChatListPage' },
  accessDevices: {
    name: 'Dispositivos de acesso',
    icon: pricetagOutline,
    page: 'RequestDevicesPage',
  },

  newNotice: { name: 'Criar aviso', icon: megaphoneOutline, page: 'AdviceOccurrencePage' },
  newOccurrence: { name: 'Criar ocorrência', icon: clipboardOutline, page: 'PrivateOccurrencePage' },
  newVoting: {
    name: 'Criar enquete',
    icon: checkboxOutline,
    page: 'VotingOccurrencePage',
  },
  people: { name: 'Usuários', icon: peopleOutline, page: 'CondoResidentsPage' },
  units: { name: customLabel('residence'), icon: homeOutline, page: 'CondoResidencesPage' },
  condo: {
    name: customLabel('condo', { plural: false }),
    icon: businessOutline,
    page: 'CondoAdminPage',
  },
  reservedPlaces: {
    name: 'Locais de Reserva',
    icon: locationOutline,
    page: 'LocalsListPage',
  },
  partners: { name: 'Parceiros', icon: storefrontOutline, page: 'PartnerPage' },

  gateNotebook: { name: 'Livro', icon: bookOutline, page: 'GateNotebookPage' },
  gateLiberations: {
    name: 'Liberação de visitantes',
    icon: shieldCheckmarkOutline,
    page: 'GateAccessLiberationPage',
  },
  gateDeliveries: { name: 'Encomendas', icon: cubeOutline, page: 'GateDeliveryPage' },
  parcelTransfer: {
    name: 'Transferir encomenda',
    icon: scanOutline,
    page: 'DeliveriesTrackingPage',
  },
  keys: { name: 'Controle de chaves', icon: keyOutline, page: 'CondoKeysPage' },
  accesses: {
    name: 'Acessos',
    icon: swapHorizontalOutline,
    page: 'GateAccessListPage',
  },
  visitors: {
    name: 'Visitantes',
    icon: personAddOutline,
    page: 'GateVisitorListPage',
  },
  vehicles: { name: 'Veículos', icon: carOutline, page: 'CondoVehiclesPage' },
  pets: { name: 'Pets', icon: pawOutline, page: 'CondoPetsPage' },
  dependents: {
    name: customLabel('dependent'),
    icon: bodyOutline,
    page: 'CondoDependentsPage',
    // `dependents` and `employees` open the same page under different names. Their conditions are
    // opposites, so a viewer is offered at most one of them.
    when: ({ condo }) => !condo.isBusinessCondo(),
  },
  employees: {
    name: customLabel('dependent', { otherwise: 'funcionários' }),
    icon: briefcaseOutline,
    page: 'CondoDependentsPage',
    // Must stay the exact opposite of the condition in `dependents`. If only one of the two were
    // changed, a condominium could get both names for the page, or neither.
    when: ({ condo }) => condo.isBusinessCondo(),
  },
  reservationControl: {
    name: 'Controle de Reservas',
    icon: calendarOutline,
    page: 'ReservationHistoryPage',
  },
  newReservation: {
    name: 'Criar reserva',
    icon: calendarOutline,
    page: 'ReserveLocalPage',
  },
  scanner: { name: 'QR Code', icon: scanOutline, page: 'QRCodeScannerPage', feature: 'maintenance' },
  maintenance: {
    name: 'Manutenção',
    icon: constructOutline,
    page: 'MaintenancePlanPage',
  },
  maintenanceActions: {
    name: 'Lista de ações',
    icon: listOutline,
    page: 'MaintenanceActionSummaryPage',
  },
} satisfies Record<string, HomeFeature>;
