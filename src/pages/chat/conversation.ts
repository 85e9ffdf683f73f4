import { computed, signal } from '@angular/core';
import { latest } from '../../components/lists/latest';
import { LoadStatus } from '../../components/lists/load-status';
import { FramedList } from '../../components/lists/row.directive';
import { idOf, reply, sameId } from '../../models/read';
import { User } from '../../models/user';
import { knownErrors } from '../../services/http/known-errors';
import { Listed } from '../../services/http/replies';
import { ChatMessage } from './chat-message';

interface Settings {
  /** The room's identifier, once it is known. */
  readonly room: () => string | undefined;
  /** A page of messages, newest first: the newest ones, or those before a moment. */
  readonly load: (before?: string) => Promise<Listed<ChatMessage>>;
  /** Messages are new to the list since its first page: the socket has brought one, or had missed some. */
  readonly arrived: (messages: readonly ChatMessage[]) => void;
}

const READ_EVENTS = ['readUserMessage', 'readAllUserMessages', 'readAgentMessage', 'readAllAgentMessages'];

/**
 * The messages of a room, oldest first, as pages and socket bring them: none missing between two that are listed, and
 * none twice. Create it as a field of the page.
 */
export class Conversation implements FramedList<ChatMessage> {
  readonly status = new LoadStatus();
  private readonly listed = signal<readonly ChatMessage[]>([]);
  readonly items = this.listed.asReadonly();
  readonly hasMore = signal(false);
  readonly isEmpty = computed(() => this.status.isSuccess() && !this.listed().length);
  readonly isAtEnd = computed(() => !this.hasMore());
  readonly upwards = true;
  missing: 'first' | 'next' = 'first';

  private readonly loads = latest();
  private readonly known = knownErrors();
  /** While the newest page is owed: how many messages were listed before something may have been missed. */
  private certain?: number;
  private hasBegun = false;

  constructor(private readonly settings: Settings) {}

  start() {
    if (this.status.isUntouched()) void this.load();
  }

  /** The newest page: at the start, and whenever the socket has not been listening. */
  load(): Promise<void> {
    const certain = (this.certain ??= this.listed().length);
    this.missing = 'first';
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
      if (!before.length) this.hasMore.set(hasOlder);
      if (this.hasBegun) this.settings.arrived(page.filter(fresh => !listed.some(old => sameId(old, fresh))));
      this.hasBegun = true;
      this.certain = undefined;
    });
  }

  more(): Promise<void> {
    this.missing = 'next';
    this.status.setAsInfiniting();
    return this.fetch(this.listed()[0]?.createdAt, (page, hasOlder) => {
      const known = new Set(this.listed().map(idOf));
      this.listed.update(listed => [...page.filter(({ _id }) => !known.has(_id)), ...listed]);
      this.hasMore.set(hasOlder);
    });
  }

  retry(): Promise<void> {
    return this.missing === 'next' ? this.more() : this.load();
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
    this.settings.arrived([message]);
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
      this.known(error);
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
