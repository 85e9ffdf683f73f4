import { buildChatRoom, type ChatRoom } from '../../models/chat-room';
import { Condo } from '../../models/condo';
import { nested, nestedList, reply, sameId, text, withChanges, without } from '../../models/read';
import { User } from '../../models/user';
import { formatDate } from '../../util/dates';

/** A message in a chat room. */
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

  /** The author's name, or "Você" for the author. */
  authorFor(viewer: User): string {
    return this.isFrom(viewer) ? 'Você' : (this.createdBy?.fullName.trim() ?? '');
  }

  /** Who has read it, without the viewer. */
  readersFor(viewer: User): User[] {
    return without(this.readBy, viewer);
  }

  /** Unchanged if the reader is its author or listed already. */
  withReader(reader: User): ChatMessage {
    const isKnown = this.isFrom(reader) || this.readBy.some(known => sameId(known, reader));
    return isKnown ? this : withChanges<ChatMessage>(this, { readBy: [...this.readBy, reader] });
  }
}

export function buildChatMessage(value: unknown): ChatMessage | null {
  return nested(ChatMessage, value);
}
