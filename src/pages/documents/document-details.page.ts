import { Component, computed, inject, input } from '@angular/core';
import { createOutline, downloadOutline, trashOutline } from 'ionicons/icons';
import { Loaded } from '../../components/lists/loaded';
import { recordPage } from '../../components/page-imports';
import { reply, text } from '../../models/read';
import type { MenuAction } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { thisPage } from '../../navigation/this-page';
import { FileService } from '../../services/file.service';
import { nameAt } from '../../services/queries';
import { formatDate } from '../../util/dates';
import { formatSize } from '../../util/file-names';
import { DocumentActions } from './document-actions';
import { DocumentPicture } from './document-picture';
import type { FileExplorerElement } from './elements';
import { ACCESS_LABELS, Folder } from './folder';
import { FolderService } from './folder.service';

/** What is known about one file or folder and, for the administration, what can be done with it. */
@Component({
  selector: 'documents-details-page',
  templateUrl: './document-details.page.html',
  imports: [DocumentPicture, recordPage],
})
export class DocumentsDetailsPage {
  /** One of the two. */
  readonly fileId = input('');
  readonly folderId = input('');

  readonly page = thisPage();
  private readonly here = inject(Here);
  private readonly files = inject(FileService);
  private readonly folderService = inject(FolderService);
  private readonly actions = new DocumentActions();

  protected readonly fileData = new Loaded<FileExplorerElement>({ load: () => this.getData() });

  protected readonly facts = computed(() => {
    const element = this.fileData.value();
    const isFolder = element instanceof Folder;
    const { firstName, lastName } = reply(element?.createdBy);
    return {
      Tamanho: isFolder ? '' : formatSize(element?.bytes ?? 0),
      'Quem tem acesso': ACCESS_LABELS[isFolder ? element.access : 'USER'],
      'Criado(a) em': formatDate(element?.createdAt, 'LLLL'),
      'Criado(a) por': text(firstName) && `${text(firstName)} ${text(lastName)}`,
      'Modificado(a) em': isFolder ? formatDate(element.updatedAt, 'LLLL') : '',
    };
  });
  protected readonly entries = Object.entries;

  protected readonly offered = computed<MenuAction[]>(() => {
    const element = this.fileData.value();
    if (!element || !this.here.user().isManager()) return [];
    const removal = {
      text: 'Apagar',
      icon: trashOutline,
      destructive: true,
      callback: () => this.remove(element),
    };
    if (element instanceof Folder) {
      return [
        { text: 'Editar', icon: createOutline, callback: () => this.show(this.actions.edit(element)) },
        removal,
      ];
    }
    return [
      this.actions.viewing(element) ?? [],
      { text: 'Renomear', icon: createOutline, callback: () => this.show(this.actions.rename(element)) },
      { text: 'Fazer download', icon: downloadOutline, callback: () => this.actions.download(element) },
      removal,
    ].flat();
  });

  private getData() {
    const query = (fields: string) => ({
      $select: `createdAt updatedAt name createdBy ${fields}`,
      $populate: [nameAt('createdBy')],
    });
    return this.fileId()
      ? this.files.getById(this.fileId(), query('bytes url thumbnail format type'))
      : this.folderService.getById(this.here.condoId, this.folderId(), query('canAccess color'));
  }

  private async show(change: Promise<FileExplorerElement | undefined>) {
    const saved = await change;
    if (saved) this.fileData.set(saved);
  }

  private async remove(element: FileExplorerElement) {
    if (await this.actions.remove(element)) await this.page.close();
  }
}
