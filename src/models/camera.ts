import { reply, text, word } from './read';

export type CameraProtocol = 'HTTP' | 'RTSP' | 'DAHUA_WEBSOCKET';

/** A camera of the condominium. The app gets its pictures directly from the camera, not through the service. */
export class Camera {
  readonly _id: string;
  readonly name: string;
  /** In capitals. It decides how the camera's stream is played and how the log-in is sent. */
  readonly manufacturer: string;
  readonly protocol: CameraProtocol | '';
  /** The address of a still picture. */
  readonly snapshotUrl: string;
  /** The log-in for the camera itself. Never show, store or log it. */
  readonly user: string;
  readonly password: string;
  /** For RTSP over a WebSocket: the server and the stream's address. */
  readonly host: string;
  readonly port: string;
  readonly rtspUrl: string;

  constructor(value?: unknown) {
    const sent = reply(value);
    this._id = text(sent._id);
    this.name = text(sent.name);
    this.manufacturer = text(sent.manufacturer);
    this.protocol = word(sent.protocol);
    this.snapshotUrl = text(sent.snapshotUrl);
    this.user = text(sent.user);
    this.password = text(sent.password);
    this.host = text(sent.host);
    this.port = text(sent.port);
    this.rtspUrl = text(sent.rtspUrl);
  }
}
