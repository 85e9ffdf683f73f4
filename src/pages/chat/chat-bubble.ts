import { booleanAttribute, Component, inject, input, model, output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { checkmark, eye } from 'ionicons/icons';
import { Here } from '../../navigation/here';
import { ChatMessage } from './chat-message';

/** One message, under the one that it answers. The reader's own stand at the right. */
@Component({
  selector: 'chat-bubble',
  imports: [IonIcon],
  templateUrl: './chat-bubble.html',
  styleUrl: './chat-bubble.css',
  host: { '[class]': 'message().isFrom(here.user()) ? "me" : aside() ? "other" : "receiver"' },
})
export class ChatBubble {
  readonly message = input.required<ChatMessage>();
  /** A colleague has written it, not the other side. */
  readonly aside = input(false);
  /** Only its words: author, time and readers are told elsewhere. */
  readonly bare = input(false, { transform: booleanAttribute });
  /** The answered message is shown whole. */
  readonly expanded = model(false);
  readonly tap = output();

  protected readonly here = inject(Here);
  protected readonly icons = { checkmark, eye };
}
