import { Component, contentChild, ElementRef, inject, input, output } from '@angular/core';
import { FieldTree, submit } from '@angular/forms/signals';
import { IonFooter } from '@ionic/angular/ion-footer';
import { attach } from 'ionicons/icons';
import { FilePickerComponent } from '../files/file-picker';
import { SendButton } from './send-button';
import { pageFrame } from '../page-frame';

/**
 * A page or modal that is one form: its title, the button that sends it, its fields, and, when there is a file picker
 * among them, the button that adds a file. `send` comes once the form is valid and its uploads are complete.
 *
 *     <form-frame heading="Editar comentário" action="Atualizar" [form]="texts" (send)="save()">
 *       <area-field label="Comentário" [field]="texts.description" />
 *       <file-picker-component [(files)]="attachments" />
 *     </form-frame>
 */
@Component({
  selector: 'form-frame',
  imports: [pageFrame, IonFooter, SendButton],
  templateUrl: './form-frame.html',
  styleUrl: './form-frame.css',
  host: { class: 'ion-page' },
})
export class FormFrame {
  readonly heading = input.required<string>();
  /** The word on the button that sends. */
  readonly action = input.required<string>();
  readonly form = input.required<FieldTree<unknown>>();
  readonly send = output();

  private readonly element: HTMLElement = inject(ElementRef).nativeElement;
  protected readonly picker = contentChild(FilePickerComponent);
  protected readonly icons = { attach };

  protected isModal() {
    return !!this.element.closest('ion-modal');
  }

  protected onSubmit() {
    const form = this.form();
    return submit(form, async () => {
      const complete = (await this.picker()?.settled()) ?? true;
      // Somebody may have gone on typing, or left, while the uploads ended.
      if (complete && form().valid() && this.element.isConnected) this.send.emit();
    });
  }
}
