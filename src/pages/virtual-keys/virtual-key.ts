import { Camera } from '../../models/camera';
import { type Body, flag, idOf, isReply, reply, text } from '../../models/read';
import { distanceInMeters, Position } from '../../util/distance';

/** Opens a gate or a door from the app. */
export class VirtualKey {
  readonly _id: string;
  readonly name: string;
  /** The identifier of the actuator that opens the gate or door. */
  readonly actuator: string;
  /** The camera that shows the gate. In a key that was just saved, it may be only an identifier. Without a camera, "". */
  readonly camera: Camera | string;
  readonly icon: string;
  /** The key only works within `maxDistance` metres of its position. */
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
    this.maxDistance = parseMeasure(sent.maxDistance);
    this.latitude = parseMeasure(sent.latitude);
    this.longitude = parseMeasure(sent.longitude);
  }

  /** The distance from the key's position to the phone, in metres. Undefined if the key lacks its position or its limit. */
  measureDistance(
    phone: Position,
  ): { readonly distance: number; readonly isWithinLimit: boolean } | undefined {
    const { latitude, longitude, maxDistance } = this;
    if (latitude === null || longitude === null || maxDistance === null) return undefined;
    const distance = distanceInMeters({ latitude, longitude }, phone);
    return Number.isFinite(distance) ? { distance, isWithinLimit: distance <= maxDistance } : undefined;
  }

  createBackObject(): Body {
    const { name, actuator, camera, icon, geoLocation } = this;
    return {
      name,
      actuator,
      // Never the whole camera: it holds its user and password.
      camera: idOf(camera) || null,
      icon,
      geoLocation,
      maxDistance: this.maxDistance ?? '',
      latitude: this.latitude ?? '',
      longitude: this.longitude ?? '',
    };
  }
}

/** The service stores a measure as it was typed: as a number, as text, or empty. */
export function parseMeasure(value: unknown): number | null {
  const number = Number(text(value).trim() || NaN);
  return Number.isFinite(number) ? number : null;
}

/** "999 metros", "2Km" */
export const formatDistance = (metres: number) =>
  metres < 1000 ? `${Math.round(metres)} metros` : `${Math.round(metres / 1000)}Km`;
