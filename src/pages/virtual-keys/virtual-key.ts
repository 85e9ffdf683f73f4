import { Camera } from '../../models/camera';
import { type Body, flag, idOf, isReply, reply, text } from '../../models/read';
import { distanceInMeters, Position } from '../../util/distance';

/** A button on the phone that opens a gate or a door. */
export class VirtualKey {
  readonly _id: string;
  readonly name: string;
  /** What the service drives when the key is triggered. */
  readonly actuator: string;
  /** Shown beside the key. A key that has just been saved may know only its identifier; "" where there is none. */
  readonly camera: Camera | string;
  readonly icon: string;
  /** It works only within `maxDistance` metres of its point. */
  readonly geoLocation: boolean;
  readonly maxDistance: number | null;
  readonly latitude: number | null;
  readonly longitude: number | null;

  constructor(value?: unknown) {
    const sent = reply(value);
    this._id = text(sent._id);
    this.name = text(sent.name);
    this.actuator = idOf(sent.actuator);
    this.camera = isReply(sent.camera) ? new Camera(sent.camera) : text(sent.camera);
    this.icon = text(sent.icon);
    this.geoLocation = flag(sent.geoLocation);
    this.maxDistance = measure(sent.maxDistance);
    this.latitude = measure(sent.latitude);
    this.longitude = measure(sent.longitude);
  }

  /** How far a phone is from the key's point, in metres. Nothing where the key lacks its point or its limit. */
  reachFrom(phone: Position): { readonly distance: number; readonly isWithin: boolean } | undefined {
    const { latitude, longitude, maxDistance } = this;
    if (latitude === null || longitude === null || maxDistance === null) return undefined;
    const distance = distanceInMeters({ latitude, longitude }, phone);
    return Number.isFinite(distance) ? { distance, isWithin: distance <= maxDistance } : undefined;
  }

  createBackObject(): Body {
    const { name, actuator, camera, icon, geoLocation } = this;
    return {
      name,
      actuator,
      // Never the record: it holds the camera's own log-in.
      camera: idOf(camera) || null,
      icon,
      geoLocation,
      maxDistance: this.maxDistance ?? '',
      latitude: this.latitude ?? '',
      longitude: this.longitude ?? '',
    };
  }
}

/** The service keeps these as they were typed: as a number, as its text, or empty. */
export function measure(value: unknown): number | null {
  const number = Number(text(value).trim() || NaN);
  return Number.isFinite(number) ? number : null;
}

/** "999 metros", "2Km" */
export const formatDistance = (metres: number) =>
  metres < 1000 ? `${Math.round(metres)} metros` : `${Math.round(metres / 1000)}Km`;
