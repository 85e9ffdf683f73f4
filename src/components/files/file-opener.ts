import { inject, Injectable } from '@angular/core';
import { File } from '../../models/file';
import { Dialogs } from '../../navigation/dialogs';
import { PageNavigator } from '../../navigation/page-navigator';
import { download, SavedFile } from '../../platform/saved-files';
import { Credentials } from '../../services/http/credentials';

/**
 * Opens stored files: pictures, videos and audio in the app's own viewers, all others with another app of the phone.
 */
@Injectable({ providedIn: 'root' })
export class FileOpener {
  private readonly dialogs = inject(Dialogs);
  // eslint-disable-next-line no-restricted-syntax -- the viewers need no condominium
  private readonly pages = inject(PageNavigator);
  private readonly credentials = inject(Credentials);
  private isDownloading = false;

  /** In the picture viewer the user can go on to the other pictures of `list`. */
  async open(file: File, list: readonly File[] = [file]): Promise<void> {
    if (file.is('image')) {
      const pictures = list.filter(other => other.is('image'));
      const photos = pictures.map(({ url }) => url);
      await this.pages.openModal('PhotoViewerPage', { photos, start: pictures.indexOf(file) });
    } else if (file.is('video') || file.is('audio')) {
      await this.pages.openModal('MediaPlayerPage', { file });
    } else await this.download(file);
  }

  /**
   * Downloads a file, then offers to open it. With `covers`, a loading overlay covers the screen meanwhile; without it,
   * the user can go on and can cancel the download.
   */
  async download(file: File, { covers = false } = {}): Promise<void> {
    if (this.isDownloading)
      return this.dialogs.toast('Aguarde o término do download atual', { duration: 2500 });
    this.isDownloading = true;
    const saved = await this.fetch(file, covers).finally(() => (this.isDownloading = false));
    if (!saved) return;

    const question = {
      title: 'Download conclúido',
      message: 'Deseja abrir o arquivo?',
      yes: 'Abrir',
      no: 'Agora não',
    };
    if (!(await this.dialogs.confirm(question))) return;
    await saved.open().catch(() =>
      this.dialogs.alert({
        title: 'Erro ao abirr arquivo',
        message: `Não encontramos nenhum programa que possa abrir o arquivo ${file.name}.`,
      }),
    );
  }

  private async fetch(file: File, covers: boolean): Promise<SavedFile | undefined> {
    const canceller = this.credentials.canceller();
    const messageAt = (percent: number | null) => {
      if (covers) return `${percent ?? 0}%`;
      return percent === null ? 'Baixando arquivo...' : `${percent}% - Baixando arquivo...`;
    };
    const cancel = covers ? undefined : () => canceller.abort();
    const notice = await this.dialogs.showProgress(messageAt(0), cancel);
    try {
      const progress = (percent: number | null) => notice.update(messageAt(percent));
      const saved = await download({ ...file, progress, signal: canceller.signal });
      await notice.close();
      return saved;
    } catch {
      await notice.close();
      if (!canceller.signal.aborted) {
        const message = 'Não foi possível concluir o download do documento, tente novamente.';
        void this.dialogs.alert({ title: 'Ops...', message });
      }
      return undefined;
    }
  }
}
