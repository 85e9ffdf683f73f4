import { Component, computed, effect, inject, untracked, viewChild } from '@angular/core';
import {
  createOutline,
  documentOutline,
  downloadOutline,
  folderOpenOutline,
  folderOutline,
  informationCircleOutline,
  moveOutline,
  returnUpBackOutline,
  trashOutline,
} from 'ionicons/icons';
import { UploadButtonComponent } from '../../components/files/upload-button';
import { listPage } from '../../components/kits';
import { SearchField } from '../../components/lists/search-field';
import { LongPressDirective } from '../../components/widgets/long-press.directive';
import type { File } from '../../models/file';
import { Deed, Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { Navigator } from '../../navigation/navigator';
import type { ChosenFile } from '../../platform/files';
import { vibrate } from '../../platform/vibration';
import { shortName } from '../../text/file-names';
import { DocumentDeeds } from './document-deeds';
import { DocumentPicture } from './document-picture';
import { destinationsOf, FileExplorerElement } from './elements';
import { FileExplorer } from './file-explorer';
import { Folder } from './folder';
import { FolderBar } from './folder-bar';

/** The condominium's folders and files: everybody reads them, the administration keeps them in order. */
@Component({
  selector: 'documents-page',
  templateUrl: './documents.page.html',
  imports: [DocumentPicture, FolderBar, listPage, LongPressDirective, UploadButtonComponent],
})
export class DocumentsPage {
  private readonly here = inject(Here);
  private readonly pages = inject(Navigator);
  private readonly dialogs = inject(Dialogs);
  private readonly deeds = new DocumentDeeds();

  protected readonly explorer = new FileExplorer();
  protected readonly list = this.explorer.fileElements;
  protected readonly isAdmin = computed(() => this.here.user().isManager());
  protected readonly emptyWords = computed(() => {
    if (this.explorer.searchTerm()) return 'Nada com esse nome nesta pasta';
    const canAddFile = this.isAdmin() && this.explorer.currentFolder();
    return `Esta pasta está vazia${canAddFile ? '\nToque no botão + para adicionar um arquivo.' : ''}`;
  });
  protected readonly icons = { folderOpenOutline };
  protected readonly shortName = shortName;
  private readonly searchField = viewChild.required(SearchField);
  private readonly uploadButton = viewChild.required(UploadButtonComponent);

  constructor() {
    // What was being typed was meant for the folder that has been left.
    effect(() => {
      this.explorer.breadcrumb();
      untracked(() => this.searchField().dropTyping());
    });
  }

  protected navigate(element: FileExplorerElement) {
    return element instanceof Folder ? this.explorer.navigateToFolder(element) : this.deeds.open(element);
  }

  protected offerOptions(element: FileExplorerElement) {
    void vibrate(100);
    const shouldShow = this.isAdmin();
    const run = () => this.navigate(element);
    const [opening, changing]: Deed[] =
      element instanceof Folder
        ? [
            { text: 'Abrir', icon: folderOpenOutline, callback: run },
            { text: 'Editar', callback: () => this.relistAfter(this.deeds.edit(element)) },
          ]
        : [
            this.deeds.viewing(element) ?? { text: 'Fazer download', icon: downloadOutline, callback: run },
            { text: 'Renomear', callback: () => this.rename(element) },
          ];
    return this.dialogs.offer(
      [
        opening,
        { text: 'Informações', icon: informationCircleOutline, callback: () => this.showInfo(element) },
        { ...changing, icon: createOutline, shouldShow },
        { text: 'Mover para...', icon: moveOutline, shouldShow, callback: () => this.offerMoves(element) },
        {
          text: 'Apagar',
          icon: trashOutline,
          shouldShow,
          destructive: true,
          callback: () => this.relistAfter(this.deeds.remove(element), element),
        },
      ],
      shortName(element.name),
    );
  }

  protected offerToAdd() {
    const folder = this.explorer.currentFolder();
    const createFolder = () => this.pages.openModal('CreateFolderPage', { parentFolderId: folder?._id });
    return this.dialogs.offer(
      [
        { text: 'Nova pasta', icon: folderOutline, callback: () => this.relistAfter(createFolder()) },
        {
          text: 'Novo arquivo',
          icon: documentOutline,
          shouldShow: !!folder,
          inTap: true,
          callback: () => this.uploadButton().callback(),
        },
      ],
      'Criar...',
    );
  }

  protected readonly upload = async ([chosen]: readonly ChosenFile[]) => {
    const folder = this.explorer.currentFolder();
    if (folder) await this.relistAfter(this.deeds.upload(chosen, folder));
  };

  private offerMoves(element: FileExplorerElement) {
    const moves = destinationsOf(element, this.explorer.breadcrumb(), this.list.items()).map(to => ({
      text: shortName(to.name),
      icon: to.isAbove ? returnUpBackOutline : folderOutline,
      callback: () => this.relistAfter(this.deeds.move(element, to.folder), element),
    }));
    return moves.length
      ? this.dialogs.offer(moves, 'Mover para...')
      : this.dialogs.toast('Não há para onde mover esse(a) arquivo/pasta.', { duration: 3000 });
  }

  private async rename(file: File) {
    const renamed = await this.deeds.rename(file);
    if (renamed) this.list.replace(renamed);
  }

  private async showInfo(element: FileExplorerElement) {
    const params = element instanceof Folder ? { folderId: element._id } : { fileId: element._id };
    await this.pages.openModal('DocumentsDetailsPage', params);
    await this.list.load();
  }

  /** Lists the open folder again when a change was made. What has `left` it goes at once. */
  private async relistAfter(change: Promise<unknown>, left?: FileExplorerElement) {
    if (!(await change)) return;
    if (left) this.list.drop(left);
    await this.list.load();
  }
}
