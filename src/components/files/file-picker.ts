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
 * The attachments of a form: `<file-picker-component [(files)]="attachments" />`, where `attachments` is a signal of the
 * page. A form-frame waits for the uploads by itself; whatever sends without one asks `settled` first.
 */
@Component({
  selector: 'file-picker-component',
  imports: [FileStrip, FileTile, IonIcon, IonSpinner],
  templateUrl: './file-picker.html',
  styleUrl: './file-picker.css',
})
export class FilePickerComponent {
  /** Replaced at each change, never written to: the opener's own list stays as it was. */
  readonly files = model<File[]>([]);
  /** What is uploaded belongs to no condominium. */
  readonly personal = input(false, { transform: booleanAttribute });
  readonly canAddFile = input(true, { transform: booleanAttribute });
  readonly canRemoveFile = input(true, { transform: booleanAttribute });
  /** A tap on a file opens it. */
  readonly useFileViewer = input(false, { transform: booleanAttribute });
  readonly onlyImage = input(false, { transform: booleanAttribute });
  readonly pickVideo = input(true, { transform: booleanAttribute });
  readonly pickAudio = input(true, { transform: booleanAttribute });
  /** A new file takes the place of the one before. */
  readonly useSingleFile = input(false, { transform: booleanAttribute });
  /** The whole list, once the last upload under way is in it. */
  // eslint-disable-next-line @angular-eslint/no-output-on-prefix
  readonly onUploadCompleted = output<File[]>();
  /** Just before the file leaves the list. */
  readonly removeClick = output<File>();

  private readonly sources = inject(FileSources);
  private readonly signatures = new Signatures();
  private readonly injector = inject(Injector);
  private readonly row = viewChild.required<unknown, ElementRef<HTMLElement>>(FileStrip, {
    read: ElementRef,
  });
  protected readonly uploads = new Uploads();
  protected readonly add = add;
  /** For those who don't see the tiles. */
  protected readonly news = signal('');

  /** Whether an upload is on its way. */
  readonly uploading = this.uploads.uploading;

  /** Waits for the uploads. False when one has failed, which the person has been told: don't send then. */
  settled() {
    return this.uploads.settled();
  }

  async pickFile() {
    const onlyImage = this.onlyImage();
    const pickVideo = this.pickVideo();
    const pickAudio = this.pickAudio();
    const chosen = await this.uploads.awaited(this.sources.choose({ onlyImage, pickVideo, pickAudio }));
    if (chosen) this.upload(chosen);
  }

  /** Lets somebody sign with a finger, and adds the picture. */
  async pickSignature(failure: string) {
    const signature = await this.uploads.awaited(this.signatures.take());
    if (signature) this.upload(signature, failure);
  }

  private upload(chosen: ChosenFile, failure?: string) {
    if (this.useSingleFile()) this.uploads.cancel();
    this.news.set(`Enviando ${chosen.name}`);
    this.showNewest();
    void this.uploads.send(chosen, { personal: this.personal(), failure }, stored => {
      this.addFile(stored);
      this.news.set(`${stored.name} adicionado`);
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

  private showNewest() {
    const row = this.row().nativeElement;
    const show = () => row.scrollTo({ left: row.scrollWidth, behavior: 'smooth' });
    afterNextRender(show, { injector: this.injector });
  }
}
