import { inject } from '@angular/core';
import { downloadOutline, eyeOutline, playOutline } from 'ionicons/icons';
import { FileOpener } from '../../components/files/file-opener';
import { LatestLoad } from '../../components/lists/latest-load';
import type { File } from '../../models/file';
import { withChanges } from '../../models/read';
import { Actions } from '../../navigation/actions';
import { ConfirmOptions, Dialogs, MenuAction } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { PageNavigator } from '../../navigation/page-navigator';
import type { ChosenFile } from '../../platform/files';
import { FileService } from '../../services/file.service';
import { Credentials } from '../../services/http/credentials';
import { capitalizeFirstLetter } from '../../util/words';
import { FileExplorerElement, getFileTypeInfo } from './elements';
import { Folder } from './folder';
import { FolderService } from './folder.service';

export const ACTION_FAILED = {
  title: 'Erro',
  message: 'Não foi possível realizar a ação, verifique sua conexão e tente novamente.',
};

/**
 * What can be done with a file or a folder, both in the list and on its details page. Writes show no loading overlay, and
 * several can run at once. Create it as a field of the page.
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
  private readonly loads = new LatestLoad({ timeoutMs: Infinity });

  /** The menu entry that views or plays a file, or else downloads it. */
  openAction(file: File): MenuAction {
    const download = { text: 'Fazer download', icon: downloadOutline, callback: () => this.open(file) };
    return this.viewAction(file) ?? download;
  }

  /** The menu entry for a file that the app itself can show or play. */
  viewAction(file: File): MenuAction | undefined {
    const { fileType } = getFileTypeInfo(file);
    const callback = () => this.opener.open(file);
    if (fileType === 'AUDIO' || fileType === 'VIDEO') {
      return { text: 'Reproduzir', icon: playOutline, callback };
    }
    if (fileType === 'IMAGE' && file.url) return { text: 'Visualizar', icon: eyeOutline, callback };
    return undefined;
  }

  /** Views or plays a file, or asks whether to download it. */
  async open(file: File): Promise<void> {
    const viewAction = this.viewAction(file);
    if (viewAction) {
      await viewAction.callback();
      return;
    }
    const confirmed = await this.dialogs.confirm({
      title: 'Baixar arquivo',
      message: `Deseja baixar o arquivo "${file.name}"?`,
      yes: 'Baixar',
      no: 'Agora não',
    });
    if (confirmed) await this.download(file);
  }

  download(file: File) {
    return this.opener.download(file, { covers: true });
  }

  /** Answers the renamed file. */
  async rename(file: File): Promise<File | undefined> {
    const question = { title: 'Renomear arquivo', placeholder: 'Nome do arquivo', value: file.name };
    const name = await this.dialogs.prompt(question);
    if (name === '') {
      await this.dialogs.alert({ title: 'Operação cancelada', message: 'O arquivo precisa ter um nome.' });
    }
    if (!name) return undefined;
    const renamed = await this.actions.run({
      concurrent: true,
      timeoutMs: Infinity,
      send: () => this.files.updateFile(file._id, { name }),
      successToast: { message: 'Arquivo renomeado com sucesso.', duration: 3500 },
      failure: { title: 'Ops...', message: 'Não foi possível renomear o arquivo, tente novmente.' },
    });
    return renamed && withChanges(file, { name });
  }

  /** Answers the saved folder. It is loaded first, because a listed folder lacks `canAccess`. */
  async edit(folder: Folder): Promise<Folder | undefined> {
    const query = { $select: 'name parentFolder color canAccess' };
    const loaded = await this.loads
      .run(() => this.folderService.getById(this.here.condoId, folder._id, query))
      .catch(() => void this.dialogs.alert(ACTION_FAILED));
    const saved = loaded && (await this.pages.openModal('CreateFolderPage', { folder: loaded.value }));
    return saved && withChanges(folder, { name: saved.name, color: saved.color, canAccess: saved.canAccess });
  }

  /** Without a destination, a folder moves to the top level. Answers whether it has moved. */
  async move(element: FileExplorerElement, destination?: Folder): Promise<boolean> {
    const moved = await this.actions.run({
      concurrent: true,
      timeoutMs: Infinity,
      ignoreServiceMessage: true,
      send: () =>
        element instanceof Folder
          ? this.folderService.update(this.here.condoId, element._id, {
              parentFolder: destination?._id ?? null,
            })
          : this.files.updateFile(element._id, { folder: destination?._id }),
      failure: ACTION_FAILED,
    });
    return !!moved;
  }

  /** Asks for confirmation, in other words if a `question` is given. Answers whether it was deleted. */
  async remove(element: FileExplorerElement, question?: ConfirmOptions): Promise<boolean> {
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
        ...question,
      },
      concurrent: true,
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
   * Shows the progress, and can be cancelled. Reload the folder afterwards in any case: the service may have stored a file
   * whose upload was cancelled or seemed to fail.
   */
  async upload(file: ChosenFile, { _id: folder }: Folder): Promise<void> {
    if (!this.here.user().isManager()) {
      return this.dialogs.alert({
        title: 'Atenção!',
        message: 'Você não tem permissão para adicionar arquivos.',
      });
    }
    const canceller = this.credentials.canceller();
    const toast = await this.dialogs.showProgress('Fazendo o upload...', () => canceller.abort());
    const progress = (percent: number) => toast.update(`Fazendo o upload... ${percent}%`);
    const stored = await this.files
      .uploadFiles([file], this.here.condoId, { folder, progress, signal: canceller.signal })
      .catch(() => undefined);
    await toast.close();
    if (!stored && !canceller.signal.aborted) {
      const message = 'Não foi efetuar o upload de um ou mais arquivos, tente novamente.';
      void this.dialogs.alert({ title: 'Ocorreu um erro!', message });
    }
  }
}
