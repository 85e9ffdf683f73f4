import { buildChatRoom, type ChatRoom } from '../../models/chat-room';
import { Condo } from '../../models/condo';
import { changed, nested, nestedList, reply, sameId, text, without } from '../../models/read';
import { User } from '../../models/user';
import { formatDate } from '../../util/dates';

/** What somebody wrote in a room. */
export class ChatMessage {
  readonly _id: string;
  readonly condo: Condo | null;
  readonly chatRoom: ChatRoom | null;
  readonly createdBy: User | null;
  readonly messageBody: string;
  /** The message that this one answers. */
  readonly replyTo: ChatMessage | null;
  readonly readBy: User[];
  readonly createdAt: string;

  constructor(value?: unknown) {
    const sent = reply(value);
    this._id = text(sent._id);
    this.condo = nested(Condo, sent.condo);
    this.chatRoom = buildChatRoom(sent.chatRoom);
    this.createdBy = nested(User, sent.createdBy);
    this.messageBody = text(sent.messageBody);
    this.replyTo = buildChatMessage(sent.replyTo);
    this.readBy = nestedList(User, sent.readBy);
    this.createdAt = text(sent.createdAt);
  }

  /** "05/03/2024 14:07" */
  get sentAt(): string {
    return formatDate(this.createdAt, 'DD/MM/YYYY HH:mm');
  }

  isFrom(user: unknown): boolean {
    return sameId(this.createdBy, user);
  }

  /** The author, as `viewer` reads it. */
  authorFor(viewer: User): string {
    return this.isFrom(viewer) ? 'Você' : (this.createdBy?.fullName.trim() ?? '');
  }

  /** Nobody needs telling that they have read it themselves. */
  readersFor(viewer: User): User[] {
    return without(this.readBy, viewer);
  }

  /** The same record where the reader is its author, or known already. */
  withReader(reader: User): ChatMessage {
    const isKnown = this.isFrom(reader) || this.readBy.some(known => sameId(known, reader));
    return isKnown ? this : changed<ChatMessage>(this, { readBy: [...this.readBy, reader] });
  }
}

export function buildChatMessage(value: unknown): ChatMessage | null {
  return nested(ChatMessage, value);
}
