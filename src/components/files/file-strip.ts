import { Component, inject, input, output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { playCircle } from 'ionicons/icons';
import { File } from '../../models/file';
import { fileLink } from '../../util/links';
import { FileOpener } from './file-opener';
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

  protected readonly opener = inject(FileOpener);
  protected readonly playCircle = playCircle;
  protected readonly fileLink = fileLink;
}
