import { Component, input, model, output, viewChild } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { send } from 'ionicons/icons';

/**
 * The line at the bottom of a conversation: a box that grows with its text, and the button that sends it. What it holds
 * stands before the box. `<writing-box [(text)]="message" (send)="sendMessage()" />`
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
  /** The last message is still on its way. Meanwhile the next one can be written, not sent. */
  readonly busy = input(false);
  /** What is written can't be sent yet. */
  readonly disabled = input(false);
  readonly send = output();

  private readonly box = viewChild.required(IonTextarea);
  protected readonly icon = send;

  focus() {
    return this.box().setFocus();
  }
}

/** What the box is to hold once a message has arrived: whatever has been written since it was sent. */
export const withoutSent = (typed: string, sent: string) =>
  typed.startsWith(sent) ? typed.slice(sent.length) : typed;
