import { inject, Injectable } from '@angular/core';
import { Access } from '../models/access';
import { reply, text } from '../models/read';
import { HttpService } from './http/http.service';
import { v1 } from './http/path';
import { Query } from './http/query';
import { one } from './http/replies';
import { resource } from './http/resource';

/** What opens the gate to a visitor: a QR code, a password (which no screen gives yet) or the plate of a vehicle. */
export type VisitorDeviceType = 'QR' | 'SN' | 'VEHICLE_PLATE';

interface DeviceFromGatekeeper {
  readonly condoContactId: string;
  readonly approvedByName: string;
  readonly accessType: string;
  readonly password?: string;
  /** The plate. */
  readonly serial?: string;
  readonly residenceId?: string;
  readonly condoVehicleId?: string;
  readonly obs?: string;
}

interface DeviceFromUser {
  readonly userContactId: string | null;
  readonly condoContactId: string | null;
  /** The liberation. */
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

  /** Gives the code's serial. */
  async generateVisitorQRCodeFromUser(condo: string, device: DeviceFromUser): Promise<string> {
    const made = await this.http.post(v1`condos/${condo}/accesses/generateVisitorDevice/fromUser`, {
      userContact: device.userContactId,
      condoContact: device.condoContactId,
      permission: device.permissionId,
      type: 'QR',
    });
    return serialOf(made);
  }

  /** Gives the device's serial: that of a QR code is the service's choice. */
  async generateVisitorDeviceFromGatekeeper(
    condo: string,
    type: VisitorDeviceType,
    device: DeviceFromGatekeeper,
  ): Promise<string> {
    const serial = { QR: undefined, SN: device.password, VEHICLE_PLATE: device.serial }[type];
    const made = await this.http.post(v1`condos/${condo}/accesses/generateVisitorDevice/fromGatekeeper`, {
      condoContact: device.condoContactId,
      type,
      approvedByName: device.approvedByName,
      accessType: device.accessType,
      serial,
      residence: device.residenceId || undefined,
      condoVehicle: device.condoVehicleId || undefined,
      obs: device.obs || undefined,
    });
    return serial ?? serialOf(made);
  }

  // No screen uses these yet: one access alone, and the active ones, of all days or of the last few.
  readonly getAccessById = (condo: string, id: string, query?: Query) => this.accesses(condo).get(id, query);
  readonly deleteAccess = (condo: string, id: string) => this.accesses(condo).remove(id);
  readonly getActiveAccesses = (condo: string, days?: number) =>
    this.http.get(v1`condos/${condo}/accesses/activeAccesses`, { days });
}

/** A code without a serial opens nothing: that is a failure. */
const serialOf = (device: unknown) => one(device, raw => text(reply(raw).serial) || null);
