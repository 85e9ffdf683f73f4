import { inject, Injectable } from '@angular/core';
import { File } from '../../models/file';
import { Dialogs } from '../../navigation/dialogs';
import { PageNavigator } from '../../navigation/page-navigator';
import { download, SavedFile } from '../../platform/saved-files';
import { Credentials } from '../../services/http/credentials';

/** Opens stored files: pictures, videos and sound over the page, all others with an app of the phone. */
@Injectable({ providedIn: 'root' })
export class FileOpener {
  private readonly dialogs = inject(Dialogs);
  // eslint-disable-next-line no-restricted-syntax -- the viewers belong to no condominium
  private readonly pages = inject(PageNavigator);
  private readonly credentials = inject(Credentials);
  private downloading = false;

  /** A picture is shown among the others of its list. */
  async open(file: File, list: readonly File[] = [file]): Promise<void> {
    if (file.is('image')) {
      const pictures = list.filter(other => other.is('image'));
      const photos = pictures.map(({ url }) => url);
      await this.pages.openModal('PhotoViewerPage', { photos, start: pictures.indexOf(file) });
    } else if (file.is('video') || file.is('audio')) {
      await this.pages.openModal('MediaPlayerPage', { file });
    } else await this.download(file);
  }

  /** Fetches a file, then offers to open it. `covers` keeps the screen closed meanwhile; else the person may cancel. */
  async download(file: File, { covers = false } = {}): Promise<void> {
    if (this.downloading)
      return this.dialogs.toast('Aguarde o término do download atual', { duration: 2500 });
    this.downloading = true;
    const saved = await this.fetch(file, covers).finally(() => (this.downloading = false));
    const question = {
      title: 'Download conclúido',
      message: 'Deseja abrir o arquivo?',
      yes: 'Abrir',
      no: 'Agora não',
    };
    if (!saved || !(await this.dialogs.confirm(question))) return;
    await saved.open().catch(() =>
      this.dialogs.alert({
        title: 'Erro ao abirr arquivo',
        message: `Não encontramos nenhum programa que possa abrir o arquivo ${file.name}.`,
      }),
    );
  }

  private async fetch(file: File, covers: boolean): Promise<SavedFile | undefined> {
    const cancelled = this.credentials.canceller();
    const words = (percent: number | null) => {
      if (covers) return `${percent ?? 0}%`;
      return percent === null ? 'Baixando arquivo...' : `${percent}% - Baixando arquivo...`;
    };
    const shown = await this.dialogs.showProgress(words(0), covers ? undefined : () => cancelled.abort());
    try {
      const progress = (percent: number | null) => shown.update(words(percent));
      const saved = await download({ ...file, progress, signal: cancelled.signal });
      await shown.close();
      return saved;
    } catch {
      await shown.close();
      if (!cancelled.signal.aborted) {
        const message = 'Não foi possível concluir o download do documento, tente novamente.';
        void this.dialogs.alert({ title: 'Ops...', message });
      }
      return undefined;
    }
  }
}
