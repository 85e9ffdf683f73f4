import type { Condo, Row, User } from '../records.ts';
import { startOfDay } from '../routes/visitors.ts';
import type { Store } from '../store.ts';
import { ago, birthDate, cpf, phone, pick } from './made-up.ts';
import { addIdentityCard, addPortrait } from './pictures.ts';

/** What the printed code of a resident holds; typed into the scanner, it opens the gate. */
export const printedAccessCode = 'https://portao.lotmira.test/abrir?s=ACACIAS-204C';

type Cast = Record<'unitOwner' | 'owner' | 'gatekeeper', User>;

const weekDays = ['MONDAY', 'TUESDAY', 'WEDNESDAY', 'THURSDAY', 'FRIDAY'];

const weekDayOf = (instant: string, timeZone: string) =>
  new Date(instant).toLocaleDateString('en', { weekday: 'long', timeZone }).toUpperCase();

function addRules(condo: Condo) {
  const optional = { available: true, required: false };
  Object.assign((condo['generalParams'] as { accessLiberation: object }).accessLiberation, {
    availableFields: Object.fromEntries(
      ['rg', 'cpf', 'birthDate', 'phone', 'email', 'picture'].map(field => [field, { ...optional }]),
    ),
    availableVisitorTypes: {
      ...{ VISITOR: true, RELATIVE: true, PROVIDER: true, DELIVERYMAN: true, DRIVER: true },
      ...{ EMPLOYEE: true, SUPPLIER: false, PUBLIC_AGENT: false, AIRBNB: false, OTHER: true },
    },
  });
  condo['hardwareParams'] = { ...(condo['hardwareParams'] as object), visitorsQRCodeFromUser: 'ENABLED' };
}

/** Somebody of whom the gate knows all there is to know. */
function addRegular(store: Store, { _id: condo }: Condo): Row {
  const motorcycle = store.add('vehicles', {
    ...{ condo, type: 'MOTORCYCLE', brand: 'HONDA', model: 'CG 160', color: 'VERMELHO' },
    ...{ plate: 'FQT4E21', chassis: '9C2KC2200LR012345', parkingSpot: 'V2', pictures: [] },
  });
  return store.add('contacts', {
    ...{ condo, firstName: 'Wagner', lastName: 'Brandão', type: 'PROVIDER', birthDate: birthDate(41) },
    ...{ company: 'Brandão Elétrica', service: 'Eletricista', obs: 'Traz escada e ferramentas' },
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

/** The rules for visitors, whom a resident expects, and who has passed the gate lately. */
export function addVisitors(store: Store, condo: Condo, { unitOwner: host, owner, gatekeeper }: Cast) {
  addRules(condo);
  const known = store.data.contacts.filter(contact => contact['condo'] === condo._id);
  const regular = addRegular(store, condo);
  const residence = host.residencesUser[0] ?? null;
  const timeZone = String(condo['timeZone']);
  const day = (days: number) =>
    startOfDay(new Date(ago(-days)).toLocaleDateString('sv-SE', { timeZone }), timeZone);

  const liberation = (description: string, visitors: Row[], from: number, until: number, more: object) =>
    store.add('occurrences', {
      ...{ type: 'GATE', subType: 'ACCESS', condo: condo._id, title: 'Liberação de visitante', description },
      ...{ residence, createdBy: host._id, startDate: day(from), endDate: day(until) },
      condoContacts: visitors.map(({ _id }) => _id),
      daysAllowed: weekDays.map(day => ({ day, startTime: '08:00', endTime: '17:00' })),
      ...more,
    });
  liberation('Pintura da sala', known.slice(2, 3), -20, -12, { status: 'CLOSED', createdAt: ago(22) });
  liberation('Troca do quadro de luz', [regular], -2, 12, { shouldCall: true, createdAt: ago(3) });
  liberation('Aniversário da Lia', known.slice(6, 11), 5, 5, {
    ...{ shouldCall: false, createdAt: ago(2.5) },
    daysAllowed: [{ day: weekDayOf(day(5), timeZone), startTime: '15:00', endTime: '22:00' }],
  });
  const cleaner = known.find(({ type }) => type === 'EMPLOYEE')!;
  liberation('Diarista', [cleaner], -10, 50, {
    ...{ residence: owner.residencesUser[0], createdBy: owner._id, shouldCall: false, createdAt: ago(11) },
  });

  const passed = (visitor: Row, guestOf: User, field: 'inDate' | 'outDate', at: string) =>
    store.add('accesses', {
      ...{ condo: condo._id, type: visitor['type'], source: 'GATE', status: 'APPROVED', obs: '' },
      ...{ condoContact: visitor._id, condoVehicle: (visitor['condoVehicles'] as string[])[0] },
      ...{ residence: guestOf.residencesUser[0], approvedBy: guestOf._id },
      approvedByName: `${guestOf.firstName} ${guestOf.lastName}`,
      ...{ [field]: at, createdAt: at, createdBy: gatekeeper._id },
    });
  for (let index = 0; index < 12; index++) {
    const visitor = index % 3 ? pick(known, index) : regular;
    passed(visitor, host, 'inDate', ago(index * 0.9 + 0.08));
    passed(visitor, host, 'outDate', ago(index * 0.9 + 0.01));
  }
  // Today, however young the day is: the gate's register opens on it.
  passed(cleaner, owner, 'inDate', [ago(0.15), day(0)].sort()[1]!);
  store.add('accessKeys', { condo: condo._id, serial: new URL(printedAccessCode).searchParams.get('s') });
}
