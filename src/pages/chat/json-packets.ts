/**
 * The chat server encodes each Socket.IO packet as the JSON text of one object. The app and the mock server hand this module
 * to Socket.IO as its `parser`.
 */
interface Packet {
  readonly type: number;
  readonly nsp: string;
  readonly data?: unknown;
  readonly id?: number;
}

const EVENT = 2;

export class Encoder {
  /** Socket.IO's client reads the packets from the callback, its server from the result. */
  encode({ type, nsp, data, id }: Packet, callback?: (packets: string[]) => void): string[] {
    const texts = [JSON.stringify({ type, nsp, data, id })];
    callback?.(texts);
    return texts;
  }
}

export class Decoder {
  private listener?: (packet: Packet) => void;

  on(_: 'decoded', listener: (packet: Packet) => void) {
    this.listener = listener;
  }

  removeListener() {
    this.listener = undefined;
  }

  destroy() {
    // Each packet is one text, so there is never an unfinished one to discard.
  }

  /** Ignores invalid packets. */
  add(text: string) {
    const packet = read(text);
    if (packet) this.listener?.(packet);
  }
}

function read(text: string): Packet | undefined {
  try {
    const packet: Packet = JSON.parse(text);
    return packet.type !== EVENT || Array.isArray(packet.data) ? packet : undefined;
  } catch {
    return undefined;
  }
}
