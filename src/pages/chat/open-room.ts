import { computed, DestroyRef, effect, inject, Signal, signal, untracked } from '@angular/core';
import { ChatRoom } from '../../models/chat-room';
import { idOf, sameId } from '../../models/read';
import { Unit } from '../../models/residence';
import { User } from '../../models/user';
import { Actions } from '../../navigation/actions';
import { Here } from '../../navigation/here';
import { withTimeout } from '../../services/http/timeout';
import { OpenChatRooms } from '../../services/open-chat-rooms';
import { PushNotificationService } from '../../services/push-notification.service';
import { isChatAgent } from './chat-agent';
import { ChatMessage } from './chat-message';
import { ChatSocket } from './chat-socket';
import { ChatService } from './chat.service';
import { Conversation } from './conversation';

interface Settings {
  /** The page's inputs: the room, or the unit and the resident whose room it is. */
  readonly chatRoom: Signal<ChatRoom | null | undefined>;
  readonly residence: Signal<Unit | undefined>;
  readonly user: Signal<User | undefined>;
  /** Called when the newest messages are listed: with those of other people that weren't before. */
  readonly arrived: (messages: readonly ChatMessage[]) => void;
}

/** The room that a page shows: its record, its messages and its connection. Create it as a field of the page. */
export class OpenRoom {
  private readonly here = inject(Here);
  private readonly chats = inject(ChatService);
  private readonly push = inject(PushNotificationService);
  private readonly actions = inject(Actions);

  private readonly loadedRoom = signal<ChatRoom | undefined>(undefined);
  readonly record = this.loadedRoom.asReadonly();
  /** The texts that are being sent. */
  private readonly outgoing = signal<readonly string[]>([]);
  readonly isSending = computed(() => this.outgoing().length > 0);

  readonly conversation: Conversation = new Conversation({
    room: () => this.loadedRoom()?._id,
    load: async (before, step) => {
      const { _id } = this.loadedRoom() ?? (await this.loadRoom());
      return step(() => this.chats.getChatMessages(this.here.condoId, _id, before));
    },
    arrived: messages => this.settings.arrived(messages.filter(message => !message.isFrom(this.here.user()))),
  });

  private readonly socket = new ChatSocket({
    // While the room is still loading, so is the first page.
    mayHaveMissed: () => {
      if (this.loadedRoom() || this.conversation.status.isError()) void this.conversation.refresh();
    },
    received: (event, data) => this.conversation.receive(event, data),
  });
  readonly isDisconnected = computed(() => this.socket.status() === 'DISCONNECTED');

  private readonly isResident = computed(() => !isChatAgent(this.here.user()));
  private readonly newestPush = computed(
    () =>
      this.push
        .allNotifications()
        .findLast(each => each.isFor('chat') && sameId(each.chatRoom, this.loadedRoom()))?._id,
  );

  /** The newest push whose message was loaded, or is being loaded. */
  private handledPush?: string;
  /** The newest message when all were last marked as read. */
  private lastRead = '';
  /** The service is asked once, when the room opens, to mark its notifications as read. */
  private hasReadNotifications = false;

  constructor(private readonly settings: Settings) {
    const id = () => (this.loadedRoom() ?? settings.chatRoom())?._id;
    inject(DestroyRef).onDestroy(inject(OpenChatRooms).add(id));
    // The socket may have died unnoticed, and a message must be listed before it is marked as read.
    effect(() => {
      this.handledPush = this.newestPush();
      const { status } = this.conversation;
      if (this.handledPush && !untracked(status.isDownloading))
        untracked(() => void this.conversation.refresh());
    });
    this.socket.open();
  }

  /** Loads the messages too, so that the user sees the new ones even if the socket fails again. */
  reconnect() {
    this.socket.open();
    void this.conversation.load();
  }

  /** Loads what was missed while the app was in the background. The connection may have died there unnoticed. */
  resume() {
    void this.conversation.refresh();
    this.socket.expectEvent();
  }

  /**
   * Answers whether the service has taken the message. It is listed when the socket brings it, like everybody else's. The
   * same text isn't sent again meanwhile: somebody may tap twice on a suggested message.
   */
  async send(messageBody: string, answered?: ChatMessage): Promise<boolean> {
    const room = this.loadedRoom();
    if (!room || this.outgoing().includes(messageBody)) return false;
    this.outgoing.update(texts => [...texts, messageBody]);
    this.socket.expectEvent();
    const message = { messageBody, replyTo: answered?._id };
    let request!: Promise<unknown>;
    const sent = await this.actions.run({
      concurrent: true,
      ignoreServiceMessage: true,
      send: () => (request = this.chats.createChatMessage(this.here.condoId, room._id, message)),
      failure: {
        title: 'Ops...',
        message: 'Não foi possível enviar a mensagem, verifique sua conexão e tente novamente',
      },
    });
    // Without the socket, only a reload shows the message. Otherwise the user would send it again.
    if (sent && this.socket.status() !== 'CONNECTED') await this.conversation.refresh();
    this.outgoing.update(texts => texts.filter(text => text !== messageBody));
    // After the timeout the service may take it all the same.
    return request.then(
      () => true,
      () => false,
    );
  }

  /** The user has scrolled to the end. Without the socket, messages may be missing there, so they are loaded before. */
  reachEnd() {
    if (this.socket.status() === 'CONNECTED') this.readAllMessages();
    else void this.conversation.refresh();
  }

  /** Runs in the background, and doesn't tell failures. */
  readAllMessages() {
    const room = this.loadedRoom();
    const newest = idOf(this.conversation.items().at(-1));
    const push = this.newestPush();
    // Nobody has seen them before they are listed, or while the app is in the background.
    if (!room || !newest || document.hidden || this.conversation.isIncomplete) return;
    // It has come just now, and its message may not be listed yet. That is loaded next, and then marked.
    if (push && push !== this.handledPush) return;
    // The gate's notifications stay until they are tapped.
    if (this.isResident()) {
      if (!this.hasReadNotifications) this.push.readAllChatRoomUserNotifications(room._id);
      else if (push) this.push.hideChatRoomNotifications(room._id);
      this.hasReadNotifications = true;
    }
    if (newest === this.lastRead) return;
    this.lastRead = newest;
    withTimeout(() => this.chats.readAllMessages(this.here.condoId, room._id)).catch(() => {
      this.lastRead = '';
    });
  }

  private async loadRoom(): Promise<ChatRoom> {
    const { chatRoom, residence, user } = this.settings;
    const given = chatRoom();
    const room = await (given
      ? this.chats.getChatById(this.here.condoId, given._id)
      : this.chats.getOrCreateChatRoom(this.here.condoId, idOf(residence()), idOf(user())));
    this.loadedRoom.set(room);
    return room;
  }
}
