import { inject, Injectable } from '@angular/core';
import { Access } from '../models/access';
import { reply, text } from '../models/read';
import { HttpService } from './http/http.service';
import { v1 } from './http/path';
import { Query } from './http/query';
import { one } from './http/replies';
import { resource } from './http/resource';

/** What opens the gate to a visitor: a QR code, or the plate of a vehicle. */
export type VisitorDeviceType = 'QR' | 'VEHICLE_PLATE';

interface DeviceFromGatekeeper {
  readonly condoContactId: string;
  readonly approvedByName: string;
  readonly accessType: string;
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
    const serial = type === 'VEHICLE_PLATE' ? device.serial : undefined;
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
}

/** A code without a serial opens nothing: that is a failure. */
const serialOf = (device: unknown) => one(device, raw => text(reply(raw).serial) || null);
