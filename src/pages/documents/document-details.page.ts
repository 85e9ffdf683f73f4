/*
 * Shows the details of one file or folder, loaded by whichever id is given, with a menu for
 * managers. `fileData` is the shared state: the rows and the menu are computed from it, so
 * replacing its value refreshes both. The menu entries hand the work to `DocumentActions`.
 * Renaming or editing puts the result back into `fileData`, and deleting closes the page.
 */
import { Component, computed, inject, input } from '@angular/core';
import { createOutline, downloadOutline, trashOutline } from 'ionicons/icons';
import { Loaded } from '../../components/lists/loaded';
import { recordPage } from '../../components/page-imports';
import type { File } from '../../models/file';
import { reply, text } from '../../models/read';
import type { MenuAction } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { thisPage } from '../../navigation/this-page';
import { FileService } from '../../services/file.service';
import { nameAt } from '../../services/queries';
import { Translations } from '../../services/translations';
import { formatDate } from '../../util/dates';
import { formatSize } from '../../util/file-names';
import { DocumentActions } from './document-actions';
import { DocumentPicture } from './document-picture';
import type { FileExplorerElement } from './elements';
import { ACCESS_LABELS, Folder } from './folder';
import { FolderService } from './folder.service';

/** The details of a file or folder. Managers can change and delete it here. */
@Component({
  selector: 'documents-details-page',
  templateUrl: './document-details.page.html',
  imports: [DocumentPicture, recordPage],
})
export class DocumentsDetailsPage {
  /** Either a file or a folder is given. */
  readonly fileId = input('');
  /**
   * Used if `fileId` is empty. If both are given, the file is shown.
   */
  readonly folderId = input('');

  readonly page = thisPage();
  private readonly here = inject(Here);
  private readonly files = inject(FileService);
  private readonly folderService = inject(FolderService);
  /**
   * Looks up translations by key. It is a different function from the imported `text`, which reads
   * a value of the loaded data, so `this.` matters here.
   */
  private readonly text = inject(Translations).text;
  /**
   * Must be created while the page is being constructed, because its own fields call `inject`.
   */
  private readonly actions = new DocumentActions();

  protected readonly fileData = new Loaded<FileExplorerElement>({ load: () => this.getData() });

  /**
   * Also computed before anything has loaded, hence the optional access. A folder has no size and
   * a file no modification date, so those values are empty. Files have no audience of their own
   * here and get the label for 'USER'.
   */
  protected readonly details = computed(() => {
    const element = this.fileData.value();
    const isFolder = element instanceof Folder;
    // `createdBy` may be missing, so it is read through `reply` rather than directly. Without a
    // first name the whole value stays empty, even if there is a last name.
    const { firstName, lastName } = reply(element?.createdBy);
    return [
      { label: 'Tamanho', value: isFolder ? '' : formatSize(element?.bytes ?? 0) },
      { label: 'Quem tem acesso', value: ACCESS_LABELS[isFolder ? element.access : 'USER'] },
      { label: 'Criado(a) em', value: formatDate(element?.createdAt, 'LLLL') },
      { label: 'Criado(a) por', value: text(firstName) && `${text(firstName)} ${text(lastName)}` },
      { label: 'Modificado(a) em', value: isFolder ? formatDate(element.updatedAt, 'LLLL') : '' },
    ];
  });

  /**
   * Empty until the element has loaded, and for users who aren't managers. The callbacks keep the
   * element they were built with, and a saved change builds them anew, so a second renaming starts
   * from the new name.
   */
  protected readonly menuActions = computed<MenuAction[]>(() => {
    const element = this.fileData.value();
    if (!element || !this.here.user().isManager()) return [];
    const removeAction = {
      text: 'Apagar',
      icon: trashOutline,
      destructive: true,
      callback: () => this.remove(element),
    };
    if (element instanceof Folder) {
      return [
        { text: 'Editar', icon: createOutline, callback: () => this.showSaved(this.actions.edit(element)) },
        removeAction,
      ];
    }
    // An image with a `url` gets 'Visualizar' as its first entry, before the other three. A file
    // that the app can't show, such as a document, has just those three.
    const viewAction = this.actions.viewAction(element);
    const fileActions = [
      { text: 'Renomear', icon: createOutline, callback: () => this.showSaved(this.actions.rename(element)) },
      { text: 'Fazer download', icon: downloadOutline, callback: () => this.actions.download(element) },
      removeAction,
    ];
    return viewAction ? [viewAction, ...fileActions] : fileActions;
  });

  /**
   * `canAccess` is requested for a folder because the row about access depends on it. For a file,
   * `format`, `type` and `url` are requested along with its size, so that the menu can tell how to
   * open it.
   */
  private getData() {
    const query = (fields: string) => ({
      $select: `createdAt updatedAt name createdBy ${fields}`,
      $populate: [nameAt('createdBy')],
    });
    return this.fileId()
      ? this.files.getById(this.fileId(), query('bytes url thumbnail format type'))
      : this.folderService.getById(this.here.condoId, this.folderId(), query('canAccess color'));
  }

  /**
   * A cancelled or failed change answers undefined, and then the page keeps showing what it had. A
   * saved one is shown without loading again.
   */
  private async showSaved(change: Promise<FileExplorerElement | undefined>) {
    const saved = await change;
    if (saved) this.fileData.set(saved);
  }

  /**
   * The page stays open if the user declines or the deletion fails. A folder gets the usual
   * question, a file the translated one.
   */
  private async remove(element: FileExplorerElement) {
    const question = element instanceof Folder ? undefined : this.questionAbout(element);
    if (await this.actions.remove(element, question)) await this.page.close();
  }

  /** Nothing as long as its texts have not arrived: then the usual question is asked. */
  private questionAbout({ name }: File) {
    // The key 'title' becomes 'documentsPage.alert.removeDocument.title'. The members returned
    // below replace those of the usual question, which still supplies `destructive`.
    const of = (key: string) => this.text(`documentsPage.alert.removeDocument.${key}`);
    const title = of('title');
    if (!title) return undefined;
    return {
      title,
      message: `${of('message')} ${name}?`,
      yes: of('okText'),
      no: of('cancelText'),
    };
  }
}
