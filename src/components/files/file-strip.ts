import { Component, inject, input, output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { playCircle } from 'ionicons/icons';
import { File } from '../../models/file';
import { Navigator } from '../../navigation/navigator';
import { fileLink } from '../../text/links';
import { FileTile } from './tile';

/** The files of a record side by side, for cards and details: `<file-strip [files]="notice.pictures" />`. */
@Component({
  selector: 'file-strip',
  imports: [FileTile, IonIcon, IonSpinner],
  templateUrl: './file-strip.html',
  styleUrl: './file-strip.css',
})
export class FileStrip {
  readonly files = input.required<readonly File[]>();
  /** A tap opens a picture, a video or an audio clip. Documents are links in any case. */
  readonly useFileViewer = input(true);
  readonly canRemoveFile = input(false);
  readonly removeClick = output<File>();

  private readonly pages = inject(Navigator);
  protected readonly playCircle = playCircle;
  protected readonly fileLink = fileLink;

  protected open(file: File) {
    if (!file.is('image')) return void this.pages.openModal('MediaPlayerPage', { file });
    const pictures = this.files().filter(other => other.is('image'));
    void this.pages.openModal('PhotoViewerPage', {
      photos: pictures.map(({ url }) => url),
      start: pictures.indexOf(file),
    });
  }
}
