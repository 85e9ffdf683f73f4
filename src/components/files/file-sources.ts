import { inject, Injectable } from '@angular/core';
import { cameraOutline, imagesOutline, micOutline, videocamOutline } from 'ionicons/icons';
import { Dialogs } from '../../navigation/dialogs';
import { CameraPhoto, ChosenFile, chooseFiles } from '../../platform/files';
import { GalleryFile } from '../../platform/pictures';
import { isIosPlatform } from '../../platform/platform';
import { Recording, recordSound } from '../../platform/recorder';

interface Kinds {
  readonly onlyImage?: boolean;
  readonly pickVideo?: boolean;
  readonly pickAudio?: boolean;
  /** Opens a chooser of the caller's own for the device's files. What is chosen there goes to the caller. */
  readonly browse?: () => unknown;
}

const one = async (wanted: Parameters<typeof chooseFiles>[0]) => (await chooseFiles(wanted)).at(0);

/** Where a new attachment comes from: the device's files, its camera, its microphone. */
@Injectable({ providedIn: 'root' })
export class FileSources {
  private readonly dialogs = inject(Dialogs);

  /** A file or a new photo, unless more is asked for. Nothing when the person thinks better of it. */
  async choose(kinds: Kinds = {}): Promise<ChosenFile | undefined> {
    const { onlyImage = false, pickVideo = false, pickAudio = false, browse } = kinds;
    const accept = onlyImage ? 'image/*' : '';
    // Apple's chooser offers the camera itself.
    if (isIosPlatform()) return browse ? void browse() : one({ accept });
    const inTap = true;
    let chosen: Promise<ChosenFile | undefined> | undefined;
    const from = (source: () => Promise<ChosenFile | undefined>) => () => (chosen = source());
    await this.dialogs.showActions(
      [
        {
          text: 'Do arquivo',
          icon: imagesOutline,
          inTap,
          callback: browse ?? from(() => fromGallery(accept)),
        },
        { text: 'Foto da câmera', icon: cameraOutline, inTap, callback: from(takePhoto) },
        {
          text: 'Vídeo da camera',
          icon: videocamOutline,
          inTap,
          callback: from(takeVideo),
          shouldShow: pickVideo && !onlyImage,
        },
        {
          text: 'Gravar aúdio',
          icon: micOutline,
          callback: from(() => this.record()),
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

async function fromGallery(accept: string) {
  const file = await one({ accept });
  return file && new GalleryFile([file], file.name, { type: file.type });
}

const takeVideo = () => one({ accept: 'video/*', capture: true });

/** Phones give all new photos the same name. */
async function takePhoto() {
  const photo = await one({ accept: 'image/*', capture: true });
  return photo && new CameraPhoto([photo], `${new Date().toISOString()}.jpeg`, { type: photo.type });
}
