/**
 * How the chat server codes Socket.IO's packets: each is the JSON text of one object. Handed to Socket.IO as its
 * `parser`, here and in the service that stands in for the server.
 */
interface Packet {
  readonly type: number;
  readonly nsp: string;
  readonly data?: unknown;
  readonly id?: number;
}

const EVENT = 2;

export class Encoder {
  /** The client waits for the callback, the server takes the result. */
  encode({ type, nsp, data, id }: Packet, encoded?: (texts: string[]) => void): string[] {
    const texts = [JSON.stringify({ type, nsp, data, id })];
    encoded?.(texts);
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
    // A packet is one text: nothing is ever half read.
  }

  /** What is no packet is passed over. */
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
