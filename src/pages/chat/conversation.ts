import { computed, signal } from '@angular/core';
import { LatestLoad } from '../../components/lists/latest-load';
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
  /** No message is missing between two of these. */
  private readonly history = signal<readonly ChatMessage[]>([]);
  /** What the socket has brought while the newest page is awaited: some may be missing before these. */
  private readonly recent = signal<readonly ChatMessage[]>([]);
  readonly items = computed(() => [...this.history(), ...this.recent()]);
  readonly hasMore = signal(false);
  readonly isEmpty = computed(() => this.status.isSuccess() && !this.items().length);
  readonly isAtEnd = computed(() => !this.hasMore());
  readonly upwards = true;
  missing: 'first' | 'next' = 'first';

  private readonly loads = new LatestLoad();
  private readonly known = knownErrors();
  private awaitsNewest = false;
  private olderPage = Promise.resolve();
  private hasBegun = false;

  constructor(private readonly settings: Settings) {}

  start() {
    if (this.status.isUntouched()) void this.load();
  }

  /** The newest page: at the start, and whenever the socket may have missed something. */
  async load(): Promise<void> {
    this.awaitsNewest = true;
    // Somebody has asked for that page: it isn't given up.
    if (this.status.isInfiniting()) await this.olderPage;
    this.missing = 'first';
    if (this.items().length) this.status.setAsRefreshing();
    else this.status.setAsDownloading();
    await this.fetch(undefined, (page, hasOlder) => this.joinNewest(page, hasOlder));
  }

  /** The page before the oldest message that is listed. */
  loadMore(): Promise<void> {
    this.missing = 'next';
    this.status.setAsInfiniting();
    this.olderPage = this.fetch(this.items()[0]?.createdAt, (page, hasOlder) => {
      this.history.update(history => [...missingIn(this.items(), page), ...history]);
      this.hasMore.set(hasOlder);
    });
    return this.olderPage;
  }

  retry(): Promise<void> {
    return this.missing === 'next' ? this.loadMore() : this.load();
  }

  /** An event of the socket. One of another room, or one that lacks what it is about, changes nothing. */
  hear(event: string, data: unknown) {
    const { _id, chatRoom, readBy } = reply(data);
    if (!sameId(chatRoom, this.settings.room())) return;
    if (event === 'newMessage') this.add(new ChatMessage(data));
    else if (READ_EVENTS.includes(event) && idOf(readBy)) this.markRead(new User(readBy), _id);
  }

  private joinNewest(page: readonly ChatMessage[], hasOlder: boolean) {
    const listed = this.items();
    const fresh = missingIn(listed, page);
    const reachesHistory = page.some(message => sameId(message, this.history().at(-1)));
    // Otherwise there is a hole between the two. What is older makes way, and comes again with the older pages.
    const older = reachesHistory ? missingIn(page, this.history()) : [];
    const newer = missingIn(page, this.recent()).filter(message => !isOlder(message, page[0]));
    this.history.set([...older, ...page.map(message => withKnownReaders(message, listed)), ...newer]);
    this.recent.set([]);
    this.awaitsNewest = false;
    if (!older.length) this.hasMore.set(hasOlder);
    if (this.hasBegun) this.settings.arrived(fresh);
    this.hasBegun = true;
  }

  private add(message: ChatMessage) {
    if (!message._id || !missingIn(this.items(), [message]).length) return;
    const end = this.awaitsNewest ? this.recent : this.history;
    end.update(messages => [...messages, message]);
    this.settings.arrived([message]);
  }

  /** One message, or all of them. */
  private markRead(reader: User, only: unknown) {
    for (const part of [this.history, this.recent]) {
      part.update(messages =>
        messages.map(message => (only && message._id !== only ? message : message.withReader(reader))),
      );
    }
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

/** Those of the messages that the list does not hold. */
function missingIn(list: readonly ChatMessage[], messages: readonly ChatMessage[]) {
  const known = new Set(list.map(idOf));
  return messages.filter(({ _id }) => !known.has(_id));
}

const isOlder = (one: ChatMessage, other?: ChatMessage) => !!other && one.createdAt < other.createdAt;

/** The socket may have told of a reader since the page left the service. */
function withKnownReaders(fresh: ChatMessage, listed: readonly ChatMessage[]) {
  const readers = listed.findLast(({ _id }) => _id === fresh._id)?.readBy ?? [];
  return readers.reduce((message, reader) => message.withReader(reader), fresh);
}
