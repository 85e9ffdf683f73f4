import { computed, DestroyRef, inject, signal } from '@angular/core';
import { LatestLoad } from '../../components/lists/latest-load';
import { LoadStatus } from '../../components/lists/load-status';
import { FramedList } from '../../components/lists/row.directive';
import { idOf, reply, sameId } from '../../models/read';
import { User } from '../../models/user';
import { knownErrors } from '../../services/http/known-errors';
import { Listed } from '../../services/http/replies';
import type { Step } from '../../services/http/timeout';
import { ChatMessage } from './chat-message';

interface Settings {
  /** The room's identifier, once it is known. */
  readonly room: () => string | undefined;
  /** Loads a page of messages, newest first: those sent before a time, or the newest of all. */
  readonly load: (before: string | undefined, step: Step) => Promise<Listed<ChatMessage>>;
  /** Called when the newest messages are listed: with those that weren't before, except for the first page. */
  readonly arrived: (messages: readonly ChatMessage[]) => void;
}

/** How long after a failed load of the newest page the next one follows. */
const RETRY_DELAY_MS = 5000;
const READ_EVENTS = ['readUserMessage', 'readAllUserMessages', 'readAgentMessage', 'readAllAgentMessages'];

/**
 * The messages of a room, oldest first. They are loaded in pages, and new ones come over the socket. No message is listed
 * twice, and none is missing between two that are listed. Create it as a field of the page.
 *
 * While the socket is disconnected, messages are missed. So the newest page is loaded again whenever that may have happened,
 * and what the socket brings meanwhile is kept apart: there may be a gap before it.
 */
export class Conversation implements FramedList<ChatMessage> {
  readonly status = new LoadStatus();
  /** All messages, unless there may be a gap. */
  private readonly beforeGap = signal<readonly ChatMessage[]>([]);
  private readonly afterGap = signal<readonly ChatMessage[]>([]);
  readonly items = computed(() => [...this.beforeGap(), ...this.afterGap()]);
  readonly hasMore = signal(false);
  readonly isEmpty = computed(() => this.status.isSuccess() && !this.items().length);
  readonly isAtEnd = computed(() => !this.hasMore());
  readonly upwards = true;
  missing: 'first' | 'next' = 'first';

  private readonly newestPage = new LatestLoad();
  private readonly olderPage = new LatestLoad();
  private readonly known = knownErrors();
  private isClosed = false;
  private isLoading = false;
  /** Messages may have been missed since the newest page was last requested. */
  private isOutdated = false;
  private mayHaveGap = false;
  private nextTry?: ReturnType<typeof setTimeout>;
  private hasLoaded = false;

  constructor(private readonly settings: Settings) {
    inject(DestroyRef).onDestroy(() => (this.isClosed = true));
  }

  /**
   * The service may have messages that are not listed. They would be marked as read with the others. The first page counts as
   * complete, even if another load follows at once: the user may leave before that has ended.
   */
  get isIncomplete() {
    return this.mayHaveGap || (this.isOutdated && this.hasLoaded);
  }

  start() {
    if (this.status.isUntouched()) void this.load();
  }

  /** Loads the newest page, for a user who waits for it. */
  load(): Promise<void> {
    this.missing = 'first';
    if (this.items().length) this.status.setAsRefreshing();
    else this.status.setAsDownloading();
    return this.refresh();
  }

  /**
   * Loads the newest page unasked, because messages may have been missed. If that fails, everything stays as it was, and it is
   * tried again.
   */
  async refresh(): Promise<void> {
    this.isOutdated = true;
    // On a slow line no load would ever end if each cancelled the one before. It is followed by another instead.
    if (this.isLoading) return;
    this.isLoading = true;
    while (this.isOutdated && !this.isClosed) {
      this.isOutdated = false;
      await this.loadNewestPage();
    }
    this.isLoading = false;
  }

