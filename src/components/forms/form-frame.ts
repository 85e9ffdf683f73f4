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
import { Actions } from '../../navigation/actions';
import { FilePickerComponent } from '../files/file-picker';
import { uploadsSettled } from '../files/uploads';
import { PageFrame } from '../frames/page-frame';
import { LoadFrame } from '../lists/load-frame';
import { Loaded } from '../lists/loaded';
import { FAILED, LOADING } from '../lists/state-row';
import { ENTRY_BOXES } from './entry-box';

/** Finds the fields that show an error. */
const INVALID_FIELD = '.ion-invalid, [aria-invalid=true], form [role=alert]:not(:empty)';

/**
 * A page or modal with one form and its submit button. It emits `send` when all uploads of the page have ended and the form
 * is valid. Otherwise it scrolls to the first field with an error.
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
  /** The label of the submit button. Empty for a page with its own buttons, which calls `submit()`. */
  readonly action = input('Salvar');
  /** Shows the submit button in the footer, where there is space for a long label. */
  readonly actionBelow = input(false, { transform: booleanAttribute });
  /** Disables the submit button. */
  readonly disabled = input(false);
  /** Adds a button in the footer that opens the form's file picker. */
  readonly attach = input(false, { transform: booleanAttribute });
  readonly attachLabel = input('Adicione um arquivo');
  /** The record to wait for: the frame loads it, and shows the form once it is there. */
  readonly loaded = input<Loaded<unknown>>();
  readonly loading = input(LOADING);
  readonly error = input(FAILED);
  /** The form is valid and can be sent. */
  readonly send = output();
  /** The form is invalid. The page can open a collapsed part that hides a field, or also show a dialog. */
  readonly refused = output();

  private readonly element: HTMLElement = inject(ElementRef).nativeElement;
  private readonly injector = inject(Injector);
  private readonly entryBoxes = inject(ENTRY_BOXES);
  protected readonly actions = inject(Actions);
  protected readonly picker = contentChild(FilePickerComponent);
  protected readonly icons = { attach };

  constructor() {
    this.actions.hasForm = true;
  }

  /** Returns whether `send` was emitted. A page with several submit buttons calls this, and then sends in its own way. */
  async submit(): Promise<boolean> {
    const form = this.form();
    if (form().submitting() || this.isClosing()) return false;
    // Enter also works while the button is disabled. An invalid form then shows its errors.
    if (this.disabled() && form().valid()) return false;
    let isSent = false;
    await submit(form, {
      // Validated in `action` instead, because a field may still be waiting for its upload.
      ignoreValidators: 'all',
      action: async () => {
        isSent = await this.sendAfterUploads();
      },
    });
    return isSent;
  }

  private async sendAfterUploads(): Promise<boolean> {
    const page = this.element.parentElement ?? this.element;
    const haveUploadsSucceeded = await uploadsSettled(page);
    const isPageOpen = this.element.isConnected && !this.isClosing();
    if (!haveUploadsSucceeded || !isPageOpen) return false;
    const isReady = !this.disabled() && this.form()().valid() && this.addForgottenEntries();
    if (isReady) this.send.emit();
    else this.showErrors();
    return isReady;
  }

  /** Adds what was typed into an `entry-box` but not added to its list. False if one of the texts is invalid. */
  private addForgottenEntries(): boolean {
    return [...this.entryBoxes].every(box => box.finish());
  }

  /** By itself, a browser submits on Enter only if the form has a single text field. */
  protected submitOnEnter(event: Event) {
    if (event.defaultPrevented || !(event.target as Element).matches('ion-input input:read-write')) return;
    event.preventDefault();
    void this.submit();
  }

  /** The page is being closed. It is inert then, but the focused field still receives keys. */
  private isClosing() {
    return !!this.element.closest('[inert]');
  }

  private showErrors() {
    this.refused.emit();
    const scrollToFirst = () =>
      this.element.querySelector(INVALID_FIELD)?.scrollIntoView({ behavior: 'smooth', block: 'center' });
    afterNextRender(scrollToFirst, { injector: this.injector });
  }
}
