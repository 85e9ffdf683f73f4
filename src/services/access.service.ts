import { inject, Injectable } from '@angular/core';
import { Access } from '../models/access';
import { reply, text } from '../models/read';
import { HttpService, OUTDATES_NOTHING } from './http/http.service';
import { v1 } from './http/path';
import { Query } from './http/query';
import { one } from './http/replies';
import { resource } from './http/resource';

/** What lets a visitor through the gate: a QR code, a password (no page offers it yet) or a vehicle's plate. */
export type VisitorDeviceType = 'QR' | 'SN' | 'VEHICLE_PLATE';

interface DeviceFromGatekeeper {
  readonly condoContactId: string;
  readonly approvedByName: string;
  readonly accessType: string;
  readonly password?: string;
  /** The vehicle's plate. */
  readonly serial?: string;
  readonly residenceId?: string;
  readonly condoVehicleId?: string;
  readonly obs?: string;
}

interface DeviceFromUser {
  readonly userContactId: string | null;
  readonly condoContactId: string | null;
  /** The identifier of the liberation. */
  readonly permissionId: string;
}

/** Entries and exits at a condominium's gate, and the devices that let visitors in. */
@Injectable({ providedIn: 'root' })
export class AccessService {
  private readonly http = inject(HttpService);
  private readonly accesses = (condo: string) =>
    resource(this.http, v1`condos/${condo}/accesses`, raw => new Access(raw));

  readonly getCondoAccesses = async (condo: string, query?: Query) =>
    (await this.accesses(condo).list(query)).items;
  readonly createAccess = (condo: string, body: object) => this.accesses(condo).create(body);
  readonly updateAccess = (condo: string, id: string, body: object) => this.accesses(condo).update(id, body);

  /** Resolves with the code's serial. */
  async generateVisitorQRCodeFromUser(condo: string, device: DeviceFromUser): Promise<string> {
    const made = await this.http.post(v1`condos/${condo}/accesses/generateVisitorDevice/fromUser`, {
      userContact: device.userContactId,
      condoContact: device.condoContactId,
      permission: device.permissionId,
      type: 'QR',
    });
    return serialOf(made);
  }

  /** Resolves with the device's serial. For a QR code the service chooses it. */
  async generateVisitorDeviceFromGatekeeper(
    condo: string,
    type: VisitorDeviceType,
    device: DeviceFromGatekeeper,
  ): Promise<string> {
    const serial = { QR: undefined, SN: device.password, VEHICLE_PLATE: device.serial }[type];
    const body = {
      condoContact: device.condoContactId,
      type,
      approvedByName: device.approvedByName,
      accessType: device.accessType,
      serial,
      residence: device.residenceId || undefined,
      condoVehicle: device.condoVehicleId || undefined,
      obs: device.obs || undefined,
    };
    const path = v1`condos/${condo}/accesses/generateVisitorDevice/fromGatekeeper`;
    const made = await this.http.post(path, body, OUTDATES_NOTHING);
    return serial ?? serialOf(made);
  }

  // No page uses these yet.
  readonly getAccessById = (condo: string, id: string, query?: Query) => this.accesses(condo).get(id, query);
  readonly deleteAccess = (condo: string, id: string) => this.accesses(condo).remove(id);
  readonly getActiveAccesses = (condo: string, days?: number) =>
    this.http.get(v1`condos/${condo}/accesses/activeAccesses`, { days });
}

/** Fails for a reply without a serial, since such a code would open nothing. */
const serialOf = (device: unknown) => one(device, raw => text(reply(raw).serial) || null);
