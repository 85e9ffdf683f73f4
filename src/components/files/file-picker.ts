import {
  afterNextRender,
  booleanAttribute,
  Component,
  ElementRef,
  inject,
  Injector,
  input,
  model,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { add } from 'ionicons/icons';
import { File } from '../../models/file';
import { ChosenFile } from '../../platform/files';
import { FileSources } from './file-sources';
import { FileStrip } from './file-strip';
import { Signatures } from './signatures';
import { FileTile } from './tile';
import { Uploads } from './uploads';

/**
 * The attachments of a form: `<file-picker-component [(files)]="attachments" />`, where `attachments` is a signal of
 * the page. A `form-frame` waits for the uploads before it sends; without one, the page must wait for `settled()`
 * itself.
 */
@Component({
  selector: 'file-picker-component',
  imports: [FileStrip, FileTile, IonIcon, IonSpinner],
  templateUrl: './file-picker.html',
  styleUrl: './file-picker.css',
})
export class FilePickerComponent {
  /** Every change makes a new array, so that the one that was passed in stays as it was. */
  readonly files = model<File[]>([]);
  /** Uploads the files without a condominium. */
  readonly personal = input(false, { transform: booleanAttribute });
  readonly canAddFile = input(true, { transform: booleanAttribute });
  readonly canRemoveFile = input(true, { transform: booleanAttribute });
  /** A tap on a file opens it. */
  readonly useFileViewer = input(false, { transform: booleanAttribute });
  readonly onlyImage = input(false, { transform: booleanAttribute });
  readonly pickVideo = input(true, { transform: booleanAttribute });
  readonly pickAudio = input(true, { transform: booleanAttribute });
  /** Holds one file only: a new one replaces it. */
  readonly useSingleFile = input(false, { transform: booleanAttribute });
  /** Emits all files when the last running upload has been added to them. */
  // eslint-disable-next-line @angular-eslint/no-output-on-prefix
  readonly onUploadCompleted = output<File[]>();
  /** Emitted just before the file is removed from `files`. */
  readonly removeClick = output<File>();

  private readonly sources = inject(FileSources);
  private readonly signatures = new Signatures();
  private readonly injector = inject(Injector);
  private readonly strip = viewChild.required<unknown, ElementRef<HTMLElement>>(FileStrip, {
    read: ElementRef,
  });
  protected readonly uploads = new Uploads();
  protected readonly add = add;
  /** Read out by screen readers. */
  protected readonly announcement = signal('');

  readonly uploading = this.uploads.uploading;

  /** Waits for the uploads. False if one has failed: the user has been told, and the form must not be sent. */
  settled() {
    return this.uploads.settled();
  }

  async pickFile() {
    const onlyImage = this.onlyImage();
    const pickVideo = this.pickVideo();
    const pickAudio = this.pickAudio();
    const chosen = await this.uploads.unlessClosed(this.sources.choose({ onlyImage, pickVideo, pickAudio }));
    if (chosen) this.upload(chosen);
  }

  /**
   * Lets the user sign with a finger, and adds the signature as a picture. `failure` is the toast if its upload fails.
   */
  async pickSignature(failure: string) {
    const signature = await this.uploads.unlessClosed(this.signatures.take());
    if (signature) this.upload(signature, failure);
  }

  private upload(chosen: ChosenFile, failure?: string) {
    if (this.useSingleFile()) this.uploads.cancel();
    this.announcement.set(`Enviando ${chosen.name}`);
    this.showNewest();
    void this.uploads.send(chosen, { personal: this.personal(), failure }, stored => {
      this.addFile(stored);
      this.announcement.set(`${stored.name} adicionado`);
      if (!this.uploading()) this.onUploadCompleted.emit(this.files());
    });
  }

  private addFile(file: File) {
    this.files.update(files => (this.useSingleFile() ? [file] : [...files, file]));
  }

  protected removeFile(file: File) {
    this.removeClick.emit(file);
    this.files.update(files => files.filter(other => other !== file));
  }

  /** The button that adds a file may be in the footer, and the files far down in the form. */
  private showNewest() {
    const strip = this.strip().nativeElement;
    const scroll = () => strip.lastElementChild?.scrollIntoView({ behavior: 'smooth', block: 'nearest' });
    afterNextRender(scroll, { injector: this.injector });
  }
}
