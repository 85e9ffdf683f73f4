/*
 * Serves maintenance plans, their actions, the tasks that record executed actions, and the tickets
 * that members open. Plans, actions and tasks are for maintainers, that is, managers and janitors.
 * Tickets are open to members within the limits of `canSeeTicket`. A ticket's status isn't edited
 * directly: a maintainer adds a status change, and `applyStatusChange` copies its effect to the
 * ticket. That function and `nextProtocol` are exported, so other code can follow the same rules.
 */
import { badRequest, forbidden } from '../http-error.ts';
import { notify } from '../notify.ts';
import { isManager, isStaff, membersOf } from '../people.ts';
import type { JsonObject } from '../query.ts';
import type { Row, User } from '../records.ts';
import { manager, member, only, type Right } from '../rights.ts';
import type { Routes, SignedInCall } from '../router.ts';
import { referenceDatesOf } from '../schedule.ts';
import type { Store } from '../store.ts';
import { bodyOf, changeOf, create, findOrThrow, listReply, recordReply, resource, update } from './common.ts';

const PLANS = 'condos/:condo/maintenance-plan';
const ACTIONS = 'condos/:condo/maintenance-action';
const TASKS = 'condos/:condo/maintenance-task';
const TICKETS = 'condos/:condo/maintenance-ticket';

const doesMaintenance = (user: User, condo = '') =>
  isManager(user, condo) || user.condosJanitor.includes(condo);
const maintainer: Right = ({ me, params }) => doesMaintenance(me, params['condo']);

function canSeeTicket(call: SignedInCall, ticket: Row) {
  const { _id, params } = findOrThrow(call, 'condos', call.params['condo']);
  // Staff see every ticket of the condominium. Other members see only their own, unless the
  // setting is ANYONE.
  const seesAll = params['maintenanceTicketsVisibility'] === 'ANYONE' || isStaff(call.me, _id);
  // The condominium is compared first, so a ticket requested through another condominium's path is
  // refused even to its author.
  return ticket['condo'] === _id && (seesAll || ticket['createdBy'] === call.me._id);
}

function ticketOf(call: SignedInCall) {
  const ticket = findOrThrow(call, 'maintenanceTickets', call.params['id']);
  if (!canSeeTicket(call, ticket)) throw forbidden();
  return ticket;
}

function ticketFields({ title, type, description, files = [], residence = null }: JsonObject) {
  // Only the five fields below get through, so a client can't set the status or the number of a
  // ticket with this body. The defaults replace undefined, not null.
  if (!title || !type || !description) throw badRequest('title, type and description are required');
  return { title, type, description, files, residence };
}

/** Gives a ticket the status of its newest change. The statuses "DONE" and "CANCELED" also close it. */
export function applyStatusChange(ticket: Row, { type, createdBy, createdAt }: Row) {
  const isClosed = type === 'DONE' || type === 'CANCELED';
  // Whole seconds from the opening of the ticket to this change: opened at 10:00:00 and done at
  // 10:01:30.4, it gets 90.
  const seconds = Math.round((Date.parse(createdAt) - Date.parse(ticket.createdAt)) / 1000);
  // A change to WAITING or DOING after DONE reopens the ticket: the undefined values clear who
  // closed it, when, and the duration.
  Object.assign(ticket, {
    status: type,
    updatedAt: createdAt,
    closedBy: isClosed ? createdBy : undefined,
    closedAt: isClosed ? createdAt : undefined,
    duration: isClosed ? seconds : undefined,
  });
}

/** Tickets are numbered from 1 in each condominium. */
export const nextProtocol = ({ data }: Store, condo: unknown) =>
  data.maintenanceTickets.filter(ticket => ticket['condo'] === condo).length + 1;

/**
 * In an object literal a later key replaces an equal earlier one. The specific plan and task
 * routes must therefore stay below the spreads of `resource`, or the general versions would win.
 */
