import { signal } from '@angular/core';
import { latest } from '../../components/lists/latest';
import { LoadStatus } from '../../components/lists/load-status';
import { ApiError } from '../../models/api-error';
import { idOf, reply, sameId } from '../../models/read';
import { User } from '../../models/user';
import { Listed } from '../../services/http/replies';
import { ChatMessage } from './chat-message';

interface Settings {
  /** The room's identifier, once it is known. */
  readonly room: () => string | undefined;
  /** A page of messages, newest first: the newest ones, or those before a moment. */
  readonly load: (before?: string) => Promise<Listed<ChatMessage>>;
  /** A message has come over the socket. */
  readonly arrived: (message: ChatMessage) => void;
}

const READ_EVENTS = ['readUserMessage', 'readAllUserMessages', 'readAgentMessage', 'readAllAgentMessages'];

/**
 * The messages of a room, oldest first, as pages and socket bring them: none missing between two that are listed, and
 * none twice. Create it as a field of the page.
 */
export class Conversation {
  readonly status = new LoadStatus();
  private readonly listed = signal<readonly ChatMessage[]>([]);
  readonly messages = this.listed.asReadonly();
  readonly hasOlder = signal(false);

  private readonly loads = latest();
  /** While the newest page is owed: how many messages were listed before something may have been missed. */
  private certain?: number;

  constructor(private readonly settings: Settings) {}

  /** The newest page: at the start, and whenever the socket has not been listening. */
  catchUp(): Promise<void> {
    const certain = (this.certain ??= this.listed().length);
    if (this.listed().length) this.status.setAsRefreshing();
    else this.status.setAsDownloading();
    return this.fetch(undefined, (page, hasOlder) => {
      const listed = this.listed();
      const inPage = new Set(page.map(idOf));
      const notInPage = ({ _id }: ChatMessage) => !inPage.has(_id);
      // Where the page does not reach back to what was listed, that makes way: the older pages bring it again.
      const before = inPage.has(listed[certain - 1]?._id) ? listed.slice(0, certain).filter(notInPage) : [];
      const since = listed.slice(certain).filter(one => notInPage(one) && !isOlder(one, page[0]));
      this.listed.set([...before, ...page.map(fresh => withKnownReaders(fresh, listed)), ...since]);
      if (!before.length) this.hasOlder.set(hasOlder);
      this.certain = undefined;
    });
  }

  older(): Promise<void> {
    if (this.certain !== undefined) return this.catchUp();
    this.status.setAsInfiniting();
    return this.fetch(this.listed()[0]?.createdAt, (page, hasOlder) => {
      const known = new Set(this.listed().map(idOf));
      this.listed.update(listed => [...page.filter(({ _id }) => !known.has(_id)), ...listed]);
      this.hasOlder.set(hasOlder);
    });
  }

  /** An event of the socket. One of another room, or one that lacks what it is about, changes nothing. */
  hear(event: string, data: unknown) {
    const { _id, chatRoom, readBy } = reply(data);
    if (!sameId(chatRoom, this.settings.room())) return;
    if (event === 'newMessage') this.add(new ChatMessage(data));
    else if (READ_EVENTS.includes(event) && idOf(readBy)) this.markRead(new User(readBy), _id);
  }

  private add(message: ChatMessage) {
    if (!message._id || this.listed().some(({ _id }) => _id === message._id)) return;
    this.listed.update(listed => [...listed, message]);
    this.settings.arrived(message);
  }

  private markRead(reader: User, only: unknown) {
    this.listed.update(listed =>
      listed.map(one => (only && one._id !== only ? one : one.withReader(reader))),
    );
  }

  private async fetch(before: string | undefined, place: (page: ChatMessage[], hasOlder: boolean) => void) {
    try {
      const page = (await this.loads.run(() => this.settings.load(before)))?.value;
      if (!page) return;
      place(page.items.toReversed(), page.items.length < (page.count ?? 0));
      this.status.setAsSuccess();
    } catch (error) {
      if (!(error instanceof ApiError)) throw error;
      this.status.setAsError();
    }
  }
}

const isOlder = (one: ChatMessage, other?: ChatMessage) => !!other && one.createdAt < other.createdAt;

/** The socket may have told of a reader since the page left the service. */
function withKnownReaders(fresh: ChatMessage, listed: readonly ChatMessage[]) {
  const readers = listed.findLast(({ _id }) => _id === fresh._id)?.readBy ?? [];
  return readers.reduce((message, reader) => message.withReader(reader), fresh);
}
