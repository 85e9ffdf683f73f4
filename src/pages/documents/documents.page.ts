import { Component, computed, effect, inject, untracked, viewChild } from '@angular/core';
import {
  createOutline,
  documentOutline,
  folderOpenOutline,
  folderOutline,
  informationCircleOutline,
  moveOutline,
  returnUpBackOutline,
  trashOutline,
} from 'ionicons/icons';
import { UploadButtonComponent } from '../../components/files/upload-button';
import { SearchField } from '../../components/lists/search-field';
import { listPage } from '../../components/page-imports';
import { LongPressDirective } from '../../components/ui/long-press.directive';
import type { File } from '../../models/file';
import { Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { PageNavigator } from '../../navigation/page-navigator';
import type { ChosenFile } from '../../platform/files';
import { vibrate } from '../../platform/vibration';
import { shortName } from '../../util/file-names';
import { DocumentActions } from './document-actions';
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
  private readonly pages = inject(PageNavigator);
  private readonly dialogs = inject(Dialogs);
  private readonly actions = new DocumentActions();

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
    if (element instanceof Folder) this.explorer.navigateToFolder(element);
    else void this.actions.open(element);
  }

  protected offerOptions(element: FileExplorerElement) {
    void vibrate(100);
    const isFolder = element instanceof Folder;
    const shouldShow = this.isAdmin();
    return this.dialogs.showActions(
      [
        isFolder
          ? { text: 'Abrir', icon: folderOpenOutline, callback: () => this.navigate(element) }
          : this.actions.opening(element),
        { text: 'Informações', icon: informationCircleOutline, callback: () => this.showInfo(element) },
        isFolder
          ? { text: 'Editar', icon: createOutline, shouldShow, callback: () => this.edit(element) }
          : { text: 'Renomear', icon: createOutline, shouldShow, callback: () => this.rename(element) },
        {
          text: 'Mover para...',
          icon: moveOutline,
          shouldShow,
          callback: () => this.offerDestinations(element),
        },
        {
          text: 'Apagar',
          icon: trashOutline,
          shouldShow,
          destructive: true,
          callback: () => this.remove(element),
        },
      ],
      shortName(element.name),
    );
  }

  /** The top level holds no files. */
  protected offerToAdd() {
    return this.dialogs.showActions(
      [
        { text: 'Nova pasta', icon: folderOutline, callback: () => this.createFolder() },
        {
          text: 'Novo arquivo',
          icon: documentOutline,
          shouldShow: !!this.explorer.currentFolder(),
          inTap: true,
          callback: () => this.uploadButton().callback(),
        },
      ],
      'Criar...',
    );
  }

  protected readonly upload = async ([chosen]: readonly ChosenFile[]) => {
    const folder = this.explorer.currentFolder();
    if (!folder) return;
    await this.actions.upload(chosen, folder);
    await this.list.load();
  };

  private async createFolder() {
    const parentFolderId = this.explorer.currentFolder()?._id;
    if (await this.pages.openModal('CreateFolderPage', { parentFolderId })) await this.list.load();
  }

  private async showInfo(element: FileExplorerElement) {
    const params = element instanceof Folder ? { folderId: element._id } : { fileId: element._id };
    await this.pages.openModal('DocumentsDetailsPage', params);
    await this.list.load();
  }

  private async edit(folder: Folder) {
    if (await this.actions.edit(folder)) await this.list.load();
  }

  private async rename(file: File) {
    const renamed = await this.actions.rename(file);
    if (renamed) this.list.replace(renamed);
  }

  private offerDestinations(element: FileExplorerElement) {
    const destinations = destinationsOf(element, this.explorer.breadcrumb(), this.list.items());
    if (!destinations.length)
      return this.dialogs.toast('Não há para onde mover esse(a) arquivo/pasta.', { duration: 3000 });
    return this.dialogs.showActions(
      destinations.map(({ name, folder, isAbove }) => ({
        text: shortName(name),
        icon: isAbove ? returnUpBackOutline : folderOutline,
        callback: () => this.move(element, folder),
      })),
      'Mover para...',
    );
  }

  private async move(element: FileExplorerElement, to?: Folder) {
    if (await this.actions.move(element, to)) await this.takeOut(element);
  }

  private async remove(element: FileExplorerElement) {
    if (await this.actions.remove(element)) await this.takeOut(element);
  }

  /** It has left the folder: its row goes at once, also where the new listing is late or fails. */
  private async takeOut(element: FileExplorerElement) {
    this.list.remove(element);
    await this.list.load();
  }
}
