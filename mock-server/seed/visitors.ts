/*
 * Prepares everything around visitors in one condominium: settings, a detailed contact,
 * permissions to enter and a history of passages through the gate. The settings are changed on the
 * condominium itself, the rest becomes new records. The condominium's contacts must already be in
 * the store, with an employee among them, because permissions and accesses point to those
 * contacts. The host and the owner each need a unit for their visitors to go to. Days are counted
 * from now and cut at midnight in the condominium's time zone, so the data stays current.
 */
import type { Condo, Row, User } from '../records.ts';
import { startOfDay } from '../routes/visitors.ts';
import type { Store } from '../store.ts';
import { ago, birthDate, cpf, phone, pick } from './made-up.ts';
import { addIdentityCard, addPortrait } from './pictures.ts';

/** The content of a resident's printed QR code. Typed into the app's scanner, it opens the gate. */
export const printedAccessCode = 'https://portao.lotmira.test/abrir?s=ACACIAS-204C';

type DemoPeople = Record<'unitOwner' | 'owner' | 'gatekeeper', User>;

const weekDays = ['MONDAY', 'TUESDAY', 'WEDNESDAY', 'THURSDAY', 'FRIDAY'];

/**
 * Gives the same English capitals as the list above, such as MONDAY. Without the time zone the
 * machine's own would decide: midnight at three hours behind UTC is still the evening before on a
 * machine five hours behind.
 */
const weekDayOf = (instant: string, timeZone: string) =>
  new Date(instant).toLocaleDateString('en', { weekday: 'long', timeZone }).toUpperCase();

function addSettings(condo: Condo) {
  // Each field below gets its own copy, so that changing one setting later leaves the others
  // alone.
  const optional = { available: true, required: false };
  // Changes the existing object in place and keeps its other settings. The condominium must
  // already have generalParams with accessLiberation, or this throws.
  Object.assign((condo['generalParams'] as { accessLiberation: object }).accessLiberation, {
    availableFields: Object.fromEntries(
      ['rg', 'cpf', 'birthDate', 'phone', 'email', 'picture'].map(field => [field, { ...optional }]),
    ),
    availableVisitorTypes: {
      VISITOR: true,
      RELATIVE: true,
      PROVIDER: true,
      DELIVERYMAN: true,
      DRIVER: true,
      EMPLOYEE: true,
      SUPPLIER: false,
      PUBLIC_AGENT: false,
      AIRBNB: false,
      OTHER: true,
    },
  });
  condo['hardwareParams'] = { ...(condo['hardwareParams'] as object), visitorsQRCodeFromUser: 'ENABLED' };
}

/** A visitor with all the data that a contact can have. */
function addFrequentVisitor(store: Store, { _id: condo }: Condo): Row {
  // The vehicle comes first, because the contact refers to its identifier.
  const motorcycle = store.add('vehicles', {
    condo,
    type: 'MOTORCYCLE',
    brand: 'HONDA',
    model: 'CG 160',
    color: 'VERMELHO',
    plate: 'FQT4E21',
    chassis: '9C2KC2200LR012345',
    parkingSpot: 'V2',
    pictures: [],
  });
  // The portrait and the identity card use the same number, 942, so both show the same face.
  return store.add('contacts', {
    condo,
    firstName: 'Wagner',
    lastName: 'Brandão',
    type: 'PROVIDER',
    birthDate: birthDate(41),
    company: 'Brandão Elétrica',
    service: 'Eletricista',
    obs: 'Traz escada e ferramentas',
    phones: [phone(941), '1932140077'],
    emails: ['wagner@lotmira.test', 'orcamentos@lotmira.test'],
    ids: [
      { type: 'CPF', number: cpf(941), pictures: [] },
      { type: 'RG', number: '23.456.789-X', pictures: [addIdentityCard(store, 942)] },
      { type: 'DRIVER_LICENCE', number: '04512398760', pictures: [] },
    ],
    picture: addPortrait(store, 942),
    condoVehicles: [motorcycle._id],
  });
}

