import { computed, inject, signal } from '@angular/core';
import { LatestLoad } from '../../components/lists/latest-load';
import { PagedList } from '../../components/lists/paged-list';
import { Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { containing } from '../../services/queries';
import { NOT_DONE } from './document-actions';
import { FileExplorerElement, FileSortMode, SORT_MODES } from './elements';
import type { Folder } from './folder';
import { FolderService } from './folder.service';

const MOST_FILES = 150;

/** Where one stands in the tree of folders, and what is listed there. Create it as a field of the page. */
export class FileExplorer {
  private readonly here = inject(Here);
  private readonly folderService = inject(FolderService);
  private readonly dialogs = inject(Dialogs);

  /** The open folders, from the top level down. */
  private readonly opened = signal<readonly Folder[]>([]);
  readonly breadcrumb = this.opened.asReadonly();
  readonly currentFolder = computed(() => this.opened().at(-1));
  readonly isGoingUp = signal(false);
  private readonly climbs = new LatestLoad({ timeoutMs: Infinity });

  /** The last search, with its folder: it holds again on coming back there. */
  private readonly currentSearch = signal<{ node?: string; text: string }>({ text: '' });
  readonly searchTerm = computed(() => {
    const { node, text } = this.currentSearch();
    return node === this.currentFolder()?._id ? text : '';
  });

  /** Until one is chosen, folders come first. */
  private readonly chosenMode = signal<FileSortMode | undefined>(undefined);
  readonly sortMode = computed(() => this.chosenMode() ?? 'NAME_ASC');

  readonly fileElements = new PagedList<FileExplorerElement>({
    size: Infinity,
    load: () => this.listFiles(),
    order: (one, other) => (this.chosenMode() ? SORT_MODES[this.sortMode()].order(one, other) : 0),
  });

  search(text: string) {
    this.currentSearch.set({ node: this.currentFolder()?._id, text });
    void this.fileElements.restart();
  }

  sort(mode: FileSortMode) {
    if (mode !== this.sortMode()) this.chosenMode.set(mode);
  }

  navigateToFolder(folder: Folder) {
    if (folder._id !== this.currentFolder()?._id) this.show([...this.opened(), folder]);
  }

  /** A further tap meanwhile asks for the same folder again; opening another one drops it. */
  async navigateUp() {
    const above = this.opened().slice(0, -1);
    const parent = above.pop();
    if (!parent) return this.show([]);
    this.isGoingUp.set(true);
    try {
      const read = await this.climbs.run(() =>
        this.folderService.getById(this.here.condoId, parent._id, { $select: 'name parentFolder' }),
      );
      if (read) this.show([...above, read.value]);
    } catch {
      this.isGoingUp.set(false);
      await this.dialogs.alert(NOT_DONE);
    }
  }

  private show(breadcrumb: readonly Folder[]) {
    this.climbs.stop();
    this.isGoingUp.set(false);
    this.opened.set(breadcrumb);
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
            $limit: MOST_FILES,
            ...query,
          })
        : { items: [] },
    ]);
    return [...folders.items, ...files.items];
  }
}
