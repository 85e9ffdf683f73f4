/*
 * Shows the places in pages of five and connects the cards to the form, the rating modal and the
 * removal. The list is the shared state, and each action ends by bringing it up to date in its own
 * way: resuming with the saved place, updating after a rating, or taking out a removed row.
 */
import { Component, inject } from '@angular/core';
import { createOutline, starOutline, trashOutline } from 'ionicons/icons';
import { PagedList } from '../../components/lists/paged-list';
import { tellMissingPage } from '../../components/lists/tell-missing-page';
import { listPage } from '../../components/page-imports';
import { Actions } from '../../navigation/actions';
import { Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { PageNavigator } from '../../navigation/page-navigator';
import { CondoRatingLocalService } from './condo-rating-local.service';
import { CondoRatingLocalCard } from './place-card';
import { CondoRatingLocal } from './ratings';

/** The places that people can rate, newest first. Managers add, change and remove them. */
@Component({
  selector: 'condo-rating-local',
  templateUrl: './places.page.html',
  imports: [listPage, CondoRatingLocalCard],
})
export class CondoRatingLocalPage {
  protected readonly here = inject(Here);
  protected readonly pages = inject(PageNavigator);
  private readonly service = inject(CondoRatingLocalService);
  private readonly dialogs = inject(Dialogs);
  private readonly actions = inject(Actions);

  protected readonly icons = { starOutline };
  protected readonly places = new PagedList<CondoRatingLocal>({
    size: 5,
    alwaysShowsEnding: true,
    failed: tellMissingPage(),
    // The sort order comes after the page's own keys, so it wins if both name one.
    load: page => this.service.get(this.here.condoId, { ...page, $sort: '-createdAt' }),
  });

  /** Without a place, the form adds a new one. */
  protected async edit(condoRatingLocal?: CondoRatingLocal) {
    const saved = await this.pages.openModal('ModalCreateCondoRatingLocal', { condoRatingLocal });
    // Hands over whatever the modal closed with, so the saved place can be shown from the form's
    // own result.
    await this.places.resume(saved);
  }

  protected async onRateClick(condoRatingLocal: CondoRatingLocal) {
    // Waits until the modal is closed, because an earlier update could miss the new rating. The
    // modal returns no place, so the update follows whether or not somebody rated.
    await this.pages.openModal('ModalRateCondoRating', { condoRatingLocal });
    // Shows the new average, which only the service calculates.
    await this.places.update();
  }

  /**
   * The menu's callbacks keep the place it was opened for, so both act on that card.
   */
  protected onPress(place: CondoRatingLocal) {
    return this.dialogs.showActions([
      { text: 'Editar local de avaliação', icon: createOutline, callback: () => this.edit(place) },
      {
        text: 'Remover local de avaliação',
        icon: trashOutline,
        destructive: true,
        callback: () => this.remove(place),
      },
    ]);
  }

  private async remove(place: CondoRatingLocal) {
    // The question, the request and the messages go to actions together; this method only deals
    // with the outcome.
    const removed = await this.actions.remove({
      confirm: { title: 'Remover local de avaliação', message: 'Deseja remover este local?' },
      send: () => this.service.delete(this.here.condoId, place._id),
      successToast: 'Local excluído com sucesso!',
      failure: {
        title: 'Ops...',
        message: 'Não foi possível remover este local, verifique sua conexão e tente novamente.',
        button: 'OK',
      },
    });
    // Needs no reload: the row leaves the list, and only when the removal succeeded.
    if (removed) this.places.remove(place);
  }
}
