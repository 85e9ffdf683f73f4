import { inject, Injectable } from '@angular/core';
import { cameraOutline, imagesOutline, micOutline, videocamOutline } from 'ionicons/icons';
import { Dialogs } from '../../navigation/dialogs';
import { CameraPhoto, chooseFiles, ChosenFile } from '../../platform/files';
import { GalleryFile } from '../../platform/pictures';
import { isIosPlatform } from '../../platform/platform';
import { Recording, recordSound } from '../../platform/recorder';

interface Options {
  readonly onlyImage?: boolean;
  readonly pickVideo?: boolean;
  readonly pickAudio?: boolean;
  /** Called for "Do arquivo": the caller opens its own file chooser, and `choose` resolves with nothing. */
  readonly browse?: () => unknown;
}

/** Lets the user choose where a new attachment comes from: the device's files, its camera or its microphone. */
@Injectable({ providedIn: 'root' })
export class FileSources {
  private readonly dialogs = inject(Dialogs);

  /** Offers a file or a new photo, by default no videos and no sound. Resolves with nothing if it was cancelled. */
  async choose(options: Options = {}): Promise<ChosenFile | undefined> {
    const { onlyImage = false, pickVideo = false, pickAudio = false, browse } = options;
    const accept = onlyImage ? 'image/*' : '';
    if (isIosPlatform()) {
      // Apple's file chooser offers the camera itself.
      if (!browse) return chooseFile({ accept });
      browse();
      return undefined;
    }
    const inTap = true;
    let chosen: Promise<ChosenFile | undefined> | undefined;
    const chooseFrom = (source: () => Promise<ChosenFile | undefined>) => () => (chosen = source());
    await this.dialogs.showActions(
      [
        {
          text: 'Do arquivo',
          icon: imagesOutline,
          inTap,
          callback: browse ?? chooseFrom(() => fromGallery(accept)),
        },
        { text: 'Foto da câmera', icon: cameraOutline, inTap, callback: chooseFrom(takePhoto) },
        {
          text: 'Vídeo da camera',
          icon: videocamOutline,
          inTap,
          callback: chooseFrom(takeVideo),
          shouldShow: pickVideo && !onlyImage,
        },
        {
          text: 'Gravar aúdio',
          icon: micOutline,
          callback: chooseFrom(() => this.record()),
          shouldShow: pickAudio && !onlyImage,
        },
      ],
      'Escolher arquivo',
    );
    return chosen;
  }

  private async record() {
    let recording: Recording;
    try {
      recording = await recordSound();
    } catch {
      await this.dialogs.alert({ title: 'Erro', message: 'Não foi possível usar o microfone.' });
      return undefined;
    }
    const done = await this.dialogs.confirm({
      title: 'Gravando áudio...',
      yes: 'Concluir',
      no: 'Cancelar',
      closable: false,
    });
    if (done) return recording.finish();
    recording.discard();
    return undefined;
  }
}

async function chooseFile(options: Parameters<typeof chooseFiles>[0]) {
  return (await chooseFiles(options)).at(0);
}

async function fromGallery(accept: string) {
  const file = await chooseFile({ accept });
  return file && new GalleryFile([file], file.name, { type: file.type });
}

const takeVideo = () => chooseFile({ accept: 'video/*', capture: true });

/** Names the photo by the time: phones give all new photos the same name. */
async function takePhoto() {
  const photo = await chooseFile({ accept: 'image/*', capture: true });
  return photo && new CameraPhoto([photo], `${new Date().toISOString()}.jpeg`, { type: photo.type });
}