  /** Loads the page before the oldest message that is listed. */
  async loadMore(): Promise<void> {
    const oldest = this.items()[0];
    this.missing = 'next';
    this.status.setAsInfiniting();
    try {
      const loaded = await this.olderPage.run(step => this.settings.load(oldest.createdAt, step));
      if (!loaded) return;
      // The newest page may have replaced the message meanwhile.
      if (sameId(this.items()[0], oldest)) this.showOlderPage(loaded.value);
      this.status.setAsSuccess();
    } catch (error) {
      this.known(error);
      this.status.setAsError();
    }
  }

  retry(): Promise<void> {
    return this.missing === 'next' ? this.loadMore() : this.load();
  }

  /** Takes an event of the socket. Events of other rooms and incomplete ones change nothing. */
  receive(event: string, data: unknown) {
    const { _id, chatRoom, readBy } = reply(data);
    if (!sameId(chatRoom, this.settings.room())) return;
    if (event === 'newMessage') this.add(new ChatMessage(data));
    else if (READ_EVENTS.includes(event) && idOf(readBy)) this.markRead(new User(readBy), _id);
  }

  private async loadNewestPage() {
    clearTimeout(this.nextTry);
    this.mayHaveGap = true;
    try {
      const loaded = await this.newestPage.run(step => this.settings.load(undefined, step));
      // The page was closed.
      if (!loaded) return;
      this.showNewestPage(loaded.value);
      if (!this.status.isInfiniting()) this.status.setAsSuccess();
    } catch (error) {
      this.known(error);
      if (this.status.isDownloading() || this.status.isRefreshing()) this.status.setAsError();
      if (this.hasLoaded) this.nextTry = setTimeout(() => void this.refresh(), RETRY_DELAY_MS);
    }
  }

  /** The newest page closes the gap if it reaches back to the last message before it. */
  private showNewestPage(loaded: Listed<ChatMessage>) {
    const page = loaded.items.toReversed();
    const listed = this.items();
    const lastBeforeGap = this.beforeGap().at(-1);
    const closesGap = page.some(message => sameId(message, lastBeforeGap));
    // Otherwise the older messages are removed. They come again with the older pages.
    const older = closesGap ? difference(this.beforeGap(), page) : [];
    // The socket may have brought these after the service had put the page together.
    const newer = difference(this.afterGap(), page).filter(
      ({ createdAt }) => !page.length || createdAt >= page[0].createdAt,
    );

    this.beforeGap.set([...older, ...page.map(message => withKnownReaders(message, listed)), ...newer]);
    this.afterGap.set([]);
    this.mayHaveGap = false;
    if (!older.length) this.hasMore.set(hasOlder(loaded));
    this.settings.arrived(this.hasLoaded ? difference(page, listed) : []);
    this.hasLoaded = true;
  }

  private showOlderPage(loaded: Listed<ChatMessage>) {
    const older = difference(loaded.items.toReversed(), this.items());
    this.beforeGap.update(messages => [...older, ...messages]);
    this.hasMore.set(hasOlder(loaded));
  }

  private add(message: ChatMessage) {
    const isListed = this.items().some(({ _id }) => _id === message._id);
    if (!message._id || isListed) return;
    const part = this.mayHaveGap ? this.afterGap : this.beforeGap;
    part.update(messages => [...messages, message]);
    this.settings.arrived([message]);
  }

  /** Without an identifier, all messages have been read. */
  private markRead(reader: User, id: unknown) {
    for (const part of [this.beforeGap, this.afterGap]) {
      part.update(messages =>
        messages.map(message => (!id || message._id === id ? message.withReader(reader) : message)),
      );
    }
  }
}

/** The count is that of the page's messages and all older ones. */
const hasOlder = ({ items, count }: Listed<ChatMessage>) => items.length < (count ?? 0);

/** The messages that are not among the others. */
function difference(messages: readonly ChatMessage[], others: readonly ChatMessage[]) {
  const ids = new Set(others.map(idOf));
  return messages.filter(({ _id }) => !ids.has(_id));
}

/** The socket may have told of readers that the service didn't know yet when it put the page together. */
function withKnownReaders(message: ChatMessage, listed: readonly ChatMessage[]): ChatMessage {
  const known = listed.find(({ _id }) => _id === message._id);
  return (known?.readBy ?? []).reduce((read, reader) => read.withReader(reader), message);
}
