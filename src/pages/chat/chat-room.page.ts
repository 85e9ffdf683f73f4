/*
 * Connects an `OpenRoom`, which supplies the messages and sends new ones, with what the user does
 * on the page. Whether the end of the conversation is in view decides what happens to arriving
 * messages: they are marked as read, or counted until the user returns to the end. Sending leaves
 * the draft and the chosen quote alone until the room reports success.
 */
import { Component, computed, inject, input, signal, viewChild } from '@angular/core';
import {
  arrowDown,
  arrowUndoOutline,
  chatbubblesOutline,
  close,
  informationCircleOutline,
  wifi,
} from 'ionicons/icons';
import { ListFrame } from '../../components/frames/list-frame';
import { listPage } from '../../components/page-imports';
import { withoutSent, WritingBox } from '../../components/text/writing-box';
import { Seen } from '../../components/ui/seen.directive';
import { ChatRoom } from '../../models/chat-room';
import { Unit } from '../../models/residence';
import { User } from '../../models/user';
import { Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { PageNavigator } from '../../navigation/page-navigator';
import { isChatAgent } from './chat-agent';
import { ChatBubble } from './chat-bubble';
import { ChatMessage } from './chat-message';
import { OpenRoom } from './open-room';
import { SlidingRow } from './sliding-row';

/** A chat between a resident and the gate. */
@Component({
  selector: 'gate-chat-room-page',
  templateUrl: './chat-room.page.html',
  styleUrl: './chat-room.page.css',
  imports: [listPage, ChatBubble, Seen, SlidingRow, WritingBox],
  host: { '(document:visibilitychange)': 'onVisibilityChange()' },
})
export class GateChatRoomPage {
  /** Only its identifier is needed. Without a room, that of `residence` and `user` is opened. */
  readonly chatRoom = input<ChatRoom | null>();
  readonly residence = input<Unit>();
  readonly user = input<User>();

  protected readonly here = inject(Here);
  private readonly dialogs = inject(Dialogs);
  private readonly pages = inject(PageNavigator);
  protected readonly frame = viewChild.required(ListFrame);
  private readonly box = viewChild.required(WritingBox);

  protected readonly icons = {
    arrowDown,
    arrowUndoOutline,
    chatbubblesOutline,
    close,
    informationCircleOutline,
    wifi,
  };
  protected readonly suggestedMessages = ['👍', '👎', 'Tá certo!', 'Obrigado'];
  /**
   * The inputs are handed over as signals, not as values, because they aren't set yet while the
   * fields are created.
   */
  protected readonly room: OpenRoom = new OpenRoom({
    chatRoom: this.chatRoom,
    residence: this.residence,
    user: this.user,
    // May be called with an empty list. Then `newest` keeps its last messages and nothing scrolls,
    // but at the end of the conversation the room is still marked as read. Away from the end only
    // the count grows: two messages and then one make 3.
    arrived: messages => {
      if (messages.length) this.newest.set(messages);
      if (!this.isAtEnd) return this.unreadCount.update(count => count + messages.length);
      if (messages.length) void this.frame().scrollToBottom();
      this.room.readAllMessages();
    },
  });
  protected readonly isAgent = computed(() => isChatAgent(this.here.user()));
  protected readonly resident = computed(() => this.room.record()?.user ?? this.user());
  /**
   * The loaded record takes precedence over the inputs, which fill in until it is there. The gate
   * sees the resident's name above the unit, a resident only the unit.
   */
  protected readonly heading = computed(() => {
    const unit = `Unidade: ${(this.room.record()?.residence ?? this.residence())?.identification ?? ''}`;
    const resident = this.isAgent() && this.resident();
    return resident ? `${resident.fullName}\n${unit}` : unit;
  });

  protected readonly draft = signal('');
  protected readonly replyTo = signal<ChatMessage | undefined>(undefined);
  /** The identifier of the message whose quote is shown in full. */
  protected readonly expanded = signal('');
  /** For screen readers, which read new messages aloud. */
  protected readonly newest = signal<readonly ChatMessage[]>([]);
  /** How many messages have arrived while the user was reading older ones. */
  protected readonly unreadCount = signal(0);
  /**
   * True from the start, so messages that arrive before the first report of `onEndSeen` count as
   * seen.
   */
  private isAtEnd = true;

  ionViewDidEnter() {
    void this.box().focus();
  }

  /** The end of the conversation has been scrolled into view or out of it. */
  protected onEndSeen(isAtEnd: boolean) {
    // Compared before the field is overwritten. Only the change from out of view to in view
    // counts, so a repeated report doesn't reach the room again.
    const hasReturned = isAtEnd && !this.isAtEnd;
    this.isAtEnd = isAtEnd;
    if (!hasReturned) return;
    this.unreadCount.set(0);
    this.room.reachEnd();
  }

  protected onVisibilityChange() {
    if (!document.hidden) this.room.resume();
  }

  protected async sendMessage() {
    // Taken before the wait, because the user may go on typing. The draft is then updated from
    // what it holds by that time and from what was sent. After a failure it stays as it is.
    const text = this.draft();
    if (await this.send(text)) this.draft.update(typed => withoutSent(typed, text));
  }

  /**
   * Tells whether the message was sent. It takes the text as an argument, so a text can be sent
   * without touching the draft. After a failure the quote stays chosen for the next try.
   */
  protected async send(text: string) {
    const answered = this.replyTo();
    if (!(await this.room.send(text, answered))) return false;
    // The user may have chosen another message to answer meanwhile.
    if (this.replyTo() === answered) this.replyTo.set(undefined);
    void this.frame().scrollToBottom();
    return true;
  }

  protected answer(message: ChatMessage) {
    this.replyTo.set(message);
    void this.box().focus();
  }

  protected showInfo(chatMessage: ChatMessage) {
    void this.pages.openModal('ChatMessageInfoModal', { chatMessage, chatRoom: this.room.record() });
  }

  protected showChatMessageOptions(message: ChatMessage) {
    const me = this.here.user();
    // For the user's own message `authorFor` would give 'Você', which doesn't fit this sentence,
    // hence the separate wording.
    const text = message.isFrom(me) ? 'Responder sua mensagem' : `Responder à ${message.authorFor(me)}`;
    const options = [
      { text, icon: arrowUndoOutline, callback: () => this.answer(message) },
      { text: 'Dados da mensagem', icon: informationCircleOutline, callback: () => this.showInfo(message) },
    ];
    void this.dialogs.showActions(options, undefined, 'Fechar');
  }
}
