/*
 * Connects the list of the open folder with the menus, dialogs and actions that work on its
 * entries. `FileExplorer` holds the path, the search and the list, while `DocumentActions` carries
 * out the operations. The menus only choose a callback; the private methods behind them wait for
 * the action or modal and then bring the list up to date. After a rename one row is replaced,
 * after a move or a deletion the row is taken out before a reload, and the other changes just
 * reload.
 */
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
import { Dialogs, MenuAction } from '../../navigation/dialogs';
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

/** The condominium's folders and files. Everybody reads them, managers add, change and delete them. */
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

  /**
   * Created in a field initialiser because `FileExplorer` calls `inject` in its own fields, which
   * works only in an injection context.
   */
  protected readonly explorer = new FileExplorer();
  protected readonly list = this.explorer.fileElements;
  protected readonly isAdmin = computed(() => this.here.user().isManager());
  /**
   * A search without matches is reported first, as the folder itself may not be empty. Otherwise
   * the hint about the + button needs both a manager and an open folder: a manager at the top
   * level reads only the first sentence, since no file can be added there.
   */
  protected readonly emptyMessage = computed(() => {
    if (this.explorer.searchTerm()) return 'Nada com esse nome nesta pasta';
    const canAddFile = this.isAdmin() && this.explorer.currentFolder();
    return `Esta pasta está vazia${canAddFile ? '\nToque no botão + para adicionar um arquivo.' : ''}`;
  });
  protected readonly icons = { folderOpenOutline };
  protected readonly shortName = shortName;
  /**
   * Both queries are required, so reading one throws while its child isn't in the template. Don't
   * put either child under a condition that may be false when it is read.
   */
  private readonly searchField = viewChild.required(SearchField);
  private readonly uploadButton = viewChild.required(UploadButtonComponent);

  constructor() {
    // Another folder was opened: drop the search that is still being typed, since it was meant for the one before.
    effect(() => {
      // Read only to make the effect depend on the path: `FileExplorer` sets a new array each time
      // it shows a folder.
      this.explorer.breadcrumb();
      // Untracked, so that signals read on the way to the search field or inside `dropTyping`
      // don't trigger this effect too.
      untracked(() => this.searchField().dropTyping());
    });
  }

  protected navigate(element: FileExplorerElement) {
    if (element instanceof Folder) this.explorer.navigateToFolder(element);
    else void this.actions.open(element);
  }

  protected showOptions(element: FileExplorerElement) {
    void vibrate(100);
    const options: MenuAction[] = [
      element instanceof Folder
        ? { text: 'Abrir', icon: folderOpenOutline, callback: () => this.navigate(element) }
        : this.actions.openAction(element),
      { text: 'Informações', icon: informationCircleOutline, callback: () => this.showInfo(element) },
    ];
    const adminOptions: MenuAction[] = [
      element instanceof Folder
        ? { text: 'Editar', icon: createOutline, callback: () => this.edit(element) }
        : { text: 'Renomear', icon: createOutline, callback: () => this.rename(element) },
      { text: 'Mover para...', icon: moveOutline, callback: () => this.showDestinations(element) },
      { text: 'Apagar', icon: trashOutline, destructive: true, callback: () => this.remove(element) },
    ];
    // Users who aren't managers get just the two reading options, to open the element and to see
    // its details.
    const allowed = this.isAdmin() ? [...options, ...adminOptions] : options;
    return this.dialogs.showActions(allowed, shortName(element.name));
  }

  protected showAddOptions() {
    return this.dialogs.showActions(
      [
        { text: 'Nova pasta', icon: folderOutline, callback: () => this.createFolder() },
        {
          text: 'Novo arquivo',
          icon: documentOutline,
          // The top level holds no files.
          shouldShow: !!this.explorer.currentFolder(),
          inTap: true,
          callback: () => this.uploadButton().callback(),
        },
      ],
      'Criar...',
    );
  }

  /**
   * An arrow function in a field, so it can be passed on as a plain function and still reach
   * `this`. Only the first chosen file is uploaded.
   */
  protected readonly upload = async ([file]: readonly ChosenFile[]) => {
    // The folder is read before the upload starts. If the user opens another one meanwhile, the
    // file still goes to the folder it was chosen for, and the reload below is of the folder open
    // by then.
    const folder = this.explorer.currentFolder();
    if (!folder) return;
    await this.actions.upload(file, folder);
    await this.list.load();
  };

  private async createFolder() {
    // Undefined at the top level, where the new folder has no parent.
    const parentFolderId = this.explorer.currentFolder()?._id;
    const created = await this.pages.openModal('CreateFolderPage', { parentFolderId });
    if (created) await this.list.load();
  }

  private async showInfo(element: FileExplorerElement) {
    const params = element instanceof Folder ? { folderId: element._id } : { fileId: element._id };
    await this.pages.openModal('DocumentsDetailsPage', params);
    // It may have been changed or deleted there.
    await this.list.load();
  }

  private async edit(folder: Folder) {
    const edited = await this.actions.edit(folder);
    if (edited) await this.list.load();
  }

  private async rename(file: File) {
    const renamed = await this.actions.rename(file);
    // The returned file takes the place of the old one in the list, so no reload is needed.
    if (renamed) this.list.replace(renamed);
  }

  private showDestinations(element: FileExplorerElement) {
    // In a top-level folder whose only subfolder is B, a file can go to B alone, because files
    // can't move up to the top level. Without B the result is empty and the toast is shown instead
    // of an empty menu.
    const destinations = destinationsOf(element, this.explorer.breadcrumb(), this.list.items());
    if (!destinations.length) {
      return this.dialogs.toast('Não há para onde mover esse(a) arquivo/pasta.', { duration: 3000 });
    }
    const options = destinations.map(({ name, folder, isParent }) => ({
      text: shortName(name),
      icon: isParent ? returnUpBackOutline : folderOutline,
      // `folder` is undefined when the parent is the top level, and `move` passes that on as the
      // destination.
      callback: () => this.move(element, folder),
    }));
    return this.dialogs.showActions(options, 'Mover para...');
  }

  private async move(element: FileExplorerElement, destination?: Folder) {
    const moved = await this.actions.move(element, destination);
    if (moved) await this.removeFromList(element);
  }

  private async remove(element: FileExplorerElement) {
    const removed = await this.actions.remove(element);
    if (removed) await this.removeFromList(element);
  }

  private async removeFromList(element: FileExplorerElement) {
    // The row goes at once, even if the reload is slow or fails.
    this.list.remove(element);
    await this.list.load();
  }
}
