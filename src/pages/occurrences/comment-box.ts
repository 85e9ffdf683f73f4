import { Component, computed, ElementRef, inject, input, output, signal, viewChild } from '@angular/core';
import { attach } from 'ionicons/icons';
import { FilePickerComponent } from '../../components/files/file-picker';
import { WritingBox } from '../../components/text/writing-box';
import { IconButton } from '../../components/ui/icon-button';
import { CommentDraft } from './comment-drafts';

/** The text field for a new comment, with its attachments. */
@Component({
  selector: 'comment-box',
  imports: [FilePickerComponent, IconButton, WritingBox],
  templateUrl: './comment-box.html',
  styleUrl: './comment-box.css',
})
export class CommentBox {
  readonly draft = input.required<CommentDraft>();
  readonly canAttach = input(false);
  /** While the previous comment is being sent, the next one can be typed but not sent. */
  readonly sending = input(false);
  /** Emits once the uploads of the draft have finished. */
  readonly send = output();

  private readonly element: HTMLElement = inject(ElementRef).nativeElement;
  private readonly box = viewChild.required(WritingBox);
  protected readonly picker = viewChild(FilePickerComponent);
  private readonly isUploading = signal(false);
  protected readonly busy = computed(() => this.sending() || this.isUploading());
  protected readonly hasFiles = computed(() => !!this.draft().files().length || !!this.picker()?.uploading());
  protected readonly attach = attach;

  focus() {
    return this.box().focus();
  }

  protected async onSend() {
    if (this.busy()) return;
    this.isUploading.set(true);
    const areFilesUploaded = (await this.picker()?.settled()) ?? true;
    this.isUploading.set(false);
    // The user may have deleted the text or closed the thread meanwhile.
    if (areFilesUploaded && this.draft().text() && this.element.isConnected) this.send.emit();
  }
}
