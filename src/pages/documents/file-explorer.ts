import { computed, inject, signal } from '@angular/core';
import { LatestLoad } from '../../components/lists/latest-load';
import { PagedList } from '../../components/lists/paged-list';
import { Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { containing } from '../../services/queries';
import { ACTION_FAILED } from './document-actions';
import { FileExplorerElement, FileSortMode, SORT_MODES } from './elements';
import type { Folder } from './folder';
import { FolderService } from './folder.service';

const MAX_FILES = 150;

/** The open folder with its subfolders and files, the search and the order. Create it as a field of the page. */
export class FileExplorer {
  private readonly here = inject(Here);
  private readonly folderService = inject(FolderService);
  private readonly dialogs = inject(Dialogs);

  /** The path to the open folder, from the top level down. */
  private readonly path = signal<readonly Folder[]>([]);
  readonly breadcrumb = this.path.asReadonly();
  readonly currentFolder = computed(() => this.path().at(-1));
  readonly isGoingUp = signal(false);
  private readonly parentLoads = new LatestLoad({ timeoutMs: Infinity });

  /** The last search and the folder it was made in. It applies again when the user returns to that folder. */
  private readonly currentSearch = signal<{ node?: string; text: string }>({ text: '' });
  readonly searchTerm = computed(() => {
    const { node, text } = this.currentSearch();
    return node === this.currentFolder()?._id ? text : '';
  });

  /** Until the user chooses an order, folders come before files. */
  private readonly chosenMode = signal<FileSortMode | undefined>(undefined);
  readonly sortMode = computed(() => this.chosenMode() ?? 'NAME_ASC');

  readonly fileElements = new PagedList<FileExplorerElement>({
    size: Infinity,
    load: () => this.listFiles(),
    order: (one, other) => (this.chosenMode() ? SORT_MODES[this.sortMode()].compare(one, other) : 0),
  });

  search(text: string) {
    this.currentSearch.set({ node: this.currentFolder()?._id, text });
    void this.fileElements.restart();
  }

  sort(mode: FileSortMode) {
    if (mode !== this.sortMode()) this.chosenMode.set(mode);
  }

  navigateToFolder(folder: Folder) {
    if (folder._id !== this.currentFolder()?._id) this.show([...this.path(), folder]);
  }

  /** The parent is loaded first. Opening another folder meanwhile cancels that. */
  async navigateUp() {
    const ancestors = this.path().slice(0, -1);
    const parent = ancestors.pop();
    if (!parent) return this.show([]);
    this.isGoingUp.set(true);
    try {
      const loaded = await this.parentLoads.run(() =>
        this.folderService.getById(this.here.condoId, parent._id, { $select: 'name parentFolder' }),
      );
      if (loaded) this.show([...ancestors, loaded.value]);
    } catch {
      this.isGoingUp.set(false);
      await this.dialogs.alert(ACTION_FAILED);
    }
  }

  private show(path: readonly Folder[]) {
    this.parentLoads.stop();
    this.isGoingUp.set(false);
    this.path.set(path);
    void this.fileElements.restart();
  }

  private async listFiles() {
    const condo = this.here.condoId;
    const folder = this.currentFolder()?._id;
    const query = { $sort: 'name', name: containing(this.searchTerm()) };
    const [folders, files] = await Promise.all([
      this.folderService.get(condo, {
        $select: 'name parentFolder color createdAt',
        'parent.condo': condo,
        parentFolder: folder ?? 'null',
        ...query,
      }),
      folder
        ? this.folderService.getFilesFromFolder(condo, folder, {
            $select: 'name url thumbnail format type createdAt',
            $limit: MAX_FILES,
            ...query,
          })
        : { items: [] },
    ]);
    return [...folders.items, ...files.items];
  }
}
