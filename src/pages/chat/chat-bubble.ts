import { booleanAttribute, Component, inject, input, model, output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { checkmark, eye } from 'ionicons/icons';
import { Here } from '../../navigation/here';
import { ChatMessage } from './chat-message';

/** One message, below the one that it answers. The user's own messages are on the right. */
@Component({
  selector: 'chat-bubble',
  imports: [IonIcon],
  templateUrl: './chat-bubble.html',
  styleUrl: './chat-bubble.css',
  host: { '[class]': 'message().isFrom(here.user()) ? "me" : fromColleague() ? "other" : "receiver"' },
})
export class ChatBubble {
  readonly message = input.required<ChatMessage>();
  /** Written by a colleague at the gate, not by the resident. */
  readonly fromColleague = input(false);
  /** Without author, time and readers, for a page that shows them elsewhere. */
  readonly textOnly = input(false, { transform: booleanAttribute });
  /** The answered message is shown in full. */
  readonly expanded = model(false);
  readonly tap = output();

  protected readonly here = inject(Here);
  protected readonly icons = { checkmark, eye };
}
