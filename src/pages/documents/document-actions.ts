import { inject } from '@angular/core';
import { downloadOutline, eyeOutline, playOutline } from 'ionicons/icons';
import { FileOpener } from '../../components/files/file-opener';
import { LatestLoad } from '../../components/lists/latest-load';
import type { File } from '../../models/file';
import { changed } from '../../models/read';
import { Actions } from '../../navigation/actions';
import { MenuAction, Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { PageNavigator } from '../../navigation/page-navigator';
import type { ChosenFile } from '../../platform/files';
import { FileService } from '../../services/file.service';
import { Credentials } from '../../services/http/credentials';
import { capitalizeFirstLetter } from '../../util/words';
import { FileExplorerElement, getFileTypeInfo } from './elements';
import { Folder } from './folder';
import { FolderService } from './folder.service';

export const NOT_DONE = {
  title: 'Erro',
  message: 'Não foi possível realizar a ação, verifique sua conexão e tente novamente.',
};

/**
 * What can be done with a file or a folder, in the list and on its own page alike. No write covers the screen or holds
 * another one up. Create it as a field of the page.
 */
export class DocumentActions {
  private readonly here = inject(Here);
  private readonly files = inject(FileService);
  private readonly credentials = inject(Credentials);
  private readonly folderService = inject(FolderService);
  private readonly opener = inject(FileOpener);
  private readonly pages = inject(PageNavigator);
  private readonly dialogs = inject(Dialogs);
  private readonly actions = inject(Actions);
  private readonly reads = new LatestLoad({ timeoutMs: Infinity });

  /** The first of a file's options. */
  opening(file: File): MenuAction {
    const download = { text: 'Fazer download', icon: downloadOutline, callback: () => this.open(file) };
    return this.viewing(file) ?? download;
  }

  /** For a file that the app itself can show or play. */
  viewing(file: File): MenuAction | undefined {
    const { fileType } = getFileTypeInfo(file);
    const run = () => this.opener.open(file);
    if (fileType === 'AUDIO' || fileType === 'VIDEO')
      return { text: 'Reproduzir', icon: playOutline, callback: run };
    return fileType === 'IMAGE' && file.url
      ? { text: 'Visualizar', icon: eyeOutline, callback: run }
      : undefined;
  }

  /** Shows it, or offers to fetch it for another app. */
  async open(file: File) {
    const viewing = this.viewing(file);
    const message = `Deseja baixar o arquivo "${file.name}"?`;
    if (viewing) await viewing.callback();
    else if (
      await this.dialogs.confirm({ title: 'Baixar arquivo', message, yes: 'Baixar', no: 'Agora não' })
    ) {
      await this.download(file);
    }
  }

  download(file: File) {
    return this.opener.download(file, { covers: true });
  }

  /** Answers the file under its new name. */
  async rename(file: File): Promise<File | undefined> {
    const question = { title: 'Renomear arquivo', placeholder: 'Nome do arquivo', value: file.name };
    const name = await this.dialogs.prompt(question);
    if (name === '') {
      await this.dialogs.alert({ title: 'Operação cancelada', message: 'O arquivo precisa ter um nome.' });
    }
    if (!name) return undefined;
    const renamed = await this.actions.run({
      alongside: true,
      timeoutMs: 30_000,
      send: () => this.files.updateFile(file._id, { name }),
      successToast: { message: 'Arquivo renomeado com sucesso.', duration: 3500 },
      failure: { title: 'Ops...', message: 'Não foi possível renomear o arquivo, tente novmente.' },
    });
    return renamed && changed(file, { name });
  }

  /** Answers the folder as it was saved. A list doesn't know who may see it, so it is read first. */
  async edit(shown: Folder): Promise<Folder | undefined> {
    const query = { $select: 'name parentFolder color canAccess' };
    const read = await this.reads
      .run(() => this.folderService.getById(this.here.condoId, shown._id, query))
      .catch(() => void this.dialogs.alert(NOT_DONE));
    const saved = read && (await this.pages.openModal('CreateFolderPage', { folder: read.value }));
    return saved && changed(shown, { name: saved.name, color: saved.color, canAccess: saved.canAccess });
  }

  /** Without a folder to go to, it goes to the top level. Answers whether it has moved. */
  async move(element: FileExplorerElement, to?: Folder): Promise<boolean> {
    const moved = await this.actions.run({
      alongside: true,
      timeoutMs: 30_000,
      ignoreServiceMessage: true,
      send: () =>
        element instanceof Folder
          ? this.folderService.update(this.here.condoId, element._id, { parentFolder: to?._id ?? null })
          : this.files.updateFile(element._id, { folder: to?._id }),
      failure: NOT_DONE,
    });
    return !!moved;
  }

  /** Asks first. Answers whether it is gone. */
  async remove(element: FileExplorerElement): Promise<boolean> {
    const isFolder = element instanceof Folder;
    const kind = isFolder ? 'pasta' : 'arquivo';
    const article = isFolder ? 'a' : 'o';
    const removed = await this.actions.run({
      confirm: {
        title: `Apagar ${kind}?`,
        message: `Tem certeza que deseja apagar ${article} ${kind} "${element.name}"?`,
        yes: 'Apagar',
        no: 'Cancelar',
        destructive: true,
      },
      alongside: true,
      send: () =>
        isFolder
          ? this.folderService.delete(this.here.condoId, element._id)
          : this.files.deleteFile(element._id),
      successToast: {
        message: `${capitalizeFirstLetter(kind)} apagad${article} com sucesso.`,
        duration: 3500,
      },
      failure: { title: 'Ops...', message: `Não foi possível apagar ${article} ${kind}, tente novmente.` },
    });
    return !!removed;
  }

  /**
   * It may take minutes: it shows how far it is and can be cancelled. The service may have stored the file all the same,
   * so list the folder again however it ends.
   */
  async upload(chosen: ChosenFile, { _id: folder }: Folder): Promise<void> {
    if (!this.here.user().isManager()) {
      return this.dialogs.alert({
        title: 'Atenção!',
        message: 'Você não tem permissão para adicionar arquivos.',
      });
    }
    const cancelled = this.credentials.canceller();
    const shown = await this.dialogs.showProgress('Fazendo o upload...', () => cancelled.abort());
    const progress = (percent: number) => shown.update(`Fazendo o upload... ${percent}%`);
    const stored = await this.files
      .uploadFiles([chosen], this.here.condoId, { folder, progress, signal: cancelled.signal })
      .catch(() => undefined);
    await shown.close();
    if (!stored && !cancelled.signal.aborted) {
      const message = 'Não foi efetuar o upload de um ou mais arquivos, tente novamente.';
      void this.dialogs.alert({ title: 'Ocorreu um erro!', message });
    }
  }
}
