/*
 * Stores two condominiums that differ on purpose in their settings and returns each record, whose
 * `_id` other records then refer to. The first has apartments in three blocks, takes new users on
 * request and carries extra parameters for reservations and access. The second has houses, lets
 * new users in without a request and renames roles and places through `customLabels`. Their
 * pictures are stored while the record is being put together, so the ids are ready when it is
 * added. `params` mixes settings that have several values with plain switches, which come from
 * `features`.
 */
import type { Condo } from '../records.ts';
import type { Store } from '../store.ts';
import { ago } from './made-up.ts';
import { addView } from './pictures.ts';

/**
 * Turns names separated by single spaces into an object with the same value for each:
 * `features('ENABLED', 'pets keys')` gives `{ pets: 'ENABLED', keys: 'ENABLED' }`. Where a list is
 * joined from several strings, each but the last must end with a space, or two names run together.
 * The result is spread into `params` last, so a name listed here replaces an earlier entry, and a
 * name in both lists of a condominium would end up disabled. A name in neither list is simply
 * absent.
 */
const features = (value: 'ENABLED' | 'DISABLED', names: string) =>
  Object.fromEntries(names.split(' ').map(name => [name, value]));

/** A condominium of apartments, with all features enabled. */
export const addAcacias = (store: Store): Condo =>
  store.add('condos', {
    name: 'Residencial Jardim das Acácias',
    type: 'APARTMENT',
    pictures: [addView(store, 'fachada', 1), addView(store, 'jardim', 4)],
    address: 'Rua das Acácias',
    number: '480',
    neighborhood: 'Jardim das Acácias',
    city: 'Campinas',
    state: 'SP',
    zipCode: '13024-500',
    country: 'Brasil',
    cnpj: '11222333000181',
    phones: ['1932145500'],
    blockNames: ['A', 'B', 'C'],
    timeZone: 'America/Sao_Paulo',
    selfConfig: 'ENABLED',
    marketplace: true,
    params: {
      newUsers: 'NEED_REQUEST',
      publicOccurrencesCreation: 'ONLY_ADMINS',
      privateOccurrencesCreation: 'ANYONE',
      finance: 'ANYONE',
      commentsModeration: 'NONE',
      residenceCreation: 'PROHIBITED',
      maintenanceTicketsVisibility: 'ANYONE',
      ...features(
        'ENABLED',
        'residentsOccurrencesCreation financeModule accessControl accessLiberation deviceAccessRequest deliveries ' +
          'deliveriesTracking keys gateNotebook voting reservations condoDocuments ads maintenance ' +
          'maintenanceTickets lostAndFounds condoRating condoFaq advices occurrences virtualKey cameras searchable ' +
          'pets panicButton intercom gateChat residenceHardwareEventsHistory dependents',
      ),
    },
    reservationParams: {
      numberOfSimultaneousReservations: 2,
      timeOfSimultaneousReservations: 2_592_000_000,
      simultaneousReservationsPeriodIsFixed: false,
    },
    generalParams: {
      accessLiberation: { maxDays: 90, useShouldCall: true },
      residences: { residentCanViewVoter: true, voterCanAddResidenceUser: true },
    },
    generalInfo: [
      { label: 'Horário de silêncio', content: 'Das 22h às 8h' },
      { label: 'Mudanças', content: 'De segunda a sábado, das 8h às 17h, com aviso de dois dias' },
    ],
    linear: { enabled: true, residentQrCode: true, residentQrCodeCredits: 1, residentQrCodeTime: 5 },
    createdAt: ago(1400),
  });

/** A condominium of houses, with custom labels and fewer features. */
export const addVilaSolar = (store: Store): Condo =>
  store.add('condos', {
    name: 'Condomínio Vila Solar',
    type: 'HOUSE',
    pictures: [addView(store, 'entrada', 7)],
    address: 'Alameda do Sol',
    number: '1200',
    neighborhood: 'Vila Solar',
    city: 'Valinhos',
    state: 'SP',
    zipCode: '13278-000',
    country: 'Brasil',
    cnpj: '12345678000195',
    phones: ['1938710900'],
    timeZone: 'America/Sao_Paulo',
    customLabels: {
      resident: { singular: 'morador', plural: 'moradores' },
      residence: { singular: 'casa', plural: 'casas' },
      owner: { singular: 'presidente', plural: 'presidentes' },
      admin: { singular: 'diretor', plural: 'diretores' },
      gatekeeper: { singular: 'vigilante', plural: 'vigilantes' },
      condo: { singular: 'vila', plural: 'vilas' },
    },
    params: {
      newUsers: 'NO_NEED_REQUEST',
      privateOccurrencesCreation: 'ONLY_ADMINS',
      finance: 'ONLY_ADMINS',
      commentsModeration: 'REQUIRED',
      residenceCreation: 'PERMITTED',
      maintenanceTicketsVisibility: 'RESTRICTED',
      ...features(
        'ENABLED',
        'residentsOccurrencesCreation advices occurrences deliveries reservations searchable',
      ),
      ...features(
        'DISABLED',
        'voting pets financeModule cameras virtualKey gateChat ads condoRating panicButton',
      ),
    },
    createdAt: ago(700),
  });
