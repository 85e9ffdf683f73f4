import { inject, Injectable } from '@angular/core';
import { camera, images, videocam } from 'ionicons/icons';
import { Dialogs } from '../../navigation/dialogs';
import { ChosenFile, chooseFiles } from '../../platform/files';
import { isIosPlatform } from '../../platform/platform';

interface Kinds {
  readonly onlyImage?: boolean;
  readonly pickPhoto?: boolean;
  readonly pickVideo?: boolean;
  readonly pickAudio?: boolean;
}

/** Where a new attachment comes from: the device's files, its camera, its microphone. */
@Injectable({ providedIn: 'root' })
export class FileSources {
  private readonly dialogs = inject(Dialogs);

  /** Nothing when the person thinks better of it. */
  async choose({ onlyImage, pickPhoto, pickVideo }: Kinds): Promise<ChosenFile | undefined> {
    const old = { accept: onlyImage ? 'image/*' : '' };
    // Apple's own chooser offers the camera itself.
    if (isIosPlatform()) return (await chooseFiles(old))[0];
    const choices = [
      { text: 'Do arquivo', icon: images, value: old, shown: true },
      {
        text: 'Foto da câmera',
        icon: camera,
        value: { accept: 'image/*', capture: true },
        shown: onlyImage || pickPhoto,
      },
      {
        text: 'Vídeo da camera',
        icon: videocam,
        value: { accept: 'video/*', capture: true },
        shown: pickVideo && !onlyImage,
      },
    ];
    const wanted = await this.dialogs.choose(
      'Escolher arquivo',
      choices.filter(({ shown }) => shown),
    );
    return wanted && (await chooseFiles(wanted))[0];
  }
}
