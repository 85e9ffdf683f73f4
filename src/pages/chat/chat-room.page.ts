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
import { ChatBubble } from './chat-bubble';
import { ChatMessage } from './chat-message';
import { OpenRoom } from './open-room';
import { isChatAgent } from './sides';
import { SlidingRow } from './sliding-row';

/** A resident and the gate talk. */
@Component({
  selector: 'gate-chat-room-page',
  templateUrl: './chat-room.page.html',
  styleUrl: './chat-room.page.css',
  imports: [listPage, ChatBubble, Seen, SlidingRow, WritingBox],
  host: { '(document:visibilitychange)': 'catchUp()' },
})
export class GateChatRoomPage {
  /** Its identifier is enough. Without it, the room is that of `residence` and `user`. */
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
  protected readonly room: OpenRoom = new OpenRoom({
    chatRoom: this.chatRoom,
    residence: this.residence,
    user: this.user,
    arrived: messages => {
      this.latest.set(messages);
      if (this.endIsSeen) this.follow();
      else this.unseen.update(unseen => unseen + messages.length);
    },
  });
  protected readonly isAgent = computed(() => isChatAgent(this.here.user()));
  protected readonly resident = computed(() => this.room.record()?.user ?? this.user());
  protected readonly heading = computed(() => {
    const unit = `Unidade: ${(this.room.record()?.residence ?? this.residence())?.identification ?? ''}`;
    const resident = this.isAgent() && this.resident();
    return resident ? `${resident.fullName}\n${unit}` : unit;
  });

  protected readonly draft = signal('');
  protected readonly replyTo = signal<ChatMessage | undefined>(undefined);
  /** The one message whose quote is shown whole. */
  protected readonly expanded = signal('');
  /** What came last is read out to those who don't see it. */
  protected readonly latest = signal<readonly ChatMessage[]>([]);
  /** How many have come while the person was reading older ones. */
  protected readonly unseen = signal(0);
  private endIsSeen = true;

  ionViewDidEnter() {
    void this.box().focus();
  }

  protected seeEnd(isSeen: boolean) {
    const isBack = isSeen && !this.endIsSeen;
    this.endIsSeen = isSeen;
    if (!isBack) return;
    this.unseen.set(0);
    this.room.readAllMessages();
  }

  /** What came while the app was put away is seen only now. */
  protected catchUp() {
    if (this.endIsSeen) this.follow();
  }

  protected async sendMessage() {
    const text = this.draft();
    if (await this.send(text)) this.draft.update(typed => withoutSent(typed, text));
  }

  protected async send(text: string) {
    const answered = this.replyTo();
    if (!(await this.room.send(text, answered))) return false;
    this.replyTo.update(now => (now === answered ? undefined : now));
    this.follow();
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
    const text = message.isFrom(me) ? 'Responder sua mensagem' : `Responder à ${message.authorFor(me)}`;
    const options = [
      { text, icon: arrowUndoOutline, callback: () => this.answer(message) },
      { text: 'Dados da mensagem', icon: informationCircleOutline, callback: () => this.showInfo(message) },
    ];
    void this.dialogs.showActions(options, undefined, 'Fechar');
  }

  /** Stays with the newest message. */
  private follow() {
    void this.frame().scrollToBottom();
    this.room.readAllMessages();
  }
}
