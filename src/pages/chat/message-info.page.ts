import { Component, inject, input } from '@angular/core';
import { calendarOutline, personOutline } from 'ionicons/icons';
import { Loaded } from '../../components/lists/loaded';
import { recordPage } from '../../components/page-imports';
import { ChatRoom } from '../../models/chat-room';
import { idOf } from '../../models/read';
import { Here } from '../../navigation/here';
import { ChatBubble } from './chat-bubble';
import { ChatMessage } from './chat-message';
import { ChatService } from './chat.service';

/** Who has sent a message, when, and who has seen it. */
@Component({
  selector: 'chat-message-info-modal',
  imports: [recordPage, ChatBubble],
  template: `
    <record-frame
      heading="Dados da mensagem"
      loading="Carregando dados..."
      [error]="'Não foi possível obter os dados.\\nClique aqui para tentar novamente.'"
      [loaded]="current"
    >
      @if (current.value(); as message) {
        @let readers = message.readersFor(here.user());
        <chat-bubble textOnly [message]="message" />
        <page-section heading="Dados de envio">
          <item-row [icon]="icons.personOutline" [heading]="message.authorFor(here.user())" />
          <item-row [icon]="icons.calendarOutline" [heading]="message.sentAt" />
        </page-section>
        @if (readers.length) {
          <page-section heading="Visualizada por">
            @for (reader of readers; track reader._id) {
              <item-row [person]="reader" />
            }
          </page-section>
        }
      }
    </record-frame>
  `,
})
export class ChatMessageInfoModal {
  readonly chatMessage = input.required<ChatMessage>();
  /** The room that the message was opened from. A message from the socket may lack its own. */
  readonly chatRoom = input<ChatRoom>();

  protected readonly here = inject(Here);
  private readonly chats = inject(ChatService);

  protected readonly icons = { calendarOutline, personOutline };
  protected readonly current = new Loaded({
    load: async () => {
      const message = this.chatMessage();
      const condo = idOf(message.condo) || this.here.condoId;
      const room = idOf(message.chatRoom ?? this.chatRoom());
      return (await this.chats.getChatMessage(condo, room, message._id)) ?? message;
    },
  });
}
