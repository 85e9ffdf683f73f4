/*
 * Adds the common areas of a condominium and a regular pattern of reservations for them. The areas
 * are stored first, since each reservation refers to an area and takes its time from one of the
 * area's periods. A loop then walks from the oldest day to the furthest one ahead, and a running
 * number picks the unit, the status and the cancellations. The units must already have their
 * residents, because the first user of a unit becomes the author of its reservation.
 */
import type { CommonArea, Condo, Unit } from '../records.ts';
import { bookedPeriod } from '../routes/reservations.ts';
import type { Store } from '../store.ts';
import { addItemPicture } from './item-pictures.ts';
import { ago, pick } from './made-up.ts';

const DAY = 86_400_000;

function addAreas(store: Store, condo: Condo): CommonArea[] {
  // Combines every weekday with every pair of hours, and each combination gets its own identifier.
  // Two pairs for all seven days make 14 periods, with those of one day next to each other.
  // Weekday 0 is Sunday, as in getUTCDay.
  const weekly = (weekDays: number[], ...hours: [string, string][]) =>
    weekDays.flatMap(weekDay =>
      hours.map(([startHour, endHour]) => ({ _id: store.newId(), weekDay, startHour, endHour })),
    );
  const daily = (...hours: [string, string][]) => weekly([0, 1, 2, 3, 4, 5, 6], ...hours);
  // The params are taken out of the other fields so that they merge with the defaults one by one.
  // Spread with the rest, the two or three settings of an area would replace the whole object.
  const add = ({ params, ...fields }: Partial<CommonArea>) =>
    store.add('reservationLocals', {
      condo: condo._id,
      status: 'AVAILABLE',
      value: 0,
      rules:
        'Respeite o horário de silêncio, das 22h às 8h.\nDevolva o espaço limpo; danos são cobrados da unidade.',
      penalties: [],
      params: {
        minTimeToReserve: 0,
        maxTimeToReserve: 90 * DAY,
        maxActiveReservations: 2,
        residentCanReserve: true,
        defaulterCannotReserve: true,
        needApproval: false,
        useCondoReservationQuota: true,
        ...params,
      },
      ...fields,
    });
  // The order matters: addReservations uses the first three areas and expects the Quadra in third
  // place.
  return [
    add({
      name: 'Salão de Festas',
      description: 'No térreo do bloco A.\nTem cozinha, dez mesas e ar-condicionado.',
      value: 250,
      capacity: 60,
      pictures: [addItemPicture(store, 'balloons', 320), addItemPicture(store, 'stove', 45)],
      periods: daily(['10:00', '22:00']),
      penalties: [
        { time: 7 * DAY, value: 50 },
        { time: 2 * DAY, value: 125 },
      ],
      checklist: ['Mesas e cadeiras', 'Geladeira', 'Limpeza'],
      params: { minTimeToReserve: 2 * DAY, needApproval: true, blockedDays: ['01/01', '25/12'] },
    }),
    add({
      name: 'Churrasqueira',
      description: 'Coberta, ao lado do jardim.',
      value: 80,
      capacity: 20,
      pictures: [addItemPicture(store, 'grill', 20)],
      periods: daily(['10:00', '16:00'], ['17:00', '22:00']),
      checklist: ['Grelhas e espetos', 'Limpeza'],
    }),
    add({
      name: 'Quadra',
      description: 'Para futsal, vôlei e basquete.',
      capacity: 14,
      pictures: [addItemPicture(store, 'court', 130)],
      periods: daily(['08:00', '10:00'], ['16:00', '18:00'], ['18:00', '20:00']),
      params: { useCondoReservationQuota: false },
    }),
    add({
      name: 'Sala de reuniões',
      description: 'Reservada pela administração.',
      capacity: 8,
      periods: weekly([1, 2, 3, 4, 5], ['09:00', '18:00']),
      params: { residentCanReserve: false },
    }),
    add({
      name: 'Sauna',
      description: 'Em reforma.',
      status: 'DISABLED',
      value: 30,
      capacity: 6,
      pictures: [addItemPicture(store, 'steam', 190)],
      periods: daily(['18:00', '21:00']),
    }),
  ];
}

/** The common areas, and their reservations from two months ago to three weeks ahead. */
export function addReservations(store: Store, condo: Condo, units: Unit[]) {
  // All areas are stored, but the last two get no reservations: one is closed to residents and the
  // other is disabled.
  const areas = addAreas(store, condo).slice(0, 3);
  const homes = units.filter(unit => unit.users.length && !unit['defaulter']);
  // This unit must have users and must not be a defaulter, or it is missing from the homes and the
  // lookup gives undefined.
  const unitOfJulia = homes.find(({ identification }) => identification === '204C')!;
  let number = 0;
  for (let days = 60; days >= -21; days--) {
    // The condominium's time is three hours behind UTC.
    const day = ago(days + 1 / 8).slice(0, 10);
    for (const [index, area] of areas.entries()) {
      // Takes the day's first period only, so the Churrasqueira is booked from 10:00 to 16:00 and
      // never in the evening.
      const period = area.periods.find(({ weekDay }) => weekDay === new Date(day).getUTCDay());
      // Today all three areas are booked, on other days just one, in turn. Five days ahead, (-5 +
      // 2) % 3 is zero, so it is the turn of the Quadra with index 2, which the special case below
      // relies on.
      if (!period || (days && (days + index) % 3)) continue;
      number++;
      // Júlia always has a reservation in five days. It is of the area that doesn't count for the condominium's quota.
      const unit = area.name === 'Quadra' && days === -5 ? unitOfJulia : pick(homes, number * 7);
      const futureStatus = area.params.needApproval && number % 2 ? 'PENDING' : 'APPROVED';
      // Every eighth reservation is canceled. Its fields are spread last, to replace the status
      // and the value set before.
      const isCanceled = number % 8 === 0 && unit !== unitOfJulia;
      store.add('reservations', {
        ...bookedPeriod(day, period),
        condo: condo._id,
        reservationLocal: area._id,
        residence: unit._id,
        date: `${day}T03:00:00.000Z`,
        value: area.value,
        status: days > 0 ? 'DONE' : futureStatus,
        createdBy: unit.users[0],
        createdAt: ago(Math.max(days, 0) + 12 + (number % 7) / 23),
        ...(isCanceled && {
          status: 'CANCELED',
          value: 0,
          canceledBy: unit.users[0],
          canceledAt: ago(Math.max(days, 0) + 8),
        }),
      });
    }
  }
}
