/*
 * Lists the found items of the current condominium page by page, filtered by the search form.
 * Staff can edit a pending item by pressing it, and managers can also remove it; registering and
 * editing happen in a modal. After each successful action the list is adjusted locally with the
 * item concerned or with what the modal gave back. What a resident may see is decided in
 * `searchQuery`, not here.
 */
import { Component, inject, signal } from '@angular/core';
import { form } from '@angular/forms/signals';
import {
  calendarOutline,
  checkmark,
  createOutline,
  locationOutline,
  personOutline,
  searchOutline,
  trashOutline,
} from 'ionicons/icons';
import { PictureCarousel } from '../../components/files/picture-carousel';
import { optionsOf } from '../../components/forms/option';
import { PagedList } from '../../components/lists/paged-list';
import { tellMissingPage } from '../../components/lists/tell-missing-page';
import { listPage } from '../../components/page-imports';
import { TimeAgoPipe } from '../../components/text/time-ago';
import { LongPressDirective } from '../../components/ui/long-press.directive';
import { Actions } from '../../navigation/actions';
import { Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { PageNavigator } from '../../navigation/page-navigator';
import { formatDate } from '../../util/dates';
import { LostAndFound, NO_SEARCH, PERIODS, Search, searchQuery } from './lost-and-found';
import { LostAndFoundService } from './lost-and-found.service';

/** Lost items that were found in the condominium. The staff register them, and close them when somebody collects them. */
@Component({
  selector: 'lost-and-founds-page',
  templateUrl: './items.page.html',
  imports: [listPage, LongPressDirective, PictureCarousel, TimeAgoPipe],
})
export class LostAndFoundsPage {
  protected readonly here = inject(Here);
  private readonly service = inject(LostAndFoundService);
  private readonly pages = inject(PageNavigator);
  private readonly dialogs = inject(Dialogs);
  private readonly actions = inject(Actions);

  protected readonly icons = { calendarOutline, checkmark, locationOutline, personOutline, searchOutline };
  protected readonly formatDate = formatDate;
  /**
   * The empty key stands for no restriction: `searchQuery` turns it into an undefined status.
   */
  protected readonly statuses = optionsOf({ '': 'Todos', PENDING: 'Pendentes', CLOSED: 'Encerrados' });
  protected readonly periods = optionsOf(PERIODS);
  protected readonly showFilter = signal(false);
  /**
   * Starts with pending items only, as `NO_SEARCH` has that status.
   */
  protected readonly search = form(signal(NO_SEARCH));
  protected readonly list = new PagedList<LostAndFound, Search>({
    size: 5,
    alwaysShowsEnding: true,
    filter: this.search().value,
    failed: tellMissingPage(),
    // The condominium and the user are read at each load, not once when the list is built. The
    // paging members are spread last, so they win over a search member of the same name.
    load: (page, search) =>
      this.service.getLostAndFound(this.here.condoId, {
        ...searchQuery(search, this.here.user().isUser()),
        ...page,
      }),
  });

  /**
   * Puts back the default search, which again means pending items, and then asks for the list with
   * it.
   */
  protected resetFilter() {
    this.search().reset(NO_SEARCH);
    void this.list.load();
  }

  /**
   * Without an item the modal opens as an empty form. Whatever it closes with goes to the list,
   * which takes in the saved item.
   */
  protected async edit(lostAndFound?: LostAndFound) {
    this.showFilter.set(false);
    await this.list.resume(await this.pages.openModal('CreateLostAndFound', { lostAndFound }));
  }

  /**
   * Does nothing for residents or for an item that is already closed, so a closed item can't be
   * edited or removed from here.
   */
  protected onPress(item: LostAndFound) {
    const user = this.here.user();
    if (!user.isStaff() || item.status !== 'PENDING') return;
    void this.dialogs.showActions([
      { text: 'Editar objeto perdido', icon: createOutline, callback: () => this.edit(item) },
      {
        text: 'Remover objeto perdido',
        icon: trashOutline,
        destructive: true,
        shouldShow: user.isManager(),
        // Offered to managers only; other staff see just the edit action.
        callback: () => this.remove(item),
      },
    ]);
  }

  /**
   * Asks who collected the item, closes it with that name, and then updates the list.
   */
  protected async withdraw(item: LostAndFound) {
    const withdrawBy = await this.dialogs.prompt({
      title: 'Encerrar objeto perdido',
      message: `Deseja encerrar ${item.title}?`,
      placeholder: 'Nome da pessoa que retirou...',
      yes: 'Confirmar',
      // Spaces at the ends don't count: "Jo " has two letters left and is refused, "Ana" is
      // accepted.
      check: name => (name.trim().length < 3 ? 'Informe o nome de quem retirou.' : undefined),
    });
    // No name means that the prompt was left without an answer, so nothing is sent.
    if (!withdrawBy) return;
    const closed = await this.actions.run({
      loading: 'Encerrando objeto perdido...',
      ignoreServiceMessage: true,
      send: () => this.service.withDrawLostAndFound(this.here.condoId, item._id, { withdrawBy }),
      failure: { title: 'Erro', message: 'Não foi possível retirar o objeto, tente novamente', button: 'OK' },
    });
    if (!closed) return;
    // A closed item no longer matches a search for pending ones, so it leaves the list. Under
    // another search it stays, with its status and the withdrawal details laid over the fields
    // already shown.
    if (this.list.filter()?.searchStatus === 'PENDING') this.list.remove(item);
    else this.list.replace({ ...item, ...closed.result });
  }

  private async remove(item: LostAndFound) {
    const message = 'Não foi possível remover o objeto perdido, verifique sua conexão e tente novamente.';
    const removed = await this.actions.remove({
      confirm: { title: 'Remover objeto perdido', message: 'Deseja remover este objeto?' },
      send: () => this.service.deleteLostAndFound(this.here.condoId, item._id),
      successToast: 'Objeto perdido removido com sucesso!',
      failure: { title: 'Ops...', message, button: 'OK' },
    });
    // The row goes only after the removal succeeded. If the user declines or the request fails,
    // the list stays as it was.
    if (removed) this.list.remove(item);
  }
}
