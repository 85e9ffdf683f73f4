import { Component, computed, ElementRef, inject, input, output, signal, viewChild } from '@angular/core';
import { attach } from 'ionicons/icons';
import { FilePickerComponent } from '../../components/files/file-picker';
import { WritingBox } from '../../components/text/writing-box';
import { IconButton } from '../../components/ui/icon-button';
import { CommentDraft } from './comment-drafts';

/** Where a comment is written, with its attachments. */
@Component({
  selector: 'comment-box',
  imports: [FilePickerComponent, IconButton, WritingBox],
  templateUrl: './comment-box.html',
  styleUrl: './comment-box.css',
})
export class CommentBox {
  readonly draft = input.required<CommentDraft>();
  readonly canAttach = input(false);
  /** The last comment is still on its way. */
  readonly sending = input(false);
  /** The draft is complete: its uploads too. */
  readonly send = output();

  private readonly element: HTMLElement = inject(ElementRef).nativeElement;
  private readonly box = viewChild.required(WritingBox);
  protected readonly picker = viewChild(FilePickerComponent);
  private readonly waiting = signal(false);
  protected readonly busy = computed(() => this.sending() || this.waiting());
  protected readonly hasFiles = computed(() => !!this.draft().files().length || !!this.picker()?.uploading());
  protected readonly attach = attach;

  focus() {
    return this.box().focus();
  }

  protected async onSend() {
    if (this.busy()) return;
    this.waiting.set(true);
    const complete = (await this.picker()?.settled()) ?? true;
    this.waiting.set(false);
    // Meanwhile the text may have been deleted, or the thread closed: then the draft stays.
    if (complete && this.draft().text() && this.element.isConnected) this.send.emit();
  }
}
