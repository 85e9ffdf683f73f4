import { Component, input, model, output, viewChild } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { send } from 'ionicons/icons';

/**
 * The text field at the bottom of a conversation, with its send button. It grows with its text. Content is placed
 * before the field. `<writing-box [(text)]="message" (send)="sendMessage()" />`
 */
@Component({
  selector: 'writing-box',
  imports: [IonButton, IonIcon, IonSpinner, IonTextarea],
  templateUrl: './writing-box.html',
  styleUrl: './writing-box.css',
})
export class WritingBox {
  readonly text = model.required<string>();
  readonly placeholder = input('Escreva uma mensagem...');
  /** A message is being sent. Meanwhile the user can write the next one, but not send it. */
  readonly busy = input(false);
  /** Disables the send button only. */
  readonly disabled = input(false);
  readonly send = output();

  private readonly textarea = viewChild.required(IonTextarea);
  protected readonly icon = send;

  focus() {
    return this.textarea().setFocus();
  }
}

/** Removes a sent message from the typed text, and keeps what the user has added since. */
export const withoutSent = (typed: string, sent: string) =>
  typed.startsWith(sent) ? typed.slice(sent.length) : typed;
