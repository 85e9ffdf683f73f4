import { Condo } from './condo';
import { nested, reply, text } from './read';
import { ResidenceBuilder, type Unit } from './residence';
import { User } from './user';

/** The chat between one resident of a unit and the gate. */
export class ChatRoom {
  readonly _id: string;
  readonly condo: Condo | null;
  readonly residence: Unit | null;
  /** The resident. */
  readonly user: User | null;
  readonly type: string;
  readonly identification: string;
  readonly createdBy: User | null;
  readonly createdAt: string;
  readonly updatedAt: string;

  constructor(value?: unknown) {
    const sent = reply(value);
    this._id = text(sent._id);
    this.condo = nested(Condo, sent.condo);
    this.residence = ResidenceBuilder.build(sent.residence);
    this.user = nested(User, sent.user);
    this.type = text(sent.type) || 'GATE';
    this.identification = text(sent.identification);
    this.createdBy = nested(User, sent.createdBy);
    this.createdAt = text(sent.createdAt);
    this.updatedAt = text(sent.updatedAt);
  }
}

export function buildChatRoom(value: unknown): ChatRoom | null {
  return nested(ChatRoom, value);
}