/** The settings for visitors, the visitors whom residents expect, and the accesses of the last days. */
export function addVisitors(store: Store, condo: Condo, { unitOwner: host, owner, gatekeeper }: DemoPeople) {
  addSettings(condo);
  // Collected before the frequent visitor is added, so he is not in this list and doesn't shift
  // the positions used below.
  const visitors = store.data.contacts.filter(contact => contact['condo'] === condo._id);
  const frequentVisitor = addFrequentVisitor(store, condo);
  const residence = host.residencesUser[0] ?? null;
  const timeZone = String(condo['timeZone']);
  /** The start of the day that is so many days ahead, in the condominium's time zone. */
  const dayIn = (days: number) =>
    startOfDay(new Date(ago(-days)).toLocaleDateString('sv-SE', { timeZone }), timeZone);

  // By default a permission is the host's and holds from Monday to Friday, 8:00 to 17:00. The
  // fields come last and can replace any of this, as the cleaner's permission does with another
  // unit and author.
  const addLiberation = (
    description: string,
    allowedVisitors: Row[],
    firstDay: number,
    lastDay: number,
    fields: object,
  ) =>
    store.add('occurrences', {
      type: 'GATE',
      subType: 'ACCESS',
      condo: condo._id,
      title: 'Liberação de visitante',
      description,
      residence,
      createdBy: host._id,
      startDate: dayIn(firstDay),
      endDate: dayIn(lastDay),
      condoContacts: allowedVisitors.map(({ _id }) => _id),
      daysAllowed: weekDays.map(day => ({ day, startTime: '08:00', endTime: '17:00' })),
      ...fields,
    });
  addLiberation('Pintura da sala', visitors.slice(2, 3), -20, -12, { status: 'CLOSED', createdAt: ago(22) });
  addLiberation('Troca do quadro de luz', [frequentVisitor], -2, 12, { shouldCall: true, createdAt: ago(3) });
  // A single day, five days ahead. It may be a weekend, which the default days would shut out, so
  // the weekday is worked out from the same date.
  addLiberation('Aniversário da Lia', visitors.slice(6, 11), 5, 5, {
    shouldCall: false,
    createdAt: ago(2.5),
    daysAllowed: [{ day: weekDayOf(dayIn(5), timeZone), startTime: '15:00', endTime: '22:00' }],
  });
  const cleaner = visitors.find(({ type }) => type === 'EMPLOYEE')!;
  addLiberation('Diarista', [cleaner], -10, 50, {
    residence: owner.residencesUser[0],
    createdBy: owner._id,
    shouldCall: false,
    createdAt: ago(11),
  });

  // An entry and an exit are two separate records, and each sets only one of the two dates. The
  // host here is the parameter, not the outer one, so the cleaner's access belongs to the owner. A
  // visitor without vehicles leaves condoVehicle undefined.
  const addAccess = (visitor: Row, host: User, field: 'inDate' | 'outDate', date: string) =>
    store.add('accesses', {
      condo: condo._id,
      type: visitor['type'],
      source: 'GATE',
      status: 'APPROVED',
      obs: '',
      condoContact: visitor._id,
      condoVehicle: (visitor['condoVehicles'] as string[])[0],
      residence: host.residencesUser[0],
      approvedBy: host._id,
      approvedByName: `${host.firstName} ${host.lastName}`,
      [field]: date,
      createdAt: date,
      createdBy: gatekeeper._id,
    });
  // Twelve visits, 0.9 days apart, reach back about ten days. The indexes 0, 3, 6 and 9 are the
  // frequent visitor's. Each stay lasts 0.07 days, about 100 minutes, and the latest ended some 14
  // minutes ago.
  for (let index = 0; index < 12; index++) {
    const visitor = index % 3 ? pick(visitors, index) : frequentVisitor;
    addAccess(visitor, host, 'inDate', ago(index * 0.9 + 0.08));
    addAccess(visitor, host, 'outDate', ago(index * 0.9 + 0.01));
  }
  // This access is always from today, even just after midnight, because the app's list of accesses starts with today.
  addAccess(cleaner, owner, 'inDate', [ago(0.15), dayIn(0)].sort()[1]!);
  // The serial is read from the printed code, here ACACIAS-204C, so that the two can't drift
  // apart.
  store.add('accessKeys', { condo: condo._id, serial: new URL(printedAccessCode).searchParams.get('s') });
}
