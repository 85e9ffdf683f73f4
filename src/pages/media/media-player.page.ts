import { Component, computed, input, signal, ViewEncapsulation } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { File } from '../../models/file';
import { thisPage } from '../../navigation/this-page';

/** Plays one video or audio clip full screen. */
@Component({
  selector: 'page-media-player',
  templateUrl: './media-player.page.html',
  styleUrl: './media-player.page.css',
  encapsulation: ViewEncapsulation.None,
  imports: [IonButton, IonContent],
})
export class MediaPlayerPage {
  readonly file = input<File>();

  readonly page = thisPage();
  /** The file is missing, or the device can't decode it. */
  protected readonly isUnplayable = signal(false);
  protected readonly type = computed(() => {
    if (this.file()?.is('audio')) return 'AUDIO';
    if (this.file()?.is('video')) return 'VIDEO';
    return undefined;
  });
}
