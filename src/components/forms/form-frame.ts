import { NgTemplateOutlet } from '@angular/common';
import {
  afterNextRender,
  booleanAttribute,
  Component,
  contentChild,
  ElementRef,
  inject,
  Injector,
  input,
  output,
} from '@angular/core';
import { FieldTree, submit } from '@angular/forms/signals';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { attach } from 'ionicons/icons';
import { FilePickerComponent } from '../files/file-picker';
import { uploadsSettled } from '../files/uploads';
import { PageFrame } from '../frames/page-frame';
import { LoadFrame } from '../lists/load-frame';
import { Loaded } from '../lists/loaded';
import { FAILED, LOADING } from '../lists/state-row';
import { ENTRY_BOXES } from './entry-box';

/** How a field shows that it refuses its value. */
const REFUSING = '.ion-invalid, [aria-invalid=true], form [role=alert]:not(:empty)';

/**
 * A page or modal that is one form. `send` comes once the form is valid and every upload of the page is complete;
 * otherwise the first field that refuses is brought into sight.
 *
 *     <form-frame heading="Editar comentário" action="Atualizar" [form]="texts" (send)="save()">
 *       <textarea-field label="Comentário" [field]="texts.description" />
 *       <file-picker-component [(files)]="attachments" />
 *     </form-frame>
 */
@Component({
  selector: 'form-frame',
  imports: [IonButton, IonIcon, IonSpinner, LoadFrame, NgTemplateOutlet, PageFrame],
  providers: [{ provide: ENTRY_BOXES, useFactory: () => new Set() }],
  templateUrl: './form-frame.html',
  styles: `
    ion-spinner {
      height: 20px;
    }
  `,
  host: { class: 'ion-page' },
})
export class FormFrame {
  readonly heading = input.required<string>();
  readonly form = input.required<FieldTree<unknown>>();
  /** The words on the button that sends; without any, the page calls `submit()`. */
  readonly action = input('Salvar');
  /** The button stands at the foot of the page, where long words fit. */
  readonly actionBelow = input(false, { transform: booleanAttribute });
  readonly disabled = input(false);
  /** A button at the foot of the page adds a file to the form's file picker. */
  readonly attach = input(false, { transform: booleanAttribute });
  readonly attachLabel = input('Adicione um arquivo');
  /** What must have come before the form can be shown and sent. The frame starts its load. */
  readonly of = input<Loaded<unknown>>();
  readonly loading = input(LOADING);
  readonly error = input(FAILED);
  readonly send = output();
  /** It isn't valid: time to unfold what hides a field, or to say it in a dialog too. */
  readonly refused = output();

  private readonly element: HTMLElement = inject(ElementRef).nativeElement;
  private readonly injector = inject(Injector);
  private readonly entryBoxes = inject(ENTRY_BOXES);
  protected readonly picker = contentChild(FilePickerComponent);
  protected readonly icons = { attach };

  /** Whether `send` came: for a page whose several buttons each send in their own way. */
  async submit(): Promise<boolean> {
    const form = this.form();
    if (form().submitting() || this.isClosing()) return false;
    // The keyboard's key also reaches a form whose button waits until it is valid, and shows what is missing.
    if (this.disabled() && form().valid()) return false;
    let isSent = false;
    await submit(form, {
      // A field may be waiting for its upload: the form is judged afterwards.
      ignoreValidators: 'all',
      action: async () => {
        const isComplete = await uploadsSettled(this.element.parentElement ?? this.element);
        // Somebody may have left while the uploads ended.
        if (!isComplete || !this.element.isConnected || this.isClosing()) return;
        isSent = !this.disabled() && form().valid() && [...this.entryBoxes].every(box => box.finish());
        if (isSent) this.send.emit();
        else this.refuse();
      },
    });
    return isSent;
  }

  /** The keyboard's key sends by itself only where there is a single box. */
  protected enter(event: Event) {
    if (event.defaultPrevented || !(event.target as Element).matches('ion-input input:read-write')) return;
    event.preventDefault();
    void this.submit();
  }

  /** A key still reaches a field of a page that has just become inert. */
  private isClosing() {
    return !!this.element.closest('[inert]');
  }

  private refuse() {
    this.refused.emit();
    const show = () =>
      this.element.querySelector(REFUSING)?.scrollIntoView({ behavior: 'smooth', block: 'center' });
    afterNextRender(show, { injector: this.injector });
  }
}