export const maintenanceRoutes: Routes = {
  ...resource(PLANS, 'maintenancePlans', { read: [maintainer], write: [maintainer] }),
  [`DELETE ${PLANS}/:id`]: only(manager)(call => {
    const { store } = call;
    const plan = findOrThrow(call, 'maintenancePlans', call.params['id']);
    store.remove('maintenancePlans', plan);
    // The actions go with their plan. This assigns a new array, so a reference to the old one no
    // longer shows the current actions.
    store.data.maintenanceActions = store.data.maintenanceActions.filter(
      action => action['maintenancePlan'] !== plan._id,
    );
  }),

  ...resource(ACTIONS, 'maintenanceActions', { read: [maintainer], write: [maintainer] }),
  [`GET ${ACTIONS}/:id/referenceDates`]: only(maintainer)(call =>
    referenceDatesOf(call.store, findOrThrow(call, 'maintenanceActions', call.params['id'])),
  ),

  ...resource(TASKS, 'maintenanceTasks', { read: [maintainer], write: [maintainer] }),
  [`POST ${TASKS}`]: only(maintainer)(call => {
    const body = bodyOf(call, 'maintenanceTasks');
    const { maintenanceAction, executedAt } = body;
    // The task belongs to the condominium of its action, whatever the path says.
    const { condo } = findOrThrow(call, 'maintenanceActions', maintenanceAction);
    // A missing or unreadable date parses to NaN, which is falsy.
    if (!Date.parse(String(executedAt))) throw badRequest('executedAt is required');
    return recordReply(call, 'maintenanceTasks', create(call, 'maintenanceTasks', body, { condo }));
  }),

  [`GET ${TICKETS}`]: only(member)(call =>
    listReply(
      call,
      'maintenanceTickets',
      call.store.data.maintenanceTickets.filter(ticket => canSeeTicket(call, ticket)),
    ),
  ),
  [`GET ${TICKETS}/:id`]: only(member)(call => recordReply(call, 'maintenanceTickets', ticketOf(call))),
  [`POST ${TICKETS}`]: only(member)(call => {
    const { condo = '' } = call.params;
    // The arguments are evaluated before `create` runs, so `nextProtocol` doesn't count the new
    // ticket.
    const ticket = create(call, 'maintenanceTickets', ticketFields(bodyOf(call, 'maintenanceTickets')), {
      condo,
      status: 'PENDING',
      protocolSequence: nextProtocol(call.store, condo),
    });
    const maintainers = membersOf(call.store, condo).filter(user => doesMaintenance(user, condo));
    notify(call, maintainers, {
      type: 'MAINTENANCE-TICKET-NEW',
      heading: 'Novo chamado de manutenção',
      message: String(ticket['title']),
      condo,
    });
    return recordReply(call, 'maintenanceTickets', ticket);
  }),
  [`PUT ${TICKETS}/:id`]: only(member)(call => {
    const ticket = ticketOf(call);
    // Seeing a ticket isn't enough to change it: `ticketOf` also admits staff and, with the
    // setting ANYONE, every member.
    if (ticket['createdBy'] !== call.me._id && !manager(call)) throw forbidden();
    update(call, 'maintenanceTickets', ticket, ticketFields(changeOf(call, 'maintenanceTickets')));
    return recordReply(call, 'maintenanceTickets', ticket);
  }),
  [`GET ${TICKETS}/:id/maintenanceTicketStatus`]: only(member)(call => {
    const { _id } = ticketOf(call);
    const changes = call.store.data.ticketChanges.filter(({ ticket }) => ticket === _id);
    return listReply(call, 'ticketChanges', changes);
  }),
  [`POST ${TICKETS}/:id/maintenanceTicketStatus`]: only(maintainer)(call => {
    const ticket = ticketOf(call);
    const body = bodyOf(call, 'ticketChanges');
    const { type, comments } = body;
    // PENDING is missing on purpose from the accepted values: it is the status of a ticket without
    // changes, and this route can't restore it.
    if (!['WAITING', 'DOING', 'DONE', 'CANCELED'].includes(String(type))) throw badRequest('no such status');
    if (!comments || String(comments).length > 600) throw badRequest('comments have 1 to 600 characters');
    // Both checks come first, so a refused change leaves neither a record nor a new status. The
    // stored change then supplies the author and time that `applyStatusChange` copies.
    const change = create(call, 'ticketChanges', body, { ticket: ticket._id });
    applyStatusChange(ticket, change);
    return recordReply(call, 'ticketChanges', change);
  }),
};
