import { reply, text, word } from './read';

export type CameraProtocol = 'HTTP' | 'RTSP' | 'DAHUA_WEBSOCKET';

/** One of the condominium's cameras. Its pictures come straight from it, never through the service. */
export class Camera {
  readonly _id: string;
  readonly name: string;
  /** A word in capitals. It decides how the camera is shown, and how it wants its password. */
  readonly manufacturer: string;
  readonly protocol: CameraProtocol | '';
  /** Answers with one still picture. */
  readonly snapshotUrl: string;
  /** The camera's own log-in: never shown, stored or logged. */
  readonly user: string;
  readonly password: string;
  /** Where it speaks RTSP over a WebSocket, and the stream to ask for there. */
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
