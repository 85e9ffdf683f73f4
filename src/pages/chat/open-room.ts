import { computed, inject, Signal, signal } from '@angular/core';
import { ChatRoom } from '../../models/chat-room';
import { idOf } from '../../models/read';
import { Unit } from '../../models/residence';
import { User } from '../../models/user';
import { Actions } from '../../navigation/actions';
import { Here } from '../../navigation/here';
import { withTimeout } from '../../services/http/timeout';
import { NotificationService } from '../../services/notification.service';
import { ChatMessage } from './chat-message';
import { ChatSocket } from './chat-socket';
import { ChatService } from './chat.service';
import { Conversation } from './conversation';
import { isChatAgent } from './sides';

interface Settings {
  /** The page's inputs: the room, or else whose it is. */
  readonly chatRoom: Signal<ChatRoom | null | undefined>;
  readonly residence: Signal<Unit | undefined>;
  readonly user: Signal<User | undefined>;
  /** Others have written. */
  readonly arrived: (messages: readonly ChatMessage[]) => void;
}

/** A room that is on the screen: its record, its messages, its connection. Create it as a field of the page. */
export class OpenRoom {
  private readonly here = inject(Here);
  private readonly chats = inject(ChatService);
  private readonly notifications = inject(NotificationService);
  private readonly actions = inject(Actions);

  private readonly loaded = signal<ChatRoom | undefined>(undefined);
  readonly record = this.loaded.asReadonly();
  /** The texts that are on their way. */
  private readonly outgoing = signal<readonly string[]>([]);
  readonly isSending = computed(() => this.outgoing().length > 0);

  readonly conversation: Conversation = new Conversation({
    room: () => this.loaded()?._id,
    load: async before => {
      const { _id } = this.loaded() ?? (await this.enter());
      return this.chats.getChatMessages(this.here.condoId, _id, before);
    },
    arrived: messages => {
      const others = messages.filter(message => !message.isFrom(this.here.user()));
      if (others.length) this.settings.arrived(others);
    },
  });

  private readonly socket = new ChatSocket({
    // While the room is on its way, so is the first page.
    missed: () => {
      if (this.loaded() || this.conversation.status.isError()) void this.conversation.load();
    },
    heard: (event, data) => this.conversation.hear(event, data),
  });
  readonly isDisconnected = computed(() => this.socket.status() === 'DISCONNECTED');

  constructor(private readonly settings: Settings) {
    this.socket.open();
  }

  /** Also where the socket stays away, the person gets what has been said. */
  reconnect() {
    this.socket.open();
    void this.conversation.load();
  }

  /**
   * Whether the service has it. It enters the list like everybody else's, over the socket. A double tap on a ready-made
   * answer sends it once.
   */
  async send(messageBody: string, answered?: ChatMessage): Promise<boolean> {
    const room = this.loaded();
    if (!room || this.outgoing().includes(messageBody)) return false;
    this.outgoing.update(texts => [...texts, messageBody]);
    const sent = await this.actions.run({
      alongside: true,
      ignoreServiceMessage: true,
      send: () =>
        this.chats.createChatMessage(this.here.condoId, room._id, { messageBody, replyTo: answered?._id }),
      failure: {
        title: 'Ops...',
        message: 'Não foi possível enviar a mensagem, verifique sua conexão e tente novamente',
      },
    });
    // Nothing else would show it, and the person would send it again.
    if (sent && this.socket.status() !== 'CONNECTED') await this.conversation.load();
    this.outgoing.update(texts => texts.filter(text => text !== messageBody));
    return !!sent;
  }

  /** Nobody waits for it or hears of a failure. A phone in a pocket reads nothing. */
  readAllMessages() {
    const room = this.loaded();
    if (!room || document.hidden) return;
    withTimeout(() => this.chats.readAllMessages(this.here.condoId, room._id)).catch(() => undefined);
  }

  private async enter(): Promise<ChatRoom> {
    const { chatRoom, residence, user } = this.settings;
    const known = chatRoom();
    const room = await (known
      ? this.chats.getChatById(this.here.condoId, known._id)
      : this.chats.getOrCreateChatRoom(this.here.condoId, idOf(residence()), idOf(user())));
    this.loaded.set(room);
    this.readAllMessages();
    if (!isChatAgent(this.here.user())) this.readAllChatRoomUserNotifications(room);
    return room;
  }

  private readAllChatRoomUserNotifications({ _id }: ChatRoom) {
    const aboutRoom = { type: 'CHAT-NEW-MESSAGE', chatRoom: _id, read: false };
    void this.notifications.readNotifications(this.here.user()._id, aboutRoom);
  }
}
