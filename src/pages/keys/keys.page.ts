/*
 * Keeps the list of keys and opens the pages that act on them. `keys` loads through the service
 * with the units filled in and filters with `keysHolding`. Creating, editing, lending and
 * returning all pass through `open`, which hands the closing value of the modal to the list. A
 * deletion is confirmed first and then takes the key out of the list.
 */
import { Component, computed, inject } from '@angular/core';
import { createOutline, key, listOutline, trashOutline } from 'ionicons/icons';
import { SearchedList } from '../../components/lists/searched-list';
import { listPage } from '../../components/page-imports';
import { LongPressDirective } from '../../components/ui/long-press.directive';
import { Actions } from '../../navigation/actions';
import { Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { PageNavigator } from '../../navigation/page-navigator';
import { unitAt } from '../../services/queries';
import { Key, keysHolding } from './key';
import { KeyHolder } from './key-holder';
import { KeyService } from './key.service';

/** The condominium's keys. A tap on a key lends it, or takes it back. */
@Component({
  selector: 'page-condo-keys',
  templateUrl: './keys.page.html',
  imports: [KeyHolder, listPage, LongPressDirective],
  styles: `
    :host {
      --tile: 17rem;
    }
  `,
})
export class CondoKeysPage {
  private readonly here = inject(Here);
  private readonly keyService = inject(KeyService);
  private readonly pages = inject(PageNavigator);
  private readonly dialogs = inject(Dialogs);
  private readonly actions = inject(Actions);

  protected readonly keys = new SearchedList({
    load: () =>
      this.keyService.getKeys(this.here.condoId, {
        $populate: [unitAt()],
        $sort: 'code name',
      }),
    matches: keysHolding,
  });
  protected readonly isManager = computed(() => this.here.user().isManager());
  /**
   * Tells two cases apart: if keys are loaded, an empty view comes from the search; if none are,
   * the text says who can register them.
   */
  protected readonly emptyMessage = computed(() =>
    this.keys.all().length
      ? 'Nenhuma chave encontrada.'
      : `Não existe nenhuma chave criada neste(a) ${this.here.label('condo')}.\n` +
        `Somente usuários ${this.here.label('admin', { plural: true })} podem cadastrar novas chaves.`,
  );
  /**
   * The icon imported as `key`. In the methods below, the parameter `key` hides it and stands for
   * a key of the list.
   */
  protected readonly icons = { key };

  ionViewWillEnter() {
    this.keys.enter();
  }

  /** Each of these pages closes with the changed key. */
  protected async open(page: 'CreateKeyPage' | 'BorrowKeyPage' | 'ReturnKeyPage', key?: Key) {
    // The modal is awaited first, so that `resume` gets the value it closed with. Without a key,
    // the opened page gets `key` as undefined.
    await this.keys.resume(await this.pages.openModal(page, { key }));
  }

  /**
   * The status decides which page opens. A key whose status is '' opens neither.
   */
  protected async onKeyClick(key: Key) {
    if (key.status === 'AVAILABLE') await this.open('BorrowKeyPage', key);
    else if (key.status === 'UNAVAILABLE') await this.open('ReturnKeyPage', key);
  }

  /**
   * Editing and removing depend on the manager role, which is read when the menu opens. The
   * history sets no such condition.
   */
  protected onPress(key: Key) {
    const shouldShow = this.isManager();
    return this.dialogs.showActions([
      {
        text: 'Editar chave',
        icon: createOutline,
        shouldShow,
        // Goes through `open`, so that the edited key gets back into the list.
        callback: () => this.open('CreateKeyPage', key),
      },
      {
        text: 'Remover chave',
        icon: trashOutline,
        shouldShow,
        destructive: true,
        callback: () => this.remove(key),
      },
      {
        text: 'Visualizar histórico',
        icon: listOutline,
        // Opened directly and not through `open`, since the history changes no key and has nothing
        // to hand back.
        callback: () => this.pages.openModal('KeyHistoryPage', { key }),
      },
    ]);
  }

  private async remove(key: Key) {
    const removed = await this.actions.remove({
      confirm: { title: 'Remover chave', message: 'Deseja remover esta chave?' },
      send: () => this.keyService.deleteKey(this.here.condoId, key._id),
      successToast: 'Chave removida com sucesso!',
      failure: {
        title: 'Ops...',
        message: 'Não foi possível remover esta chave, verifique sua conexão e tente novamente.',
        button: 'OK',
      },
    });
    // A falsy result leaves the key in the list, because it wasn't deleted.
    if (removed) this.keys.remove(key);
  }
}
