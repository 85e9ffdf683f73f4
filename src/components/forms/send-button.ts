import { Component, input, output } from '@angular/core';
import { FieldTree } from '@angular/forms/signals';
import { IonButton } from '@ionic/angular/ion-button';
import { IonSpinner } from '@ionic/angular/ion-spinner';

/** Sends a form from the page's bar: `<send-button waiting="Enviando imagem" [form]="form" (send)="save()">Salvar</send-button>` */
@Component({
  selector: 'send-button',
  imports: [IonButton, IonSpinner],
  template: `
    @if (form()().submitting()) {
      <ion-spinner [attr.aria-label]="waiting()" />
    } @else {
      <ion-button strong (click)="send.emit()"><ng-content /></ion-button>
    }
  `,
})
export class SendButton {
  readonly form = input.required<FieldTree<unknown>>();
  /** What the form does after the tap, before it is sent: its uploads end. */
  readonly waiting = input.required<string>();
  readonly send = output();
}
