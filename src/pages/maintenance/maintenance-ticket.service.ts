/*
 * Gives access to a condominium's maintenance tickets and to the status changes of a ticket. Both
 * are REST resources whose raw replies are turned into model objects, and what is written goes out
 * through the model's createBackObject.
 */
import { inject, Injectable } from '@angular/core';
import { HttpService } from '../../services/http/http.service';
import { v1 } from '../../services/http/path';
import { Query } from '../../services/http/query';
import { resource } from '../../services/http/resource';
import { MaintenanceTicket, MaintenanceTicketStatusChange } from './ticket';

@Injectable({ providedIn: 'root' })
export class MaintenanceTicketService {
  private readonly http = inject(HttpService);
  /**
   * Builds the resource on each call, because the condominium's id is part of its path.
   */
  private readonly tickets = (condo: string) =>
    resource(this.http, v1`condos/${condo}/maintenance-ticket`, raw => new MaintenanceTicket(raw));
  /**
   * Status changes lie below their ticket in the path, so both ids are needed.
   */
  private readonly changes = (condo: string, ticket: string) =>
    resource(
      this.http,
      v1`condos/${condo}/maintenance-ticket/${ticket}/maintenanceTicketStatus`,
      raw => new MaintenanceTicketStatusChange(raw),
    );

  /**
   * The methods are arrow functions in fields, so they keep "this" when passed on as plain
   * functions.
   */
  readonly getMaintenanceTickets = (condo: string, query: Query) => this.tickets(condo).list(query);
  readonly createMaintenanceTicket = (condo: string, ticket: MaintenanceTicket) =>
    this.tickets(condo).create(ticket.createBackObject());
  /**
   * The id for the path comes from the ticket itself, so it must have been stored before.
   */
  readonly updateMaintenanceTicket = (condo: string, ticket: MaintenanceTicket) =>
    this.tickets(condo).update(ticket._id, ticket.createBackObject());

  readonly getMaintenanceTicketById = (condo: string, ticket: string) => this.tickets(condo).get(ticket);
  /** No screen uses it yet. */
  readonly deleteMaintenanceTicket = (condo: string, ticket: string) => this.tickets(condo).remove(ticket);

  readonly getMaintenanceTicketStatusHistory = (condo: string, ticket: string, query: Query) =>
    this.changes(condo, ticket).list(query);
  /**
   * A status changes by adding an entry to the ticket's history, not by updating the ticket.
   */
  readonly changeMaintenanceTicketStatus = (
    condo: string,
    ticket: string,
    change: MaintenanceTicketStatusChange,
  ) => this.changes(condo, ticket).create(change.createBackObject());
}
