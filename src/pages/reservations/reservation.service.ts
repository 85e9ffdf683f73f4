/*
 * Builds the request paths for common areas and bookings, sends the requests through HttpService
 * and turns the records it reads into models. Area calls go through a resource made for the
 * condominium. Calls on one booking start from pathOf, since a booking's path contains its area;
 * they therefore take a Reservation with its _id and reservationLocal, not just an identifier. The
 * class keeps no data between calls.
 */
import { inject, Injectable } from '@angular/core';
import { idOf } from '../../models/read';
import { type CheckKind, Reservation } from '../../models/reservation';
import { ReservationLocal } from '../../models/reservation-local';
import { HttpService } from '../../services/http/http.service';
import { below, v1 } from '../../services/http/path';
import { Query } from '../../services/http/query';
import { itemsOf, one } from '../../services/http/replies';
import { resource } from '../../services/http/resource';
import { filesAt, nameAt, pictureAt, unitAt } from '../../services/queries';

export const AREAS_LOAD_ERROR = 'Não foi possível buscar os espaços para reserva.';

const toReservation = (raw: unknown) => new Reservation(raw);

/** For `$populate`: the records that the card of a booking shows, with these fields of its area. */
export const populateBooking = (areaFields: string) => [
  { path: 'reservationLocal', select: areaFields },
  unitAt(),
  nameAt('canceledBy'),
  nameAt('createdBy'),
];

/** A condominium's common areas and their bookings. */
@Injectable({ providedIn: 'root' })
export class ReservationService {
  private readonly http = inject(HttpService);
  private readonly areas = (condo: string) =>
    resource(this.http, v1`condos/${condo}/reservation-locals`, raw => new ReservationLocal(raw));

  /**
   * itemsOf gives callers a plain list, which getWholeLocal relies on when it takes the first
   * element.
   */
  readonly getReservationLocals = itemsOf((condo: string, query?: Query) => this.areas(condo).list(query));
  readonly createReservationLocal = (condo: string, body: object) => this.areas(condo).create(body);
  readonly updateReservationLocal = (condo: string, id: string, body: object) =>
    this.areas(condo).update(id, body);
  readonly deleteReservationLocal = (condo: string, id: string) => this.areas(condo).remove(id);
  readonly enableReservationlocal = (condo: string, id: string) =>
    this.http.put(v1`condos/${condo}/reservation-locals/${id}/enable`, {});
  readonly disableReservationlocal = (condo: string, id: string) =>
    this.http.put(v1`condos/${condo}/reservation-locals/${id}/disable`, {});

  readonly getReservations = (condo: string, query?: Query) =>
    resource(this.http, v1`condos/${condo}/reservations`, toReservation).list(query);
  /**
   * The area in the path comes from the body, which still includes it when sent.
   */
  readonly createReservation = <Body extends { reservationLocal: string }>(condo: string, body: Body) =>
    this.http.post(v1`condos/${condo}/reservation-locals/${body.reservationLocal}/reservations/`, body);
  readonly getReservationById = async (condo: string, booking: Reservation, query?: Query) =>
    one(await this.http.get(pathOf(condo, booking), query), toReservation);
  readonly approveReservation = (condo: string, booking: Reservation) =>
    this.http.put(below(pathOf(condo, booking), 'approve'), {});
  readonly cancelReservation = (condo: string, booking: Reservation) =>
    this.http.put(below(pathOf(condo, booking), 'cancel'), {});
  readonly checkIn = (condo: string, booking: Reservation, body: object) =>
    this.http.put(below(pathOf(condo, booking), 'check-in'), body);
  readonly checkOut = (condo: string, booking: Reservation, body: object) =>
    this.http.put(below(pathOf(condo, booking), 'check-out'), body);

  // No screen uses these yet.
  readonly getCondoReservationLocals = this.getReservationLocals;
  /**
   * The same request as getReservations, passed through itemsOf. Field initializers run from top
   * to bottom, so this must stay below getReservations; above it, itemsOf would be given
   * undefined.
   */
  readonly getCondoReservations = itemsOf(this.getReservations);
  readonly getReservation = this.getReservationById;
  readonly updateReservation = (condo: string, booking: Reservation, body: object) =>
    this.http.put(pathOf(condo, booking), body);
  readonly deleteReservation = (condo: string, booking: Reservation) =>
    this.http.delete(pathOf(condo, booking));

  /** One area with all its fields. Fails if it doesn't exist. */
  async getWholeLocal(condo: string, _id: string): Promise<ReservationLocal> {
    // The area is read with the list request, filtered by _id. An empty list leaves area
    // undefined.
    const [area] = await this.getReservationLocals(condo, {
      $select:
        'pictures rulesAttachments value name deleted status params periods description rules capacity penalties checklist',
      $populate: [filesAt('pictures'), filesAt('rulesAttachments')],
      _id,
    });
    // The element is a ReservationLocal already, so the mapper hands it back unchanged; one() is
    // here for its failure on a missing record.
    return one(area, () => area);
  }

  /** A saved check-in or check-out, with its signature and the name of the person who saved it. */
  async getCheck(condo: string, booking: Reservation, kind: CheckKind) {
    // The kind is both the prefix of the populated paths and the key read from the booking, so its
    // values must be field names of Reservation.
    const $populate = [pictureAt(`${kind}.signature`), nameAt(`${kind}.checkedBy`)];
    return (await this.getReservationById(condo, booking, { $populate }))[kind];
  }
}

/**
 * The area may be a whole record, as populateBooking asks for, so idOf is needed to get the
 * identifier for the path. The methods above can use this const because they read it only when
 * called, after the module has loaded.
 */
const pathOf = (condo: string, { _id, reservationLocal }: Reservation) =>
  v1`condos/${condo}/reservation-locals/${idOf(reservationLocal)}/reservations/${_id}`;
