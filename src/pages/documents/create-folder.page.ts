/*
 * Edits the name, audience and colour of a folder, or creates a new one if no `folder` is given.
 * The draft takes its values from the input, and submitting turns them into the body that the
 * service expects. On success the page closes with a `Folder` built from what was sent, so the
 * opener can update its display without loading it again.
 */
import { Component, inject, input, linkedSignal } from '@angular/core';
import { form } from '@angular/forms/signals';
import { folder } from 'ionicons/icons';
import { mustBeFilled } from '../../components/forms/must';
import { optionsOf } from '../../components/forms/option';
import { formPage } from '../../components/page-imports';
import { Changes } from '../../models/changes';
import { idOf } from '../../models/read';
import { Actions } from '../../navigation/actions';
import { Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { thisPage } from '../../navigation/this-page';
import { ACCESS_LABELS, Folder, FOLDER_COLORS } from './folder';
import { FolderService } from './folder.service';

/** Creates or edits a folder. Closes with the saved folder. */
@Component({
  selector: 'app-create-folder',
  templateUrl: './create-folder.page.html',
  imports: [formPage],
  styles: `
    .colors {
      display: flex;
      flex-wrap: wrap;
      justify-content: space-between;
    }
    button {
      display: grid;
      place-items: center;
      width: 44px;
      height: 44px;
      border-radius: var(--radius-s);
      font-size: 28px;
    }
    [aria-pressed='true'] {
      background: var(--surface);
      box-shadow: inset 0 0 0 2px var(--ink);
    }
  `,
})
export class CreateFolderPage {
  /** The folder in which a new one is created. Without it, at the top level. */
  readonly parentFolderId = input<string>();
  /**
   * Needs `canAccess` loaded, since the form shows and sends the audience again.
   */
  readonly folder = input<Folder>();

  readonly page = thisPage<Folder>();
  protected readonly dialogs = inject(Dialogs);
  private readonly here = inject(Here);
  private readonly folderService = inject(FolderService);
  private readonly actions = inject(Actions);
  private readonly changes = new Changes();

  /**
   * Linked to `folder`, so the draft starts over when another folder is given, and typing never
   * alters the folder itself.
   */
  protected readonly draft = form(
    linkedSignal(() => {
      // A new folder starts as open to 'USER'. Taking the defaults from `Folder` keeps them the
      // same as for a folder that was loaded.
      const { name, access, color } = this.folder() ?? new Folder({ canAccess: ['USER'] });
      return { name, access, color };
    }),
    path => mustBeFilled(path.name, '* Nome é obrigatório'),
  );
  protected readonly audiences = optionsOf(ACCESS_LABELS);
  protected readonly colors = FOLDER_COLORS;
  protected readonly icons = { folder };

  protected async handleFormSubmit() {
    // Read once before the waiting, so that the request and the folder handed back refer to the
    // same one.
    const edited = this.folder();
    const condo = this.here.condoId;
    const { name, access, color } = this.draft().value();
    // The form knows one audience, the service a list: 'ADMIN' becomes an empty list, and any
    // other choice becomes ['USER'].
    const body = { name, canAccess: access === 'ADMIN' ? [] : ['USER'], color };
    const saved = await this.actions.run({
      loading: 'Salvando...',
      timeoutMs: 30_000,
      // An edit doesn't send `parentFolder`, so the folder stays where it is. A new one gets its
      // parent here, which is undefined at the top level.
      send: () =>
        edited
          ? this.changes.save(body, edited, changes => this.folderService.update(condo, edited._id, changes))
          : this.folderService.create(condo, {
              ...body,
              parent: { condo },
              parentFolder: this.parentFolderId(),
            }),
      failure: { title: 'Ops...', message: 'Não foi possível criar sua pasta, tente novmente' },
    });
    // Later spreads win: a new folder takes its id from the answer, an edited one keeps its own,
    // and the values just sent replace the old ones.
    if (saved) await this.page.close(new Folder({ _id: idOf(saved.result), ...edited, ...body }));
  }
}
